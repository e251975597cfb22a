// A holding's stocks and limits, and the times and prices of constructions, research and drills.
#pragma once

#include "LocalServer/Turn.h"

namespace LocalServer
{
// ---- Resource amounts, production and capacities

// The present amount of this resource in the holding's stock or in the lord's purse.
double AmountOf(const Seat& seat, Resource resource);
// The rate and the capacity that the current effects give. `Stock::Rate` and `Stock::Capacity` keep the values of the
// last `RenewRates`.
double RateOf(const Seat& seat, Resource stock);
double CapacityOf(const Seat& seat, Resource stock);

// ---- Protection of resources from attackers

// The amount of gold that an attacker can't take. It is the same for food, wood and iron.
int64_t ProtectedAmount(const Seat& seat);
// How much of the lord's uncollected trade profit an attacker of this town can take. The town protects the rest. 0 if
// the town has no trading post. The client shows the same amount in a warning.
int64_t ExposedTradeGold(const Seat& seat);

// ---- Prosperity, ranking points and titles

// The prosperity that the holding's buildings give. `countsWork` includes levels under construction.
int64_t Prosperity(const Book& book, const Holding& holding, bool countsWork = false);
// The prosperity of all the lord's holdings together.
int64_t Prosperity(const Moment& moment, const Lord& lord);
// The lord's ranking points, which count prosperity, technologies and soldiers.
int64_t RankScore(const Moment& moment, const Lord& lord);
// The title that the lord has earned by reputation, as the ID of a text in the client's format table.
int64_t ReputationTitle(const Book& book, const Lord& lord);

// ---- Hit points of the walls

int WallHitPoints(const Seat& seat);

// ---- Checking required prosperity, buildings and technologies

bool Meets(const Seat& seat, const Requirements& requirements);
// Whether the lord has studied a technology, or has begun to. `artKey` is the technology's key in the management table,
// for instance "AllTradeReqTechType".
bool HasOpened(const Seat& seat, std::string_view artKey);

// ---- Number of a lord's holdings

// How many holdings of each kind a lord has. `villages` includes the market villages.
struct Estate
{
    int towns = 0, shrines = 0, villages = 0, marketVillages = 0;
};

Estate EstateOf(const Moment& moment, const Lord& lord);

// ---- How many tasks can run at once

// The kinds of tasks. Only a limited number of each kind can run at once.
enum class Line
{
    Construction,
    Research,
    // Each barracks has its own limit.
    Drill
};

// How many tasks of one kind can run at once, without any bonus. The client gets this number and adds the bonuses by
// itself.
inline constexpr int BASE_LINES = 1;
// How many tasks of this kind can run at once, with all bonuses.
int LineLimit(const Seat& seat, Line line);

// ---- Limits for heroes, holdings, corps and items

// How many hired heroes the lord can have, without the extra places from shop items.
int HiringLines(const Seat& seat);
// How many hired heroes the lord can have, with the extra places from shop items.
int HiringLimit(const Seat& seat);
int HiredCount(const Seat& seat);
int TownLimit(const Seat& seat);
int VillageLimit(const Seat& seat);
int CorpsLimit(const Seat& seat);
// Whether the corps was assigned or disbanded so recently that it can't be assigned again yet.
bool IsWaiting(const Seat& seat, const Corps& corps);
// The corps that count towards the limit. The key is the corps's flag, and the value its ID. A disbanded corps keeps
// its flag while it is waiting.
std::map<int, int64_t> CorpsByFlag(const Seat& seat);
bool HasRoomForCorps(const Seat& seat);
int WarehouseLimit(const Seat& seat);
// How many heroes the temple offers, and also how many it can heal at once.
int TempleOfferCount(const Seat& seat);

// ---- Durations of tasks and journeys
// For a new level of a building or technology, call these before you set the level, since its effects count at once.

int64_t ConstructionSeconds(const Seat& seat, const LevelRow& level);
int64_t ResearchSeconds(const Seat& seat, const ArtRow& art, int level);
int64_t DrillSeconds(const Seat& seat, const UnitRow& unit, int64_t count);
// Factors for the time of a caravan, of an exploration, and of a march to another world.
double TradingTimeRate(const Seat& seat);
double ExplorationTimeRate(const Seat& seat);
double DimensionTimeRate(const Seat& seat);

// ---- Chance to find a fortress

// The chance that this many heroes of this average level find a fortress of the Yellow Turbans.
float FortressOdds(const Seat& seat, int averageLevel, int heroes);

// ---- Prices of tasks, and of skipping waits

Price ResearchPrice(const ArtRow& art, int level);
// The more units of this type the lord already has, the higher the price. Throws BadRequest if `count` is negative or
// too large.
Price DrillPrice(const Seat& seat, int unitType, int64_t count);
// Throws BadRequest if `count` is negative or too large.
Price HealingPrice(const Book& book, int unitType, int64_t count);

NAMED_ENUM(Wait, Task, Action, ETC, Temple, Settlement);
// How many diamonds it costs to end a wait at once.
int64_t SkippingPrice(const Book& book, Wait wait, int64_t seconds);

// ---- Units of a holding or a lord

// The units of a holding, including those that its heroes lead, wherever the heroes are.
Units UnitsOf(const Holding& holding);
// The units of all the lord's holdings, including the wounded and those in training.
Units AllUnitsOf(const Moment& moment, const Lord& lord);
} // namespace LocalServer
