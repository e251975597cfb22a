// Lords and holdings come into being. Data/Lords/README.md tells how a lord is described.
#pragma once

#include "Engine/Data/JsonRecord.h"
#include "LocalServer/Turn.h"

#include <functional>

namespace LocalServer
{
// A description spells enumerations by name. Throws JsonError for one that names nothing.
template <class E>
E ByName(const std::string& name)
{
    return E(JsonField::ReadKey(name, &EnumNames::Of<E>()));
}

// A holding with its empty slots and stocks. A town has its mansion, a shrine its halls; neither has a governor yet.
Holding& FoundHolding(const Moment& moment, Lord& lord, KingdomLandType kind, Place place, std::string nameValue);

// Finds the land for one entry of "Holdings", or none, and then it is left out. `home` is the lord's first holding, and
// none while that one is being placed.
using Placer = std::function<std::optional<Place>(const Json& entry, KingdomLandType kind, const Holding* home)>;
void AddHolding(const Moment& moment, Lord& lord, const Json& entry, const Placer& placer);
Lord& MakeLord(const Moment& moment, const Json& description, const Placer& placer);

// With all that he holds.
void RemoveLord(const Seat& seat);

// `kind` is "NickName" or "TerrName", as the management table calls their limits.
bool IsFitName(const Book& book, const std::string& name, const std::string& kind);
// Each of the four is in the table, and for that part of the symbol.
bool IsFitSymbol(const Book& book, const Symbol& symbol);

// A saved realm may name rows that the tables no longer have, and keep with one holding what now is another's or the
// lord's.
void BringUpToDate(Realm& realm, const Book& book);

// Data/Lords/NAME.json, laid over the one that it is "Like". Throws std::invalid_argument for a wrong name.
Json DescriptionOf(const std::string& start);
} // namespace LocalServer
