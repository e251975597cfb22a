#pragma once
// Functions that fill and read maps of records. `who` is the beginning of the warnings that they write to the log.

#include "Engine/Core/Format.h"
#include "Project/Data/Common/Record.h"

#include <map>

template <class Key, class Record>
Groups<Key, Record> GroupBy(const std::vector<Ptr<Record>>& records, Key Record::*key)
{
    Groups<Key, Record> groups;
    for (const Ptr<Record>& record : records)
        groups[(*record).*key].push_back(record);
    return groups;
}

template <class Key, class Record>
Ptr<Record> FirstOf(const Groups<Key, Record>& groups, const Key& key)
{
    const std::vector<Ptr<Record>>* group = groups.Find(key);
    return group ? group->front() : nullptr;
}

template <class Key, class Value>
void AddSorted(std::map<Key, Value>& map, Key key, Value value, std::string_view who)
{
    if (!map.emplace(key, value).second)
        WarnRepeatedKey(who, Format("{0}", key));
}

// The value of the greatest key that is not above `key`, or `otherwise` if there is none.
template <class Key, class Value>
Value ValueAtOrBelow(const std::map<Key, Value>& map, Key key, Value otherwise = {})
{
    const auto above = map.upper_bound(key);
    return above == map.begin() ? otherwise : std::prev(above)->second;
}

template <class A, class B, class Record>
void AddUnderPair(OrderedMap<A, Store<B, Record>>& stores, A a, B b, const Ptr<Record>& record, std::string_view who)
{
    if (stores[a].Contains(b))
        WarnRepeatedKey(who, Format("{0}, {1}", a, b));
    else
        stores[a].Set(b, record);
}

template <class A, class B, class Record>
Ptr<Record> GetUnderPair(const OrderedMap<A, Store<B, Record>>& stores, A a, B b, std::string_view who)
{
    const Store<B, Record>* store = stores.Find(a);
    if (store && store->Contains(b))
        return store->Get(b);
    WarnMissingKey(who, Format("{0}, {1}", a, b));
    return nullptr;
}
