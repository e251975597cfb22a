// What all records of the saved world share. Records are plain values that refer to each other by ID.
#pragma once

#include "Engine/Core/DateTime.h"
#include "Engine/Data/Fields.h"
#include "Project/Data/GLEnum/Quests.h"

#include <cstdint>
#include <map>
#include <stdexcept>
#include <string>
#include <tuple>
#include <vector>

// Ends the definition of a record and lists the fields to save. The compiler checks that none is left out.
#define RECORD(Type, ...)                                                                                              \
    bool operator==(const Type&) const = default;                                                                      \
    OPTIONAL_FIELDS(__VA_ARGS__)                                                                                       \
    void CheckNames()                                                                                                  \
    {                                                                                                                  \
        static_assert(AreAllFieldsOf<Type, decltype(std::tie(__VA_ARGS__))>,                                           \
                      "RECORD(" #Type ", ...) must name each field: what it leaves out is lost at the next start");    \
    }

namespace LocalServer
{
// The client's enumerations. Requests and replies contain their numbers.
using namespace GLEnum;

// A stand-in that converts to any type. It serves to count the fields of a record.
template <class>
struct AnyValue
{
    template <class Field>
    operator Field() const;
};

template <class Record, class... Values>
concept MadeFrom = requires
{
    Record{std::declval<Values>()...};
};

// Whether `Names` has as many members as the record has fields. A record with five fields, for example, can be
// initialised with five values, but not with six.
template <class Record, class Names>
constexpr bool AreAllFieldsOf = false;
template <class Record, class... Names>
constexpr bool AreAllFieldsOf<Record, std::tuple<Names...>> =
    MadeFrom<Record, AnyValue<Names>...> && !MadeFrom<Record, AnyValue<Names>..., AnyValue<void>>;

inline constexpr int64_t NONE = -1;

// The types of rewards. Prices, a holding's stocks and a lord's purse use the same types.
using Resource = QuestRewardType;
using Price = std::map<Resource, int64_t>;
// The number of units of each type. `AddUnits` removes an entry that falls to 0.
using Units = std::map<int, int64_t>;

// Something that takes time, such as a construction. When the time is up, the server applies the result and sets
// `IsRunning` to false (Realm/Settling.h). The other fields stay as they are.
struct Task
{
    static Task From(DateTime start, int64_t seconds) { return {start, seconds, true}; }
    DateTime End() const { return Start.AddSeconds(double(Seconds)); }
    int64_t SecondsLeft(DateTime now) const
    {
        return IsRunning && now < End() ? int64_t((End() - now).TotalSeconds()) : 0;
    }

    DateTime Start;
    int64_t Seconds = 0;
    bool IsRunning = false;
    RECORD(Task, Start, Seconds, IsRunning)
};

// Thrown for a request that an unmodified client never sends. Its changes are undone, and the reply has code 99.
struct BadRequest : std::runtime_error
{
    using std::runtime_error::runtime_error;
};

template <class Map>
auto* Find(Map& records, const typename Map::key_type& key)
{
    const auto found = records.find(key);
    return found == records.end() ? nullptr : &found->second;
}

// The record or row with this key. Throws BadRequest if there is none.
template <class Map>
auto& Get(Map& records, const typename Map::key_type& key)
{
    if (auto* found = Find(records, key))
        return *found;
    throw BadRequest("nothing is known by the number " + std::to_string(int64_t(key)));
}

template <class Map>
typename Map::mapped_type CountOf(const Map& counts, const typename Map::key_type& key)
{
    const auto* count = Find(counts, key);
    return count ? *count : 0;
}

// A negative count removes units, but never more than there are.
void AddUnits(Units& units, int type, int64_t count);
void AddUnits(Units& units, const Units& more);
int64_t TotalOf(const Units& units);
} // namespace LocalServer
