// What all records of the world are made of. They are plain values that name each other by ID.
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

// Closes a record, and names what is saved of it: every field. The compiler counts them.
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
// Their numbers are the wire.
using namespace GLEnum;

// Stands for a value of whatever type a field has.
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

// A record can be made from as many values as it has fields, and not from one more.
template <class Record, class Names>
constexpr bool AreAllFieldsOf = false;
template <class Record, class... Names>
constexpr bool AreAllFieldsOf<Record, std::tuple<Names...>> =
    MadeFrom<Record, AnyValue<Names>...> && !MadeFrom<Record, AnyValue<Names>..., AnyValue<void>>;

inline constexpr int64_t NONE = -1;

// Whatever is counted: a holding's stocks, and what lies in a lord's purse.
using Resource = QuestRewardType;
using Price = std::map<Resource, int64_t>;
// Counts by unit type. AddUnits keeps it free of zeros.
using Units = std::map<int, int64_t>;

// Something that takes a while. It is running until it has been settled, and keeps its times afterwards.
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

// A request that no honest client sends. It is undone, and answered with code 99.
struct BadRequest : std::runtime_error
{
    using std::runtime_error::runtime_error;
};

// The record or row of this key, or none.
template <class Map>
auto* Find(Map& records, const typename Map::key_type& key)
{
    const auto found = records.find(key);
    return found == records.end() ? nullptr : &found->second;
}

// One that has to be there.
template <class Map>
auto& Get(Map& records, const typename Map::key_type& key)
{
    if (auto* found = Find(records, key))
        return *found;
    throw BadRequest("nothing is known by the number " + std::to_string(int64_t(key)));
}

// Of a map of numbers: 0 without an entry.
template <class Map>
typename Map::mapped_type CountOf(const Map& counts, const typename Map::key_type& key)
{
    const auto* count = Find(counts, key);
    return count ? *count : 0;
}

// A negative count takes away, down to none.
void AddUnits(Units& units, int type, int64_t count);
void AddUnits(Units& units, const Units& more);
int64_t TotalOf(const Units& units);
} // namespace LocalServer
