#pragma once
// Helper functions for the requests about heroes.

#include "Project/Data/Hero/TerritoryHeroData.h"
#include "Project/Data/Territory/TerritoryData.h"
#include "Project/Data/Territory/TerritoryDataExtractor.h"
#include "Project/Network/Http/Protocol/Family.h"
#include "Project/Network/Http/Protocol/ReadWhole.h"

namespace HeroSteps
{
// The current holding, or a new blank holding if there is none.
Edit<TerritoryData> Holding();

// Removes a hero from the current holding. The player's hero collection keeps the level that the hero has reached.
void LetGo(int64_t hiredID);

// Converts a table to the form in which requests send it: a list with an object for each entry, in the table's order.
template <class Key, class Value>
Json RowsOf(const OrderedMap<Key, Value>& table, const char* keyName, const char* valueName)
{
    Json rows = Json::List();
    for (const auto& [key, value] : table)
        rows.Add(Json::Object({{keyName, key}, {valueName, value}}));
    return rows;
}
} // namespace HeroSteps
