#include "LocalServer/Formulas/Economy.h"

#include "LocalServer/Formulas/Combat.h"
#include "LocalServer/Formulas/Effects.h"

#include <cmath>

namespace LocalServer
{
namespace
{
using enum BuffEffectType;
using Guilds = GuildBuffEffectType;
using Vips = VIPBuffEffectType;

constexpr double HOUR = 3600;
constexpr double DAY = 24 * HOUR;
// No effect can shorten the time of a task to less than this share.
constexpr double LEAST_TIME_RATE = 0.01f;
// With more units, the prices would overflow.
constexpr int64_t MOST_UNITS = 100'000'000;

// For example, `For(Resource::Wood, IncreasingResGold)` is `IncreasingResWood`. This works because gold, food, wood and
// iron follow each other in every enumeration.
template <class E>
E For(Resource stock, E ofGold)
{
    return E(int(ofGold) + int(stock) - int(Resource::Gold));
}

double DomesticRate(const Seat& seat)
{
    const Hero* governor = seat.Governor();
    return governor ? StatValue(seat, *governor, Get(seat.book.heroes, governor->HeroID).ArmSection,
                                HeroStatCoefType::DomesticPointCoef)
                    : 0;
}

// The governor's skills count only if they raise all four resources. The governor's items count only if they raise
// `stock` alone.
double HourlyRate(const Seat& seat, Resource stock)
{
    const BuffEffectType yield = For(stock, MakeResGoldPerHour);
    const BuffEffectType share = For(stock, IncreasingResGold);
    const double base = TownEffect(seat, yield) + TownEffect(seat, MakeResAllPerHour) +
                        GovernorItemEffect(seat, yield) + GovernorSkillEffect(seat, MakeResAllPerHour) +
                        PostedEffect(seat, yield) + PostedEffect(seat, MakeResAllPerHour);
    const double town = 1 + TownEffect(seat, share) + TownEffect(seat, IncreasingResAll);
    const double heroes = 1 + GovernorItemEffect(seat, share) + GovernorSkillEffect(seat, IncreasingResAll) +
                          PostedEffect(seat, share) + PostedEffect(seat, IncreasingResAll) + DomesticRate(seat);
    const double guild = 1 + GuildBonus(seat, For(stock, Guilds::IncreasingResGold)) +
                         GuildBonus(seat, Guilds::IncreasingResCountPerHour);
    const double bought = 1 + BoostCount(seat, For(stock, ShopItemType::IncreasingResGold)) +
                          VipEffect(seat, Vips::IncreasingResCountPerHour);
    return base * town * heroes * guild * bought;
}

double GoodsRate(const Seat& seat)
{
    const double town = TownEffect(seat, MakeTradeGoodsPerDay) * (1 + TownEffect(seat, IncreasingTradeGoods));
    return (town + HeroesEffect(seat, MakeTradeGoodsPerDay)) * (1 + HeroesEffect(seat, IncreasingTradeGoods)) *
           (1 + GuildBonus(seat, Guilds::IncreasingTradeGoods)) *
           (1 + BoostCount(seat, ShopItemType::IncreasingTradeGoods));
}

// Rounds down. A sum of fractions such as 0.1 may be just below the whole number that it should be.
int Whole(double sum)
{
    return int(std::floor(sum + 1e-9));
}

double TimeRate(const Seat& seat, BuffEffectType type, Guilds guildType, double boost = 0)
{
    return std::max(LEAST_TIME_RATE, (1 - TownEffect(seat, type)) * (1 - HeroesEffect(seat, type)) *
                                         (1 - GuildBonus(seat, guildType)) * (1 - boost));
}

int64_t AtLevel(int64_t basic, float growth, int level)
{
    return int64_t(std::ceil(std::pow(1 + growth, float(level - 1)) * float(basic)));
}

void CheckUnitCount(int64_t count)
{
    if (count < 0 || count > MOST_UNITS)
        throw BadRequest(std::to_string(count) + " is no count of units");
}
} // namespace

double AmountOf(const Seat& seat, Resource resource)
{
    const Stock* stock = Find(seat.holding.Stocks, resource);
    if (!stock)
        return double(CountOf(seat.lord.Purse, resource));
    if (stock->Count >= stock->Capacity)
        return stock->Count;
    const double seconds = std::max(0.0, (seat.now - stock->Time).TotalSeconds());
    return std::min(stock->Capacity, stock->Count + stock->Rate / (IsDaily(resource) ? DAY : HOUR) * seconds);
}

double RateOf(const Seat& seat, Resource stock)
{
    if (!seat.holding.IsTown())
        return 0;
    if (stock == Resource::HeroDrillCard)
        return TownEffect(seat, TrainingHeroPerHour) * (DAY / HOUR) * (1 + VipEffect(seat, Vips::IncreasingHeroDril));
    return stock == Resource::TradeGoods ? GoodsRate(seat) : HourlyRate(seat, stock);
}

double CapacityOf(const Seat& seat, Resource stock)
{
    if (IsDaily(stock))
        return seat.book.rules["Storage"].GetInt(NameOf(stock));
    return Effect(seat, ResStorageMaxCount) * (1 + Effect(seat, IncreasingResStorage)) *
           (1 + PostedEffect(seat, IncreasingResStorage)) * (1 + GuildBonus(seat, Guilds::IncreasingResStorage));
}

int64_t ProtectedAmount(const Seat& seat)
{
    const double capacity = seat.holding.Stocks.at(Resource::Gold).Capacity;
    return int64_t(TownEffect(seat, ResSecretStorageCount) + TownEffect(seat, ResSecretRate) * capacity +
                   GovernorSkillEffect(seat, ResSecretStorageCount) +
                   GovernorItemEffect(seat, ResSecretRate) * capacity);
}

int64_t ExposedTradeGold(const Seat& seat)
{
    if (!seat.holding.SlotOf(BuildingType::TradingPost))
        return 0;
    const double hidden =
        TownEffect(seat, TradeSecretStorageCount) + GovernorSkillEffect(seat, TradeSecretStorageCount);
    return std::max<int64_t>(0, seat.lord.TradeGold - ProtectedAmount(seat) - int64_t(hidden));
}

int64_t Prosperity(const Book& book, const Holding& holding, bool countsWork)
{
    int64_t sum = 0;
    for (const Slot& slot : holding.Slots)
        if (const BuildingRow* building = Find(book.buildings, slot.Building))
            if (const LevelRow* level = Find(building->Levels, countsWork ? slot.Level : slot.FinishedLevel()))
                sum += level->Prosperity;
    return sum;
}

int64_t Prosperity(const Moment& moment, const Lord& lord)
{
    int64_t sum = 0;
    for (const Holding* holding : moment.realm.HoldingsOf(lord))
        sum += Prosperity(moment.book, *holding);
    return sum;
}

int64_t RankScore(const Moment& moment, const Lord& lord)
{
    const Json& worth = moment.book.rules["RankScore"];
    int64_t levels = 0;
    for (const auto& [type, art] : lord.Arts)
        levels += art.FinishedLevel();
    return Prosperity(moment, lord) + worth.GetLong("ArtLevel") * levels +
           int64_t(worth.GetDouble("Soldier") * double(TotalOf(AllUnitsOf(moment, lord))));
}

int64_t ReputationTitle(const Book& book, const Lord& lord)
{
    int64_t title = 0;
    for (const Json& row : book.rules.GetList("ReputationTitles"))
        if (!row.Has("From") || CountOf(lord.Purse, Resource::Reputation) >= row.GetLong("From"))
            title = row.GetLong("FID");
    return title;
}

int WallHitPoints(const Seat& seat)
{
    return Whole(Effect(seat, TerritoryWallHitPoint) * (1 + GuildBonus(seat, Guilds::IncreasingTerritoryWallHitPoint)));
}

bool Meets(const Seat& seat, const Requirements& requirements)
{
    const auto reaches = [](const auto* built, int level) { return (built ? built->FinishedLevel() : 0) >= level; };
    for (const auto& [building, level] : requirements.Buildings)
        if (!reaches(seat.holding.SlotOf(building), level))
            return false;
    for (const auto& [art, level] : requirements.Arts)
        if (!reaches(Find(seat.lord.Arts, art), level))
            return false;
    return Prosperity(seat.book, seat.holding) >= requirements.Prosperity;
}

bool HasOpened(const Seat& seat, std::string_view artKey)
{
    const Art* art = Find(seat.lord.Arts, seat.book.manage.GetEnum<TechnologyType>(artKey));
    return art && art->Level > 0;
}

Estate EstateOf(const Moment& moment, const Lord& lord)
{
    Estate estate;
    for (const Holding* holding : moment.realm.HoldingsOf(lord))
    {
        estate.towns += holding->IsTown();
        estate.shrines += holding->IsShrine();
        estate.villages += holding->IsVillage();
        estate.marketVillages += holding->Kind == KingdomLandType::MarketVil;
    }
    return estate;
}

int LineLimit(const Seat& seat, Line line)
{
    struct Sources
    {
        ShopItemType boost;
        Vips vip;
        Guilds guild;
    };
    constexpr Sources SOURCES[] = {
        {ShopItemType::ConstructionLineCount, Vips::PlusConstructionLineCount, Guilds::PlusConstructionLineCount},
        {ShopItemType::TechResearchLineCount, Vips::PlusTechResearchLineCount, Guilds::PlusTechResearchLineCount},
        {ShopItemType::ArmUnitDrillLineCount, Vips::PlusArmUnitDrillLineCount, Guilds::PlusArmUnitDrillLineCount},
    };
    const auto& [boost, vip, guild] = SOURCES[int(line)];
    int limit = BASE_LINES;
    for (const double more :
         {BoostCount(seat, boost), VipLevelEffect(seat, vip), CountOf(seat.lord.Perks, vip), GuildBonus(seat, guild)})
        limit += int(std::nearbyint(more));
    return limit;
}

int HiringLines(const Seat& seat)
{
    int lines = 0;
    for (Holding* holding : seat.realm.HoldingsOf(seat.lord))
        if (holding->IsTown())
            lines += Whole(Effect(seat.At(*holding), TerritoryHeroMaxCount));
    return lines;
}

int HiringLimit(const Seat& seat)
{
    return HiringLines(seat) + int(BoostCount(seat, ShopItemType::HiringHeroLineCount));
}

int HiredCount(const Seat& seat)
{
    int count = 0;
    for (const Holding* holding : seat.realm.HoldingsOf(seat.lord))
        for (const auto& [id, hero] : holding->Heroes)
            count += hero.Section != HeroSectionType::NPC && hero.Section != HeroSectionType::Unique;
    return count;
}

int TownLimit(const Seat& seat)
{
    // The effect limits how many towns the lord can found. The first town isn't founded, so it is added here.
    return 1 + Whole(Effect(seat, SettlementMaxCount));
}

int VillageLimit(const Seat& seat)
{
    return Whole(Effect(seat, ResourceVilMaxCount));
}

int CorpsLimit(const Seat& seat)
{
    return int(TownEffect(seat, PlusCreateCorpsPoint));
}

bool IsWaiting(const Seat& seat, const Corps& corps)
{
    return seat.now < corps.Assigned.AddSeconds(seat.book.manage.GetInt("HeroCorpsAssignInterval"));
}

std::map<int, int64_t> CorpsByFlag(const Seat& seat)
{
    std::map<int, int64_t> flags;
    for (const auto& [id, corps] : seat.holding.Corps)
        if (corps.MasterID != NONE || IsWaiting(seat, corps))
            flags[corps.Flag] = id;
    return flags;
}

bool HasRoomForCorps(const Seat& seat)
{
    return std::ssize(CorpsByFlag(seat)) < CorpsLimit(seat);
}

int WarehouseLimit(const Seat& seat)
{
    return int(Effect(seat, PlusTerritoryItemStorageCount));
}

int TempleOfferCount(const Seat& seat)
{
    return int(TownEffect(seat, TempleHeroMaxCount) + GovernorItemEffect(seat, TempleHeroMaxCount) +
               GovernorSkillEffect(seat, TempleHeroMaxCount) +
               std::trunc(VipLevelEffect(seat, Vips::PlusTempleHeroCount)));
}

int64_t ConstructionSeconds(const Seat& seat, const LevelRow& level)
{
    return int64_t(
        std::ceil(TimeRate(seat, ReducingBuildingTime, Guilds::ReducingBuildingTime) * double(level.ReqTime)));
}

int64_t ResearchSeconds(const Seat& seat, const ArtRow& art, int level)
{
    const double seconds = double(AtLevel(art.ReqTime, art.TimeIncRate, level));
    return int64_t(std::ceil(TimeRate(seat, ReducingResearchTime, Guilds::ReducingResearchTime) * seconds));
}

int64_t DrillSeconds(const Seat& seat, const UnitRow& unit, int64_t count)
{
    const double rate =
        TimeRate(seat, ReducingDrillTime, Guilds::ReducingDrillTime, BoostCount(seat, ShopItemType::ReducingDrillTime));
    return int64_t(std::ceil(rate * (unit.DrillReqTime * float(count))));
}

double TradingTimeRate(const Seat& seat)
{
    return TimeRate(seat, ReducingTradingTime, Guilds::ReducingTradingTime);
}

double ExplorationTimeRate(const Seat& seat)
{
    return TimeRate(seat, ReducingExplorationTime, Guilds::ReducingExplorationTime);
}

double DimensionTimeRate(const Seat& seat)
{
    return TimeRate(seat, ReducingDimMovementTime, Guilds::ReducingDimMovementTime);
}

float FortressOdds(const Seat& seat, int averageLevel, int heroes)
{
    float byLevel = 0;
    for (const Json& step : seat.book.manage.GetList("BigCrackProbIncList"))
        if (step.GetInt("HeroLevel") <= averageLevel)
            byLevel = step.GetFloat("Probability");
    return seat.book.manage.GetFloat("ExpBigCrackProb") *
           (byLevel + float(Effect(seat, PlusBigCrackProbability)) + seat.book.manage.GetFloat("CreateBigCrackProb")) *
           float(heroes);
}

Price ResearchPrice(const ArtRow& art, int level)
{
    Price price = art.Cost;
    for (auto& [resource, count] : price)
        count = AtLevel(count, art.ResIncRate, level);
    return price;
}

Price DrillPrice(const Seat& seat, int unitType, int64_t count)
{
    CheckUnitCount(count);
    const double basicRise = seat.book.manage.GetFloat("ArmUnitDrillResIncRate");
    const double rise = (HeroesEffect(seat, PlusArmUnitDrillResIncRate) * basicRise +
                         (1 + TownEffect(seat, PlusArmUnitDrillResIncRate)) * basicRise) *
                        (1 + GuildBonus(seat, Guilds::IncreasingArmUnitDrillResIncRate));
    const double weight = seat.book.manage.GetInt("ArmUnitWeightedValue");
    // Mercenaries are hired in a village, which has no buildings or technologies that raise their price.
    const bool isForHire = Get(seat.book.units, unitType).ArmCategory == ArmCategoryType::Mercenary;
    const double tax = (isForHire ? 0 : TownEffect(seat, IncreasingDrillPrice)) * weight +
                       HeroesEffect(seat, IncreasingDrillPrice) * weight;
    const int64_t held = CountOf(AllUnitsOf(seat, seat.lord), unitType) + int64_t(std::floor(tax));

    Price price = Get(seat.book.units, unitType).Cost;
    for (auto& [resource, amount] : price)
    {
        const int64_t first = amount;
        const auto costOf = [&](int64_t units)
        { return (double(2 * first) + rise * double((units - 1) * first)) * double(units) * 0.5; };
        amount = int64_t(std::floor(costOf(held + count) - costOf(held)));
    }
    return price;
}

Price HealingPrice(const Book& book, int unitType, int64_t count)
{
    CheckUnitCount(count);
    Price price = Get(book.units, unitType).Cost;
    for (auto& [resource, amount] : price)
        amount = count * std::max<int64_t>(1, int64_t(book.manage.GetFloat("ArmUnitHealingResRate") * float(amount)));
    return price;
}

int64_t SkippingPrice(const Book& book, Wait wait, int64_t seconds)
{
    const int secondsPerDiamond = book.manage.GetInt(NameOf(wait) + "SecondsPerDiamond");
    return seconds > 0 && secondsPerDiamond > 0 ? seconds / secondsPerDiamond + 1 : 0;
}

Units UnitsOf(const Holding& holding)
{
    Units units = holding.Units;
    for (const auto& [id, hero] : holding.Heroes)
        AddUnits(units, hero.Units);
    return units;
}

Units AllUnitsOf(const Moment& moment, const Lord& lord)
{
    Units units;
    for (const Holding* holding : moment.realm.HoldingsOf(lord))
    {
        AddUnits(units, UnitsOf(*holding));
        AddUnits(units, holding->Wounded);
        for (const auto& [type, drill] : holding->Drills)
            AddUnits(units, type, drill.Count);
    }
    return units;
}
} // namespace LocalServer
