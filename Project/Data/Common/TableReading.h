#pragma once
// These functions turn the lists of a code table into records. A missing list throws. If a key is repeated, the first
// entry is kept, and a warning is logged. The parameter `who` is the beginning of that warning.

#include "Project/Data/Common/Store.h"
#include "Project/Data/Common/TableRow.h"

template <class Record>
std::vector<Ptr<Record>> ReadRecords(const TableRow& row, std::string_view list)
{
    std::vector<Ptr<Record>> records;
    for (const TableRow& entry : row.List(list))
        records.push_back(MakePtr<Record>(entry));
    return records;
}

template <class Record, class Key, class Owner>
Store<Key, Record> ReadStore(const TableRow& row, std::string_view list, Key Owner::*key, std::string_view who)
{
    Store<Key, Record> store;
    for (const Ptr<Record>& record : ReadRecords<Record>(row, list))
        store.Add((*record).*key, record, who);
    return store;
}

// Reads a list of numbers. A repeated number is left out, with a warning.
std::vector<int> ReadDistinct(const TableRow& row, std::string_view list, std::string_view who);

BuildingLevels ReadBuildingLevels(const TableRow& row, std::string_view list, std::string_view who);
// Each entry of the list has the keys `stem` + "Type" and `stem` + "Level".
TechLevels ReadTechLevels(const TableRow& row, std::string_view list, const std::string& stem, std::string_view who);
BuffEffects ReadBuffEffects(const TableRow& row, std::string_view list, std::string_view who);
