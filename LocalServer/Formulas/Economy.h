// What a holding yields, holds and may do, and what its works cost.
#pragma once

#include "LocalServer/Turn.h"

namespace LocalServer
{
// ---- Stocks

// A stock as it has grown by now, or what lies in the purse.
double AmountOf(const Seat& seat, Resource resource);
// As the effects give them now. The stock has what the client was last told.
double RateOf(const Seat& seat, Resource stock);
double CapacityOf(const Seat& seat, Resource stock);
// What no attacker can take of gold, food, wood and iron, each.
int64_t ProtectedAmount(const Seat& seat);
// What one who attacks this town can take of its lord's trade profit: all that is beyond what this town hides, as the
// client warns there. Without a trade post nothing.
int64_t ExposedTradeGold(const Seat& seat);

// ---- Standing and limits

// Of finished levels, or with those under way. A lord's is that of all his holdings.
int64_t Prosperity(const Book& book, const Holding& holding, bool countsWork = false);
int64_t Prosperity(const Moment& moment, const Lord& lord);
// His ranking points: his prosperity, his arts and his soldiers.
int64_t RankScore(const Moment& moment, const Lord& lord);
// The format ID of the title that his reputation earns him.
int64_t ReputationTitle(const Book& book, const Lord& lord);
int WallHitPoints(const Seat& seat);
bool Meets(const Seat& seat, const Requirements& requirements);
// Whether he has the art that this key names, such as "AllTradeReqTechType". What an art opens is open from the start
// of its study, since his client offers it from then on.
bool HasOpened(const Seat& seat, std::string_view artKey);

// How many holdings of each kind a lord has. The market villages are among the villages.
struct Estate
{
    int towns = 0, shrines = 0, villages = 0, marketVillages = 0;
};

Estate EstateOf(const Moment& moment, const Lord& lord);

enum class Line
{
    Construction,
    Research,
    // For each barracks.
    Drill
};

// What is sent as the count of lines; the client adds the boosts.
inline constexpr int BASE_LINES = 1;
int LineLimit(const Seat& seat, Line line);
// For all his holdings together. HiringLines is without those that he has bought.
int HiringLines(const Seat& seat);
int HiringLimit(const Seat& seat);
int HiredCount(const Seat& seat);
int TownLimit(const Seat& seat);
int VillageLimit(const Seat& seat);
int CorpsLimit(const Seat& seat);
// Whether the corps was assigned or disbanded so recently that it can't be assigned again yet.
bool IsWaiting(const Seat& seat, const Corps& corps);
// The IDs of the corps that count towards the limit, by flag. A disbanded corps keeps its flag while it is waiting.
std::map<int, int64_t> CorpsByFlag(const Seat& seat);
bool HasRoomForCorps(const Seat& seat);
int WarehouseLimit(const Seat& seat);
// Also how many heroes the temple heals at once.
int TempleOfferCount(const Seat& seat);

// ---- Times and prices. Ask before the work's own level counts.

int64_t ConstructionSeconds(const Seat& seat, const LevelRow& level);
int64_t ResearchSeconds(const Seat& seat, const ArtRow& art, int level);
int64_t DrillSeconds(const Seat& seat, const UnitRow& unit, int64_t count);
// Factors for the time of a caravan, of an exploration, and of a march to another world.
double TradingTimeRate(const Seat& seat);
double ExplorationTimeRate(const Seat& seat);
double DimensionTimeRate(const Seat& seat);
// That so many heroes, of this level on average, come upon a fortress of the Yellow Turbans together.
float FortressOdds(const Seat& seat, int averageLevel, int heroes);

Price ResearchPrice(const ArtRow& art, int level);
// Every unit of the type that the lord has makes the next one dearer. Both throw BadRequest for an absurd count.
Price DrillPrice(const Seat& seat, int unitType, int64_t count);
Price HealingPrice(const Book& book, int unitType, int64_t count);

NAMED_ENUM(Wait, Task, Action, ETC, Temple, Settlement);
// The diamonds that end a wait at once.
int64_t SkippingPrice(const Book& book, Wait wait, int64_t seconds);

// ---- Units

// In a holding and with its heroes, wherever they are.
Units UnitsOf(const Holding& holding);
// In all his holdings, with the wounded and those in drill.
Units AllUnitsOf(const Moment& moment, const Lord& lord);
} // namespace LocalServer
