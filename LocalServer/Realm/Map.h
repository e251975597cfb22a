// The map has three worlds. A world consists of kingdoms and army bases, and a kingdom consists of lands. A land that
// hasn't changed since the map was new has no record; its state is computed.
#pragma once

#include "LocalServer/Acts/Lords.h"

#include <cstdlib>

namespace LocalServer
{
inline constexpr int WORLD_COUNT = 3;
inline constexpr int KINGDOMS_IN_A_WORLD = 40;
inline constexpr int LANDS_IN_A_KINGDOM = 41;
inline constexpr int SHRINE_LAND = 0;
// The target of a march that searches the wilds. It isn't shown on any map.
inline constexpr int WILDS_LAND = 100;
// The camp where the armies of the Yellow Turbans start. It isn't shown on any map either.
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

// The "TerritoryID" of an army base. It depends only on the land, so it is the same whoever holds the base.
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

// How many kingdoms apart the two places are, as if both were in the same world.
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

// Whether this is one of a kingdom's lands. Army bases aren't.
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
// Whether a route leads from one army base to the other. Two bases in opposite corners of each map have routes to the
// other worlds.
bool HasRoute(const Book& book, Place from, Place to);

struct Position
{
    int x = 0, y = 0;
};

Position PositionOf(const Book& book, Place place);

// The state of a land at a certain time.
struct Land
{
    bool IsCamp() const { return type == KingdomLandType::Crack || type == KingdomLandType::BigCrack; }
    bool IsVillage() const;
    bool IsArmyBase() const { return IsOfBases(place.KingdomID); }

    Place place;
    KingdomLandType type{};
    // Null if no lord holds the land.
    Holding* holding = nullptr;
    // While this runs, nobody can attack the land: it has a shield, or is a camp that was beaten a short time ago.
    Task closed;
    // Only for a ruin: how often it can still be plundered, and how long it lasts.
    int attacksLeft = -1;
    Task lifetime;
    // True for a village that was conquered a short time ago. The next attacker finds nothing to take there.
    bool isPlundered = false;
};

Land LandAt(const Moment& moment, Place place);
// The land as it would be if no lord held it.
Land WildLandAt(const Moment& moment, Place place);
Land LandOf(Holding& holding);
void Change(const Moment& moment, Place place, const WildLand& wild);
// Call this each time a ruin has been plundered. After a fixed number of times, a town can be founded there.
void WearDown(const Moment& moment, Place ruin);

// `KingdomName`, `LandName` and `KnownName` return a text in double quotes, or the ID of a text in the client's format
// table.
std::string KingdomName(const Book& book, int64_t kingdomID);
// `LandName`: the land's own name. `KnownName`: the name that the owner has given to a town or a shrine, or else the
// land's own name.
std::string LandName(const Book& book, const Land& land);
std::string KnownName(const Book& book, const Land& land);

// The guards of a wild land, and what an attacker gets for beating them. The numbers are in Data/Rules.json.
struct Wilds
{
    Units units;
    int64_t wall = 0;
    // The amount of gold. The amounts of food, wood and iron are the same. At an army base, all four are food.
    int64_t loot = 0;
    int64_t diamonds = 0;
    int64_t reputation = 0;
    // The amount of one element. The element is chosen at random.
    int64_t elements = 0;
    double itemChance = 0;
};

Wilds WildsOf(const Book& book, const Land& land);

// The taxes, notices and other decrees of this kingdom. Empty if there are none.
const Kingdom& DecreesOf(const Moment& moment, int64_t kingdomID);
Region RegionOf(const Moment& moment, int world);
// The towns of the other lords in the holding's kingdom, except those of beginners.
std::vector<Holding*> NeighborsOf(const Seat& seat);
// The gold that a town earns by trade in this time, if the server plays its lord. For a player's town it is 0, since
// players send caravans instead.
double UnseenTrade(const Moment& moment, const Holding& town, double hours);

// Call this before a holding is removed or moves to another kingdom. It sends home the heroes of other lords, and ends
// the holding's explorations, caravans and decrees.
void Vacate(const Moment& moment, const Holding& holding);
// Takes a holding away from its owner and removes it. Its heroes, even those on a march, now belong to the owner's
// primary town. A corps whose master is in the holding is disbanded.
void GiveUp(const Moment& moment, Holding& holding);
// Removes the hero from the hero's corps. If the hero is its master, the corps is disbanded.
void LeaveCorps(Holding& home, int64_t hiredID);
// Moves the hero to another holding. The hero leaves the corps, but keeps the post.
Hero& Rehouse(Holding& from, int64_t hiredID, Holding& to);
// Moves these heroes to the holding `there`. They keep their posts. A corps moves with its master, and keeps the
// members who move too. If the holding can't have another corps, the corps is disbanded, and the lord gets a letter.
void RehouseAll(const Seat& there, const std::vector<Hero*>& heroes);

// Returns a function that finds free land for a new holding. `kingdomID` is the default kingdom for a lord's first
// holding.
Placer PlacerFrom(const Moment& moment, int64_t kingdomID = KingdomID(0, 3));
} // namespace LocalServer
