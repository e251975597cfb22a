#pragma once
// Turns the parts of a reply into records. A missing list is empty; what is of the wrong kind throws.

#include "Engine/Core/DateTime.h"
#include "Engine/Data/Json.h"
#include "Project/Data/Common/Record.h"

// A server time; none when it is missing or no time.
DateTime GetTime(const Json& row, std::string_view key);

// Of a repeated key the first stays, with a warning in the name of `who`.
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

// Records that nobody shares, in the order of the list.
template <class Record>
std::vector<Record> ReadRows(const Json& reply, std::string_view list)
{
    const std::vector<Json>& rows = reply.GetList(list);
    return std::vector<Record>(rows.begin(), rows.end());
}
