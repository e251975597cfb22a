#pragma once
// What every record of the code tables is made of.

#include "Engine/Core/OrderedMap.h"
#include "Engine/Core/Ptr.h"
#include "Engine/Core/Sort.h"
#include "Project/Data/GLEnum.h"

#include <cstdint>
#include <string>
#include <vector>

class TableRow;

// Records by key, in the order of their table.
template <class Key, class Record>
using Store = OrderedMap<Key, Ptr<Record>>;

// The records that share a key; no group is empty.
template <class Key, class Record>
using Groups = OrderedMap<Key, std::vector<Ptr<Record>>>;

// Levels by building or by technology. The key -1 stands for none.
using BuildingLevels = OrderedMap<GLEnum::BuildingType, int>;
using TechLevels = OrderedMap<int, int>;
using BuffEffects = OrderedMap<GLEnum::BuffEffectType, double>;

// The text behind a format ID or a format value. Records ask at each read, so their names follow the language.
std::string FormatText(int64_t formatID);
std::string FormatText(const std::string& formatValue);

template <class Key, class Record, class Test>
std::vector<Ptr<Record>> Where(const Store<Key, Record>& store, Test test)
{
    std::vector<Ptr<Record>> list;
    for (const auto& [key, record] : store)
        if (test(*record))
            list.push_back(record);
    return list;
}

// None when no record has this value in that field.
template <class Record, class Field, class Value>
Ptr<Record> FirstWith(const std::vector<Ptr<Record>>& list, Field field, const Value& value)
{
    for (const Ptr<Record>& record : list)
        if ((*record).*field == value)
            return record;
    return nullptr;
}

// In the records' own order.
template <class RecordPtr>
std::vector<RecordPtr> Sorted(std::vector<RecordPtr> list)
{
    StableSort(list, [](const RecordPtr& a, const RecordPtr& b) { return a->CompareTo(*b); });
    return list;
}

// Whether a bit of a table's bit set is on. The bit number wraps at the width of the set.
template <class Bits>
bool HasBit(Bits bits, int bit)
{
    return (bits >> (bit & (8 * sizeof(Bits) - 1))) & 1;
}
