// What becomes of a march once it has set out.
#pragma once

#include "LocalServer/Realm/Map.h"

namespace LocalServer
{
inline constexpr std::array CARGO = {Resource::Gold, Resource::Food, Resource::Wood, Resource::Iron};

int64_t SumOf(const Price& price);
// Adds a cargo to the counts of a report.
void Show(Mail& report, const Price& price, int sign = 1);

// The codes of a march's request.
enum class Obstacle
{
    None,
    OwnLand,
    Shield,
    ScoutsInCompany,
    AnothersLand,
    SameLand,
    SiteTaken,
    TownLimit,
    VillageLimit = 9,
    Invalid,
    Resources,
    Capacity,
    ShrineCoolDown,
    OwnGuests,
    SettlementCoolDown = 16,
    CampBeaten,
    GuildMate = 19,
    NeedsArt
};

// What about the target stands against such a march. It is asked as the march sets out, and again as it arrives.
Obstacle ObstacleAt(const Seat& home, KingdomActionType type, const Land& target);

// Tells the clients of both ends that the march has changed.
void AlertBothEnds(const Moment& moment, const March& march);
// From wherever it is: the way home is as long as the way so far.
void TurnBack(const Moment& moment, March& march);

// An attack has arrived: the battle, its losses, spoils and conquests, and the reports.
void Clash(const Seat& home, March& march, const Land& target);
// Scouts have arrived.
void Spy(const Seat& home, const March& march, const Land& target);
} // namespace LocalServer
