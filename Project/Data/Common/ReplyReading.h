#pragma once
// Turns the parts of a reply into records. A missing list counts as empty; a value of the wrong type throws.

#include "Engine/Core/DateTime.h"
#include "Engine/Data/Json.h"
#include "Project/Data/Common/Record.h"

// Whether the server has refused the request: one of the result codes in the reply, such as "BuyItemResCode", isn't 0.
bool IsRefusal(const Json& reply);

// A server time; the default `DateTime` if the text is missing or is not a time.
DateTime GetTime(const Json& row, std::string_view key);

// ---- Values that the client already has, such as the number of diamonds
// A reply may lack such a value, or have null for it:
// - If the server has done what was asked, the value is now 0 or empty, since servers may leave those out.
// - If the server has refused, the value hasn't changed.

// Whether the reply tells the value, by containing it or by leaving it out because it is 0 or empty.
bool Tells(const Json& reply, std::string_view key);

// Returns the new value; `known` is the old one. If only some servers have this key in the reply, use
// `reply.GetInt(key, known)` instead: then a missing value is unchanged, not 0.
template <class T>
T NewValue(const Json& reply, std::string_view key, const T& known)
{
    if (!Tells(reply, key))
        return known;
    if constexpr (std::same_as<T, DateTime>)
        return GetTime(reply, key);
    else if constexpr (std::same_as<T, std::string>)
        return reply.GetString(key);
    else if constexpr (std::floating_point<T>)
        return T(reply.GetDouble(key));
    else if constexpr (std::same_as<T, bool>)
        return reply.GetLong(key) > 0;
    else
        return T(reply.GetLong(key));
}

// Returns the reply without its result code if that is one of `codes`, so that a missing value counts as 0. For codes
// that aren't 0 although the server has done what was asked, such as the code for bad luck.
Json TreatAsSuccess(Json reply, std::string_view key, std::initializer_list<int> codes);

// ---- Lists of records

// Reads a list of records into a store that finds them by the field `key`. If two records have the same key, the first
// is kept, and a warning is logged that starts with `who`.
template <class Record, class Key, class Owner>
Store<Key, Record> ReadStore(const Json& reply, std::string_view list, Key Owner::*key, std::string_view who)
{
    Store<Key, Record> store;
    for (const Json& row : reply.GetList(list))
    {
        const Ptr<Record> record = MakePtr<Record>(row);
        store.Add((*record).*key, record, who);
    }
    return store;
}

template <class Record>
std::vector<Record> ReadRows(const Json& reply, std::string_view list)
{
    const std::vector<Json>& rows = reply.GetList(list);
    return std::vector<Record>(rows.begin(), rows.end());
}
