#pragma once
// What the three families of requests about heroes share.

#include "Project/Data/Hero/TerritoryHeroData.h"
#include "Project/Data/Territory/TerritoryData.h"
#include "Project/Data/Territory/TerritoryDataExtractor.h"
#include "Project/Network/Http/Protocol/Family.h"
#include "Project/Network/Http/Protocol/ReadWhole.h"

namespace HeroSteps
{
// The current one. While there is none, a blank one that nobody sees.
Edit<TerritoryData> Holding();

// A hero who is dismissed or used up stays in the collection, with his level.
void LetGo(int64_t hiredID);

// A table as it is sent: an object for each entry, in its order.
template <class Key, class Value>
Json RowsOf(const OrderedMap<Key, Value>& table, const char* keyName, const char* valueName)
{
    Json rows = Json::List();
    for (const auto& [key, value] : table)
        rows.Add(Json::Object({{keyName, key}, {valueName, value}}));
    return rows;
}
} // namespace HeroSteps
