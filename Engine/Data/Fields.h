#pragma once

// JSON_FIELDS(A, B) inside a record lists the fields that FromJson and ToJson handle (JsonRecord.h). A derived record
// must list the fields of its base again. This header is separate so that sources that only use the record don't
// compile the JSON code.
#define JSON_FIELDS(...)                                                                                               \
    static constexpr bool NEEDS_LISTS = true;                                                                          \
    VISIT_FIELDS(__VA_ARGS__)
// With JSON_FIELDS, reading fails if a std::vector is missing from the JSON. With OPTIONAL_FIELDS it doesn't, for
// example so that older files can be read.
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
