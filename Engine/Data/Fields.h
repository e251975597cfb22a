#pragma once

// Names the fields of a record, inside it, for FromJson and ToJson (JsonRecord.h). A derived record names those of its
// base as well. Sources that only use the record compile none of the reading and writing.
#define JSON_FIELDS(...)                                                                                               \
    static constexpr bool NEEDS_LISTS = true;                                                                          \
    VISIT_FIELDS(__VA_ARGS__)
// The same, but any key may be missing: a file of an earlier version lacks the newer lists.
#define OPTIONAL_FIELDS(...)                                                                                           \
    static constexpr bool NEEDS_LISTS = false;                                                                         \
    VISIT_FIELDS(__VA_ARGS__)

#define VISIT_FIELDS(...)                                                                                              \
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
