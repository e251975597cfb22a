#include "LocalServer/Wire/Holdings.h"
#include "LocalServer/Formulas/Economy.h"
#include "LocalServer/Formulas/Effects.h"
#include "LocalServer/Formulas/Society.h"
#include "LocalServer/Formulas/Travel.h"
#include "LocalServer/Wire/Lands.h"

namespace LocalServer
{
namespace
{
struct Notice
{
    int subject = -1;
    DateTime end;
    std::string where;
};

Notice NextNotice(const Seat& seat, CompleteType kind)
{
    Notice next;
    const auto consider = [&](CompleteType itsKind, int subject, const Task& work, const Holding& holding)
    {
        if (itsKind == kind && work.IsRunning && (next.subject < 0 || work.End() < next.end))
            next = {subject, work.End(), holding.NameValue};
    };
    for (const Holding* holding : seat.realm.HoldingsOf(seat.lord))
    {
        for (const Slot& slot : holding->Slots)
            consider(CompleteType::Building, int(slot.Building), slot.Work, *holding);
        for (const auto& [type, drill] : holding->Drills)
            consider(CompleteType::ArmUnitDrill, type, drill.Work, *holding);
    }
    for (const auto& [type, art] : seat.lord.Arts)
    {
        const Holding* laboratory = seat.OwnHolding(art.HoldingID);
        consider(CompleteType::Research, int(type), art.Work, laboratory ? *laboratory : seat.holding);
    }
    return next;
}

Json NoticeList(const Seat& seat)
{
    Json rows = Json::List();
    for (int kind = 0; kind < int(CompleteType::Count); ++kind)
    {
        Json row = Json::Object({{"NotifyType", kind}});
        WriteNotice(row, seat, CompleteType(kind));
        if (row.GetInt("NotifyVariable") >= 0)
            rows.Add(std::move(row));
    }
    return rows;
}

void WriteCollection(Json& reply, const Lord& lord)
{
    Json heroes = Json::List(), rewards = Json::List();
    for (const auto& [heroID, level] : lord.Collection)
        heroes.Add(Json::Object({{"HeroID", heroID}, {"LastLevel", level}}));
    for (const auto& [type, step] : lord.CollectionRewards)
        rewards.Add(Json::Object({{"CollectionType", type}, {"Value1", step}}));
    Write(reply, {{"CollectionPoint", lord.CollectionPoints},
                  {"HeroCollectList", heroes},
                  {"HeroCollectionRewardList", rewards}});
}

// How many units each guest in this holding leads.
Json GuestUnits(const Seat& seat)
{
    Json rows = Json::List();
    for (const auto& [homeID, home] : seat.realm.Holdings)
        for (const auto& [id, hero] : home.Heroes)
            if (hero.Post.Kind == PostKind::Guest && hero.Post.Target == seat.holding.ID)
                rows.Add(Json::Object({{"HiredID", id}, {"UnitCount", TotalOf(hero.Units)}}));
    return rows;
}

// Writes which heroes have a post here.
void WriteSummary(Json& reply, const Holding& holding)
{
    Json patrol = Json::List(), slots = Json::List();
    for (const auto& [id, hero] : holding.Heroes)
        if (hero.Post.Kind == PostKind::PatrolMaster || hero.Post.Kind == PostKind::Patrol)
            patrol.Add(id);
    for (size_t index = 0; index < holding.Slots.size(); ++index)
        if (const Hero* hero = holding.HeroIn(index))
            slots.Add(Json::Object({{"BuildingType", int(holding.Slots[index].Building)}, {"HiredID", hero->ID}}));
    const Hero* trainee = holding.HeroAt(PostKind::Training);
    Write(reply, {{"LordHeroHiredID", holding.GovernorID},
                  {"HeroPatrolList", patrol},
                  {"LandList", slots},
                  {"HeroTrainingHiredID", trainee ? trainee->ID : NONE}});
}

// The IDs of the corps that count towards the holding's limit, and of the corps that are moving to this holding.
Json CorpsOf(const Seat& seat)
{
    std::vector<int64_t> ids;
    for (const auto& [flag, id] : CorpsByFlag(seat))
        ids.push_back(id);
    for (const auto& [marchID, march] : seat.realm.Marches)
        if (march.Type == KingdomActionType::Moving && march.To == seat.holding.Place && !march.IsReturning)
            for (const Hero* hero : HeroesOf(seat, march))
                if (const Corps* corps = seat.realm.CorpsOf(hero->ID); corps && corps->MasterID == hero->ID)
                    ids.push_back(corps->ID);
    return ids;
}

// The IDs of the heroes who are in a corps of this holding, except the masters.
Json CorpsFollowersOf(const Holding& holding)
{
    Json ids = Json::List();
    for (const auto& [corpsID, corps] : holding.Corps)
        for (const auto& [position, heroID] : corps.Positions)
            ids.Add(heroID);
    return ids;
}

Json OwnLandRow(const Seat& seat)
{
    const Holding& holding = seat.holding;
    // "TradeCount" and "TradePossibleCount" get the same number, since the client may read either of them for this
    // town.
    const int64_t deals =
        BoostCount(seat, ShopItemType::AutoTrade) > 0 ? OpenTradeCount(seat) : std::ssize(WaitingCaravans(seat));
    Json row = LandRow(seat, LandOf(seat.holding));
    WriteSummary(row, holding);
    Write(row, {{"RestrictStartTime", TimeText(holding.ShieldGivenUp)},
                {"BuildingCount",
                 std::ranges::count_if(holding.Slots, [](const Slot& slot) { return slot.Work.IsRunning; })},
                {"DrillCount",
                 std::ranges::count_if(holding.Drills, [](const auto& drill) { return drill.second.Work.IsRunning; })},
                {"TradeCount", deals},
                {"TradePossibleCount", deals},
                {"GoodsCount", AmountOf(seat, Resource::TradeGoods)},
                {"ItemStorageCount", holding.Items.size()},
                {"CorpsIDList", CorpsOf(seat)},
                {"CorpsMaxCount", CorpsLimit(seat)},
                {"CorpsFollowerList", CorpsFollowersOf(holding)},
                {"ArmUnitList", UnitList(holding.Units)},
                {"DispatchedArmUnitList", GuestUnits(seat)}});
    return row;
}
} // namespace

void WriteUser(Json& reply, const Seat& seat)
{
    const Lord& lord = seat.lord;
    Write(reply, {{"UserID", lord.ID},
                  {"NickName", lord.Name},
                  {"PrimaryTerritoryID", lord.PrimaryID},
                  {"CurrTerritoryID", seat.holding.ID},
                  {"TradeGoodsStoragePlus", 0},
                  {"QuickSlotCount", 0},
                  {"PrimaryTerrCount", lord.PrimaryChanges},
                  {"PrimaryTerrTime", TimeText(lord.PrimaryChanged)},
                  {"TempleHeroUpdateTime", TimeText(seat.holding.VisitorsLeave)},
                  {"ShrineActionTime", TimeText(lord.ShrineAction)},
                  {"ADTime", TimeText(lord.Advert)},
                  {"ADInterval", seat.book.rules.GetLong("AdvertSeconds")},
                  {"DistanceScaleRate", 1.0},
                  {"TotalDiaDonationCount", lord.DonatedDiamonds},
                  {"CurrFamilyReqCount", OpenFamilyRequests(seat, lord.ID)},
                  {"SettlementActionTime", TimeText(lord.Settlement)},
                  {"GuildBankruptcyStartTime", TimeText(lord.GuildBankruptcy)},
                  {"KingdomCrackStartTime", TimeText({})},
                  {"KingdomSettleMaxCount", TownLimit(seat)},
                  {"MarkID", lord.Symbol.MarkID},
                  {"MarkColorID", lord.Symbol.MarkColorID},
                  {"FlagID", lord.Symbol.FlagID},
                  {"FlagColorID", lord.Symbol.FlagColorID},
                  {"NotifyList", NoticeList(seat)},
                  {"LoginRewardTime", TimeText(lord.Attendance.LastReward)}});
    WriteStanding(reply, seat);
    WriteDiamonds(reply, seat);
    WriteElements(reply, seat);
    WriteReputation(reply, seat);
    WriteVip(reply, seat);
    WriteCollection(reply, lord);
}

void WriteStanding(Json& reply, const Seat& seat)
{
    reply["KingdomType"] = int(seat.lord.IsReal ? KingdomType::Real : KingdomType::Beginner);
    // The client shows a beginner's prosperity as the progress towards becoming a real lord.
    reply["UserRankingPoint"] =
        seat.lord.IsReal ? RankScore(seat, seat.lord) : Prosperity(seat.book, seat.holding, true);
}

void WriteDiamonds(Json& reply, const Seat& seat)
{
    reply["DiamondCount"] = CountOf(seat.lord.Purse, Resource::Diamond);
}

void WriteElements(Json& reply, const Seat& seat)
{
    for (const Resource element : ELEMENTS)
        reply[NameOf(element) + "Count"] = CountOf(seat.lord.Purse, element);
}

void WriteReputation(Json& reply, const Seat& seat)
{
    reply["ReputationValue"] = CountOf(seat.lord.Purse, Resource::Reputation);
    reply["ReputationNameFmID"] = ReputationTitle(seat.book, seat.lord);
}

void WriteVip(Json& reply, const Seat& seat)
{
    Json perks = Json::List();
    for (const auto& [type, value] : seat.lord.Perks)
        perks.Add(Json::Object({{"EffectType", int(type)}, {"EffectValue", value}}));
    Write(reply, {{"VIPPoint", CountOf(seat.lord.Purse, Resource::VIPPoint)}, {"UserVIPEffectList", perks}});
}

void WriteNotice(Json& reply, const Seat& seat, CompleteType kind)
{
    const Notice next = NextNotice(seat, kind);
    // The client reads the holding's name from "NotifyTerritoryName" in the reply to NOTIFYINFO, and from
    // "NotifyTerritoryNameValue" in other replies.
    Write(reply, {{"NotifyVariable", next.subject},
                  {"NotifyTerritoryNameValue", next.where},
                  {"NotifyTerritoryName", next.where},
                  {"NotifyEndTime", TimeText(next.end)}});
}

void WriteOwnLands(Json& reply, const Seat& seat)
{
    Json rows = Json::List();
    for (Holding* holding : seat.realm.HoldingsOf(seat.lord))
        if (!holding->IsArmyBase())
            rows.Add(OwnLandRow(seat.At(*holding)));
    reply["TerritoryList"] = std::move(rows);
}

void WriteHeroesAway(Json& reply, const Seat& seat)
{
    Json guests = Json::List(), inBases = Json::List();
    for (const Holding* holding : seat.realm.HoldingsOf(seat.lord))
        for (const auto& [id, hero] : holding->Heroes)
            if (hero.Post.Kind == PostKind::Guest)
                guests.Add(id);
            else if (BaseOf(seat, hero))
                inBases.Add(id);
    Write(reply, {{"DispatchingHiredIDList", guests}, {"ArmyBaseHiredIDList", inBases}});
}
} // namespace LocalServer
