#pragma once
// Basic types and functions for the records of the game's data.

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

// Lists of records that share a key. No list is empty.
template <class Key, class Record>
using Groups = OrderedMap<Key, std::vector<Ptr<Record>>>;

// A level for each building or technology. In a list of requirements, an entry with the key -1 requires nothing.
using BuildingLevels = OrderedMap<GLEnum::BuildingType, int>;
using TechLevels = OrderedMap<int, int>;
using BuffEffects = OrderedMap<GLEnum::BuffEffectType, double>;

// Returns a text in the current language. `formatValue` is a format ID, or a literal text in double quotes.
// Records store the ID and not the text, since the player can change the language.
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

// The first record with this value in the field, or null.
template <class Record, class Field, class Value>
Ptr<Record> FirstWith(const std::vector<Ptr<Record>>& list, Field field, const Value& value)
{
    for (const Ptr<Record>& record : list)
        if ((*record).*field == value)
            return record;
    return nullptr;
}

template <class RecordPtr>
std::vector<RecordPtr> Sorted(std::vector<RecordPtr> list)
{
    StableSort(list, [](const RecordPtr& a, const RecordPtr& b) { return a->CompareTo(*b); });
    return list;
}

// Whether the bit with this number is set. In a 32-bit number, bit 32 is bit 0 again.
template <class Bits>
bool HasBit(Bits bits, int bit)
{
    return (bits >> (bit & (8 * sizeof(Bits) - 1))) & 1;
}
