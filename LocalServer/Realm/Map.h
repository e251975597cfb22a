// Three worlds of 40 kingdoms with 41 lands each, and the army bases of each world. What nobody has touched is
// computed.
#pragma once

#include "LocalServer/Acts/Lords.h"

#include <cstdlib>

namespace LocalServer
{
inline constexpr int WORLD_COUNT = 3;
inline constexpr int KINGDOMS_IN_A_WORLD = 40;
inline constexpr int LANDS_IN_A_KINGDOM = 41;
inline constexpr int SHRINE_LAND = 0;
// Where a search of the wilds goes; it is on no map.
inline constexpr int WILDS_LAND = 100;
// Nor is the camp from which the Yellow Turbans come.
inline constexpr int HELL_LAND = 101;

constexpr int64_t KingdomID(int world, int64_t address)
{
    return 100 * (world + 1) + address;
}

// The army bases of a world count as one more kingdom.
constexpr int64_t BasesOf(int world)
{
    return KingdomID(world, 99);
}

// The "TerritoryID" of an army base is its land's, whoever holds it and also while nobody does.
inline int64_t BaseID(Place place)
{
    return 1'000'000'000 + place.Key();
}

constexpr int WorldOf(int64_t kingdomID)
{
    return int(kingdomID / 100 - 1);
}

constexpr bool IsOfBases(int64_t kingdomID)
{
    return kingdomID % 100 == 99;
}

constexpr int AddressOf(int64_t kingdomID)
{
    return IsOfBases(kingdomID) ? 0 : int(kingdomID % 100);
}

// Whatever their worlds.
inline int CitiesBetween(Place from, Place to)
{
    return std::abs(AddressOf(from.KingdomID) - AddressOf(to.KingdomID));
}

constexpr bool IsWorld(int64_t world)
{
    return world >= 0 && world < WORLD_COUNT;
}

constexpr bool IsKingdom(int64_t kingdomID)
{
    return IsWorld(kingdomID / 100 - 1) && kingdomID % 100 < KINGDOMS_IN_A_WORLD;
}

// One of a kingdom's lands; no army base.
constexpr bool IsLand(int64_t kingdomID, int64_t landID)
{
    return IsKingdom(kingdomID) && landID >= 0 && landID < LANDS_IN_A_KINGDOM;
}

struct BaseRow
{
    int WorldID = 0, LandID = 0;
    KingdomLandType LandType{};
    std::string LandNameFmID;
    int AddrX = 0, AddrY = 0;
    double MountainProbability = 0, FlatlandProbability = 0;
    OPTIONAL_FIELDS(WorldID, LandID, LandType, LandNameFmID, AddrX, AddrY, MountainProbability, FlatlandProbability)
};

const std::map<Place, BaseRow>& BaseRows(const Book& book);
Place CapitalOf(const Book& book, int world);
// Whether a route leads from the one army base to the other. Those at a map's corners lead into the next world.
bool HasRoute(const Book& book, Place from, Place to);

struct Position
{
    int x = 0, y = 0;
};

Position PositionOf(const Book& book, Place place);

// A land as it is at a moment.
struct Land
{
    bool IsCamp() const { return type == KingdomLandType::Crack || type == KingdomLandType::BigCrack; }
    bool IsVillage() const;
    bool IsArmyBase() const { return IsOfBases(place.KingdomID); }

    Place place;
    KingdomLandType type{};
    // None while it is wild.
    Holding* holding = nullptr;
    // Running while nobody can attack it: a shield, or a beaten camp's absence.
    Task closed;
    // Of a ruin.
    int attacksLeft = -1;
    Task lifetime;
    // A village that was taken a short while ago: whoever takes it again finds nothing.
    bool isPlundered = false;
};

Land LandAt(const Moment& moment, Place place);
// As it would be if nobody held it.
Land WildLandAt(const Moment& moment, Place place);
Land LandOf(Holding& holding);
void Change(const Moment& moment, Place place, const WildLand& wild);
// A ruin has been plundered once more; after the last time it is a town site again.
void WearDown(const Moment& moment, Place ruin);

// Both as a "...Value".
std::string KingdomName(const Book& book, int64_t kingdomID);
// What the land is called by nature; and by its owner, where it is a town or a shrine.
std::string LandName(const Book& book, const Land& land);
std::string KnownName(const Book& book, const Land& land);

// What guards a wild land and what beating it brings, by Data/Rules.json.
struct Wilds
{
    Units units;
    int64_t wall = 0;
    // Of each of the four resources.
    int64_t loot = 0;
    int64_t diamonds = 0;
    int64_t reputation = 0;
    // Of one of the five special resources.
    int64_t elements = 0;
    double itemChance = 0;
};

Wilds WildsOf(const Book& book, const Land& land);

// Empty while nobody has decreed anything.
const Kingdom& DecreesOf(const Moment& moment, int64_t kingdomID);
Region RegionOf(const Moment& moment, int world);
// The other lords' towns in the holding's kingdom.
std::vector<Holding*> NeighborsOf(const Seat& seat);
// The silver that a local's town makes by trade which nobody sees.
double UnseenTrade(const Moment& moment, const Holding& town, double hours);

// Before a holding's record goes: guests and visitors leave, and its caravans and decrees end.
void Vacate(const Moment& moment, const Holding& holding);
// A holding is lost. Its heroes, also those on the road, now belong to the owner's primary town, and so does a property
// that is on its way between two of them. A corps whose master is at home ends.
void GiveUp(const Moment& moment, Holding& holding);
// The corps ends if the hero was its master.
void LeaveCorps(Holding& home, int64_t hiredID);
// The hero now belongs to another holding. He leaves his corps, and keeps his post.
Hero& Rehouse(Holding& from, int64_t hiredID, Holding& to);
// These heroes now belong to this holding, and keep their posts. A corps moves with its master, and keeps the members
// who move too. If the holding can't have another corps, the corps ends, and the lord gets a letter.
void RehouseAll(const Seat& there, const std::vector<Hero*>& heroes);

// An entry may name its "World", "Kingdom" (the address) and "Land". Else it gets the first free land of its kind, from
// the lord's first holding on; and that one from this kingdom on.
Placer PlacerFrom(const Moment& moment, int64_t kingdomID = KingdomID(0, 3));
} // namespace LocalServer
