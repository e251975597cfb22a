// Lords and their holdings are created and removed here. Data/Lords/README.md tells how a lord is described in JSON.
#pragma once

#include "Engine/Data/JsonRecord.h"
#include "LocalServer/Turn.h"

#include <functional>

namespace LocalServer
{
// The value of the enumeration `E` with this name. Throws JsonError if there is none.
template <class E>
E ByName(const std::string& name)
{
    return E(JsonField::ReadKey(name, &EnumNames::Of<E>()));
}

// Creates a holding without a governor and with empty stocks. A new town has only a castle. A new shrine has all its
// buildings.
Holding& FoundHolding(const Moment& moment, Lord& lord, KingdomLandType kind, Place place, std::string nameValue);

// Finds the land for a new holding, which `entry` describes in JSON. If the function returns nothing, the lord doesn't
// get this holding. `home` is the lord's primary holding, or null if the new holding will be the primary one.
using Placer = std::function<std::optional<Place>(const Json& entry, KingdomLandType kind, const Holding* home)>;
void AddHolding(const Moment& moment, Lord& lord, const Json& entry, const Placer& placer);
// Returns the "Name" of the lord or guild that is described. If it is taken, returns one of the "OtherNames". If they
// are taken too, adds a number to the name.
std::string FreeName(const Json& description, const std::function<bool(const std::string&)>& isTaken);
Lord& MakeLord(const Moment& moment, const Json& description, const Placer& placer);

// Stores the lord's country, whose flag the chat and the rankings show. Ignores anything but a two-letter code.
void SetCountry(const Seat& seat, const std::string& country);

// Removes the lord with everything that the lord owns.
void RemoveLord(const Seat& seat);

// Whether a name can be used. `kind` is "NickName" or "TerrName": the management table limits the length of each.
bool IsFitName(const Book& book, const std::string& name, const std::string& kind);
// Whether the management table lists the mark, the flag and the colours of this symbol.
bool IsFitSymbol(const Book& book, const Symbol& symbol);

// Adapts a realm from an older save file. Removes what is no longer in the tables, and moves data to the record where
// it is stored now, for instance boosts from a town to its lord. Returns the table rows whose absence has cost the
// realm something, such as "HeroID 403".
std::set<std::string> BringUpToDate(Realm& realm, const Book& book);

// Reads the description of a new lord from the file `start` in Data/Lords/. If this file names another one under
// "Like", missing keys are taken from the other file. Throws std::invalid_argument if there is no file `start`.
Json DescriptionOf(const std::string& start);
} // namespace LocalServer
