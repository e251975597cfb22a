#pragma once

// Names the fields of a record for FromJson and ToJson (JsonRecord.h). Unlike JSON_FIELDS it costs nothing to compile
// where the record is only used, and any key may be missing: a file of an earlier version lacks the newer lists.
#define OPTIONAL_FIELDS(...)                                                                                           \
    template <class Visit>                                                                                             \
    auto VisitFields(Visit visit_)                                                                                     \
    {                                                                                                                  \
        return visit_(#__VA_ARGS__, __VA_ARGS__);                                                                      \
    }                                                                                                                  \
    template <class Visit>                                                                                             \
    auto VisitFields(Visit visit_) const                                                                               \
    {                                                                                                                  \
        return visit_(#__VA_ARGS__, __VA_ARGS__);                                                                      \
    }
