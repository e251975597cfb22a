#pragma once
// Turns the parts of a reply into records. A missing list counts as empty; a value of the wrong type throws.

#include "Engine/Core/DateTime.h"
#include "Engine/Data/Json.h"
#include "Project/Data/Common/Record.h"

// Whether the server has refused the request: one of the result codes in the reply, such as "BuyItemResCode", isn't 0.
bool IsRefusal(const Json& reply);

// A server time; the default `DateTime` if the text is missing or is not a time.
DateTime GetTime(const Json& row, std::string_view key);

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
