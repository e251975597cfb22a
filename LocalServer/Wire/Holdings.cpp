#include "LocalServer/Wire/Holdings.h"

#include "LocalServer/Acts/Wealth.h"
#include "LocalServer/Formulas/Economy.h"
#include "LocalServer/Formulas/Effects.h"
#include "LocalServer/Formulas/Society.h"
#include "LocalServer/Realm/Map.h"
#include "LocalServer/Wire/Lands.h"

namespace LocalServer
{
namespace
{
void WriteResearch(Json& row, TechnologyType type, const Art& art)
{
    Write(row, {{"TechType", int(type)},
                {"ResearchStatus", StatusOf(art.Work)},
                {"ResearchStartTime", TimeText(art.Work.Start)},
                {"ResearchReqTime", art.Work.Seconds}});
}

void WriteDrillWork(Json& row, int unitType, const Drill& drill)
{
    Write(row, {{"DrillUnitType", unitType},
                {"DrillCount", drill.Count},
                {"DrillStatus", StatusOf(drill.Work)},
                {"DrillStartTime", TimeText(drill.Work.Start)},
                {"DrillReqTime", drill.Work.Seconds}});
}

Json SlotList(const Holding& holding)
{
    Json rows = Json::List();
    for (size_t index = 0; index < holding.Slots.size(); ++index)
    {
        const Hero* hero = holding.HeroIn(index);
        const DateTime since = !hero                            ? DateTime()
                               : hero->ID == holding.GovernorID ? holding.GovernorSince
                                                                : hero->Post.Since;
        WriteSlot(rows.Add(Json::Object({{"LandID", index},
                                         {"LandType", int(holding.Slots[index].Ground)},
                                         {"HiredID", hero ? hero->ID : NONE},
                                         {"DeployTime", TimeText(since)}})),
                  holding.Slots[index]);
    }
    return rows;
}

void WriteWorks(Json& reply, const Seat& seat)
{
    Json levels = Json::List(), researches = Json::List(), drills = Json::List();
    for (const auto& [type, art] : seat.lord.Arts)
    {
        levels.Add(
            Json::Object({{"TechType", int(type)}, {"TechLevel", art.Level}, {"InactiveFlag", int(art.IsInactive)}}));
        if (art.Work.IsRunning)
            WriteResearch(researches.Add(Json::Object()), type, art);
    }
    for (const auto& [type, drill] : seat.holding.Drills)
        if (drill.Work.IsRunning)
            WriteDrillWork(drills.Add(Json::Object()), type, drill);
    Write(reply, {{"ConstructionLineCount", BASE_LINES},
                  {"ArmUnitDrillLineCount", BASE_LINES},
                  {"TechResearchLineCount", BASE_LINES},
                  {"LandList", SlotList(seat.holding)},
                  {"TotalLandList", Json::List()},
                  {"TechLevelList", levels},
                  {"TechResearchList", researches},
                  {"ArmUnitDrillList", drills}});
}

void WriteIdentity(Json& reply, const Seat& seat)
{
    const Holding& holding = seat.holding;
    const Task shield = holding.Shield.IsRunning ? holding.Shield : Task();
    Write(reply, {{"TerritoryID", holding.ID},
                  {"NameValue", KnownName(seat.book, LandOf(seat.holding))},
                  {"KingdomLandType", int(holding.Kind)},
                  {"KingdomLandState", int(shield.IsRunning ? KingdomLandState::Abnormal : KingdomLandState::Normal)},
                  {"StateStartTime", TimeText(shield.Start)},
                  {"StateDurationTime", shield.Seconds},
                  {"RestrictStartTime", TimeText(holding.ShieldGivenUp)}});
}

// Returns the holding where the player can continue the pending transfer of a property between two heroes, or NONE. The
// heroes who are already chosen must be at home there. A holding other than the current one is returned only after the
// player has paid, since the client makes the player go there.
int64_t PlaceOf(const Seat& seat, const Transmission& pending)
{
    const Holding* home = seat.realm.HomeOf(pending.TargetID);
    const auto isThere = [&](int64_t heroID)
    {
        const Hero* hero = Find(home->Heroes, heroID);
        return hero && hero->Post.IsAtHome();
    };
    const bool isOpen =
        home && isThere(pending.TargetID) && (pending.IsPaid() ? isThere(pending.GiverID) : home == &seat.holding);
    return isOpen ? home->ID : NONE;
}

void WriteTransmission(Json& reply, const Seat& seat)
{
    const int64_t placeID = PlaceOf(seat, seat.lord.Transmission);
    const Transmission transmission = placeID == NONE ? Transmission() : seat.lord.Transmission;
    Write(reply, {{"AttrTransTerritoryID", placeID},
                  {"AttrTargetHiredID", transmission.TargetID},
                  {"AttrTargetSlotID", transmission.TargetSlot},
                  {"AttrTransHiredID", transmission.GiverID},
                  {"AttrTransSlotID", transmission.GiverSlot}});
}

Json SkillNoticeList(const Holding& holding)
{
    Json rows = Json::List();
    for (const auto& [id, notice] : holding.SkillNotices)
        rows.Add(Json::Object({{"SkillNotifyID", id}, {"HeroID", notice.HeroID}, {"HeroLevel", notice.Level}}));
    return rows;
}
} // namespace

void WriteHolding(Json& reply, const Seat& seat)
{
    const Holding& holding = seat.holding;
    const Estate estate = EstateOf(seat, seat.lord);
    WriteIdentity(reply, seat);
    WritePlace(reply, seat);
    WriteResources(reply, seat);
    Write(reply, {{"TradeGoodsStorageCount", int(holding.Stocks.at(Resource::TradeGoods).Capacity)},
                  {"HeroDrillStorageCount", int(holding.Stocks.at(Resource::HeroDrillCard).Capacity)},
                  {"TotalTradeGoldCount", seat.lord.TradeGold},
                  {"ShopItemAutoTradeFlag", int(BoostCount(seat, ShopItemType::AutoTrade) > 0)},
                  {"ShrineCount", estate.shrines},
                  {"KingdomMarketVilCurrCount", estate.marketVillages},
                  {"KingdomVilCurrCount", estate.villages},
                  {"TradePossibleCount", OpenTradeCount(seat)},
                  {"LastRequestedFamilyCreatedTime", TimeText(LastFamilyRequest(seat, seat.lord.ID))},
                  {"DoubleEventFlagResetStartTime", TimeText({})},
                  {"ReportUpdateTime", TimeText(holding.NextReport)},
                  {"TempleHeroUpdateTime", TimeText(holding.VisitorsLeave)},
                  {"PresentCount", 0},
                  {"DeployReportCount", 0},
                  {"PatrolReportCount", 0},
                  {"ItemUnprocessedList",
                   std::vector<int>(seat.lord.Purchases.Undelivered.begin(), seat.lord.Purchases.Undelivered.end())},
                  {"HeroSkillNotifyList", SkillNoticeList(holding)}});
    WriteWorks(reply, seat);
    WriteUnits(reply, seat);
    WriteBoosts(reply, seat);
    WriteTransmission(reply, seat);
    WriteGovernor(reply, seat);
    WriteHiringLines(reply, seat);
    WriteHealings(reply, seat);
    WriteCorps(reply, seat);
    WritePosts(reply, seat);
    WriteItems(reply, seat);
    WriteHeroes(reply, seat);
    WriteTrades(reply, seat);
    WriteGuests(reply, seat);
    WriteExplorers(reply, seat);
}

void WriteResources(Json& reply, const Seat& seat)
{
    // Update the production rates in all of the lord's holdings. Otherwise, those that the player doesn't visit would
    // keep their old rates.
    RenewRates(seat, seat.lord);
    reply["ResStorageCount"] = seat.holding.Stocks.at(Resource::Gold).Capacity;
    for (const auto& [resource, stock] : seat.holding.Stocks)
    {
        const std::string name = resource == Resource::TradeGoods      ? "Goods"
                                 : resource == Resource::HeroDrillCard ? "HeroDrill"
                                                                       : NameOf(resource);
        reply[name + "Count"] = stock.Count;
        reply[name + "CountUpdatedTime"] = TimeText(stock.Time);
        reply[name + (IsDaily(resource) ? "CountPerDay" : "CountPerHour")] = stock.Rate;
    }
}

void WriteSlot(Json& reply, const Slot& slot)
{
    Write(reply, {{"BuildingType", int(slot.Building)},
                  {"BuildingLevel", slot.Level},
                  {"BuildingStatus", StatusOf(slot.Work)},
                  {"BuildStartTime", TimeText(slot.Work.Start)},
                  {"BuildReqTime", slot.Work.Seconds}});
}

void WriteArt(Json& reply, const Seat& seat, TechnologyType type)
{
    const Art* art = Find(seat.lord.Arts, type);
    reply["TechLevel"] = art ? art->Level : 0;
    WriteResearch(reply, type, art ? *art : Art());
}

void WriteDrill(Json& reply, const Seat& seat, int unitType)
{
    const Drill* drill = Find(seat.holding.Drills, unitType);
    WriteDrillWork(reply, unitType, drill ? *drill : Drill());
    reply["UnitCount"] = CountOf(seat.holding.Units, unitType);
    reply["TotalUnitCount"] = CountOf(AllUnitsOf(seat, seat.lord), unitType);
}

void WriteUnits(Json& reply, const Seat& seat)
{
    Write(reply, {{"ArmUnitList", UnitList(seat.IsGuest() ? Units() : seat.holding.Units)},
                  {"ArmUnitInjuredList", UnitList(seat.IsGuest() ? Units() : seat.holding.Wounded)},
                  {"TotalArmUnitList", UnitList(AllUnitsOf(seat, seat.lord))}});
}

void WriteBoosts(Json& reply, const Seat& seat)
{
    Json rows = Json::List();
    for (const auto* boosts : {&Boosted(seat).holding.Boosts, &seat.lord.Boosts})
        for (const auto& [id, boost] : *boosts)
            rows.Add(Json::Object({{"ItemUsingID", id},
                                   {"ShopItemID", boost.ShopItemID},
                                   {"ItemCount", boost.Count},
                                   {"UsingStartTime", TimeText(boost.Term.Start)},
                                   {"DurationTime", boost.Term.Seconds}}));
    Write(reply, {{"ItemUsingList", rows},
                  {"ItemHideList", std::vector<int>(seat.lord.SoldOut.begin(), seat.lord.SoldOut.end())}});
}
} // namespace LocalServer
