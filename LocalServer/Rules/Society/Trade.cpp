// Neighbours, and caravans between their towns.

#include "Project/Network/Http/Protocol/Trade.h"

#include "LocalServer/Acts/Quests.h"
#include "LocalServer/Acts/Tidings.h"
#include "LocalServer/Acts/Treaties.h"
#include "LocalServer/Acts/Wealth.h"
#include "LocalServer/Formulas/Economy.h"
#include "LocalServer/Formulas/Effects.h"
#include "LocalServer/Formulas/Seasons.h"
#include "LocalServer/Formulas/Society.h"
#include "LocalServer/Formulas/Travel.h"
#include "LocalServer/Realm/Errands.h"
#include "LocalServer/Realm/Settling.h"
#include "LocalServer/Realm/Taxes.h"
#include "LocalServer/Rules.h"
#include "LocalServer/Wire/Holdings.h"
#include "LocalServer/Wire/Lands.h"
#include "LocalServer/Wire/Pages.h"

namespace LocalServer
{
namespace
{
int DealsOn(const Acquaintance& known, DateTime day)
{
    return int(std::ranges::count(known.Deals, day.Date(), &DateTime::Date));
}

Json NeighborRows(const Seat& seat)
{
    return ListOf(seat.lord.IsReal ? NeighborsOf(seat) : std::vector<Holding*>(),
                  [&](Holding* town)
                  {
                      const Seat theirs = seat.At(*town);
                      const Acquaintance* known = Find(PersonaOf(seat, seat.lord.ID).Acquaintances, town->OwnerID);
                      Json row = LandRow(seat, LandOf(*town));
                      row["PreferPoint"] = known ? known->Liking : 0;
                      row["LastTradeGoldCount"] = known ? known->LastTradeGold : 0;
                      row["PrevDailyTradingCount"] = known ? DealsOn(*known, seat.now.AddDays(-1)) : 0;
                      row["ShopItemIncGoldFlag"] = int(BoostCount(theirs, ShopItemType::IncreasingTradeGoods) > 0);
                      row["ShopItemAutoTradeFlag"] = int(BoostCount(theirs, ShopItemType::AutoTrade) > 0);
                      row["PrimaryTerritoryFlag"] = int(theirs.IsPrimary());
                      row["LordHeroGreeting"] = town->Greeting;
                      return row;
                  });
}

void Neighbors(Turn& turn)
{
    turn.reply["NeighborList"] = NeighborRows(turn);
    WriteTrades(turn.reply, turn);
}

void Promotions(Turn& turn)
{
    std::vector<Holding*> shrines;
    for (auto& [id, holding] : turn.realm.Holdings)
        if (holding.IsShrine() && DecreesOf(turn, holding.Place.KingdomID).MessageTerm.IsRunning)
            shrines.push_back(&holding);
    WritePage(turn.reply, turn.request, "TradePromotionList", "TradePromotionCount", shrines,
              [&](Holding* shrine)
              {
                  Json row = LandRow(turn, LandOf(*shrine));
                  row["KingdomMessage"] = DecreesOf(turn, shrine->Place.KingdomID).Message;
                  return row;
              });
}

// Computes a lord's profit from a deal, after taxes, and adds it to the lord's `TradeGold`. Returns the profit.
int64_t Profit(const Seat& seat, double share)
{
    const double price =
        std::max(Effect(seat, BuffEffectType::TradeGoodsPrice), seat.book.rules["Trade"].GetDouble("LeastPrice"));
    const double rate = 1 + TownEffect(seat, BuffEffectType::IncreasingTradeGoodsPrice) +
                        HeroesEffect(seat, BuffEffectType::IncreasingTradeGoodsPrice) +
                        VipEffect(seat, VIPBuffEffectType::IncreasingTradeGoodsPrice) +
                        SeasonBonus(seat, Bonus::Profit);
    int64_t gold = int64_t(price * rate * share);
    gold -= PayCapitalTax(seat, WorldOf(seat.holding.Place.KingdomID), gold);
    if (Kingdom* kingdom = Find(seat.realm.Kingdoms, seat.holding.Place.KingdomID))
    {
        const int64_t tax = int64_t(double(gold) * kingdom->TaxRate);
        kingdom->Taxes[seat.holding.ID] += tax - LevyTribute(seat, seat.holding.Place.KingdomID, tax);
        gold -= tax;
    }
    seat.lord.TradeGold += gold;
    return gold;
}

int64_t CloseDeal(const Seat& seat, int64_t partnerID)
{
    const int64_t gold = Profit(seat, 1 + TreatyTradeRate(seat, seat.lord.ID, partnerID));
    Persona& persona = seat.realm.Personas[seat.lord.ID];
    ++persona.Points[RankingType::Diplomacy];
    Acquaintance& known = persona.Acquaintances[partnerID];
    ++known.Liking;
    known.LastTradeGold = gold;
    std::erase_if(known.Deals, [&](DateTime deal) { return deal < seat.now.Date().AddDays(-1); });
    known.Deals.push_back(seat.now);
    return gold;
}

void WriteDeal(Turn& turn, int outcome, int64_t gold = 0, int64_t partnerID = NONE)
{
    turn.reply["TradeResCode"] = outcome;
    turn.reply["TradeGoldCount"] = gold;
    turn.reply["PreferPoint"] = LikingOf(turn, turn.lord.ID, partnerID);
    WriteTrades(turn.reply, turn);
    WriteResources(turn.reply, turn);
}

// Accepts a caravan for its receiver, and returns the receiver's profit.
int64_t Accept(const Seat& seat, Caravan& caravan)
{
    const Seat sender = seat.At(Get(seat.realm.Holdings, caravan.FromID));
    caravan.IsAccepted = true;
    caravan.Term =
        Task::From(seat.now, int64_t(seat.book.rules["Trade"].GetDouble("CoolDownSeconds") * TradingTimeRate(sender)));
    CloseDeal(sender, seat.lord.ID);
    Alert(sender, sender.lord.ID);
    Count(seat, QuestEndType::TradeCount);
    return CloseDeal(seat, sender.lord.ID);
}

// Accepts a caravan without a request from its receiver. The receiver's client learns of the profit only because
// `Alert` makes it reload the lord's data.
void AcceptAutomatically(const Seat& seat, Caravan& caravan)
{
    Accept(seat, caravan);
    Alert(seat, seat.lord.ID);
}

RequestTradeCBData::Code SendCaravan(const Seat& seat, Holding& town)
{
    using Result = RequestTradeCBData;
    if (CaravanBetween(seat, seat.holding.ID, town.ID))
        return Result::TRADE_FAIL_ALREADY;
    if (!Pay(seat, {{Resource::TradeGoods, 1}}))
        return Result::TRADE_FAIL_GOODSCOUNT;

    const int64_t id = seat.NewID();
    // The client lets the player cancel the caravan after `WaitSeconds`. Don't use `Task::From` here: that task would
    // run, and when it ended, the server would delete the caravan.
    seat.realm.Caravans[id] = {
        id, seat.holding.ID, town.ID, false, {seat.now, seat.book.rules["Trade"].GetLong("WaitSeconds")}};
    const std::string name = Quoted(seat.lord.Name);
    const bool isLetIn = BoostCount(seat.At(town), ShopItemType::AutoTrade) > 0;
    Mail mail = MailFrom(seat.lord, MessageType::Trade, Say(Says::CaravanTitle, {name}),
                         {Say(isLetIn ? Says::CaravanLetIn : Says::Caravan, {name, town.NameValue})});
    mail.Image = MessageImageType::Trade;
    SendMail(seat, town.OwnerID, std::move(mail));
    Count(seat, QuestEndType::TradeCount);
    if (isLetIn)
    {
        AcceptAutomatically(seat.At(town), seat.realm.Caravans[id]);
        return Result::TRADE_SUCCESS;
    }
    // Friendly lords and proud lords both accept the caravan, so the two answers are the same.
    const Answer take{RECEIVE_TRADE, Json::Object({{"TradeID", id}})};
    Ask(seat.At(town), take, take);
    return Result::TRADE_SUCCESS;
}

void Send(Turn& turn)
{
    using Result = RequestTradeCBData;
    Holding* town = Find(turn.realm.Holdings, turn.request.GetLong("RTerritoryID"));
    if (!town || !turn.holding.IsTown() || !turn.lord.IsReal)
        return WriteDeal(turn, Result::TRADE_FAIL_INVALIDTARGET);
    if (!std::ranges::count(NeighborsOf(turn), town))
        return WriteDeal(turn, Result::TRADE_FAIL_INVALIDKINGDOM);
    // If the other town has automatic trade, `SendCaravan` adds the profit at once.
    const int64_t before = turn.lord.TradeGold;
    const Result::Code outcome = SendCaravan(turn, *town);
    WriteDeal(turn, outcome, turn.lord.TradeGold - before, town->OwnerID);
}

void Receive(Turn& turn)
{
    using Result = ReceiveTradeCBData;
    Caravan* caravan = Find(turn.realm.Caravans, turn.request.GetLong("TradeID"));
    if (!caravan || caravan->ToID != turn.holding.ID)
        return WriteDeal(turn, Result::TRADE_FAIL_INVALIDTARGET);
    if (caravan->IsAccepted)
        return WriteDeal(turn, Result::TRADE_FAIL_ALREADY);
    WriteDeal(turn, Result::TRADE_SUCCESS, Accept(turn, *caravan), Get(turn.realm.Holdings, caravan->FromID).OwnerID);
}

// ---- Caravans sent by this town

Caravan* OwnCaravan(const Turn& turn)
{
    Caravan* caravan = Find(turn.realm.Caravans, turn.request.GetLong("TradeID"));
    return caravan && caravan->FromID == turn.holding.ID ? caravan : nullptr;
}

// Takes back a caravan that nobody has accepted. The lord's `Liking` for the receiver falls by 1. Returns the
// receiver's ID.
int64_t Withdraw(const Turn& turn, const Caravan& caravan)
{
    const int64_t partnerID = Get(turn.realm.Holdings, caravan.ToID).OwnerID;
    int& liking = turn.realm.Personas[turn.lord.ID].Acquaintances[partnerID].Liking;
    liking = std::max(0, liking - 1);
    turn.realm.Caravans.erase(int64_t(caravan.ID));
    return partnerID;
}

ImmediateTradeCBData::Code EndCoolDown(const Turn& turn)
{
    using Result = ImmediateTradeCBData;
    const Caravan* caravan = OwnCaravan(turn);
    if (!caravan || !caravan->IsAccepted)
        return Result::TRADE_FAIL_INVALIDTARGET;
    if (!PayDiamonds(turn, SkippingPrice(turn.book, Wait::ETC, caravan->Term.SecondsLeft(turn.now))))
        return Result::TRADE_FAIL_DIACOUNT;
    turn.realm.Caravans.erase(int64_t(caravan->ID));
    return Result::TRADE_SUCCESS;
}

void FinishCoolDown(Turn& turn)
{
    turn.reply["TradeResCode"] = EndCoolDown(turn);
    WriteDiamonds(turn.reply, turn);
    WriteTrades(turn.reply, turn);
}

void Cancel(Turn& turn)
{
    using Result = CancelTradeCBData;
    const Caravan* caravan = OwnCaravan(turn);
    const Result::Code outcome = !caravan              ? Result::CANCEL_FAIL_INVALIDTARGET
                                 : caravan->IsAccepted ? Result::CANCEL_FAIL_ALREADY
                                                       : Result::CANCEL_SUCCESS;
    turn.reply["CancelResCode"] = outcome;
    turn.reply["PreferPoint"] =
        outcome == Result::CANCEL_SUCCESS ? LikingOf(turn, turn.lord.ID, Withdraw(turn, *caravan)) : 0;
    WriteTrades(turn.reply, turn);
}

void SellOff(Turn& turn)
{
    using Result = QuickSaleTradeCBData;
    const Caravan* caravan = OwnCaravan(turn);
    if (!caravan || caravan->IsAccepted)
        return WriteDeal(turn, caravan ? Result::TRADE_FAIL_ALREADY : Result::TRADE_FAIL_INVALIDTARGET);
    if (turn.now < caravan->Term.Start.AddSeconds(turn.book.manage.GetDouble("TradeQuickSaleInterval")))
        return WriteDeal(turn, Result::TRADE_FAIL_INVALIDTIME);
    const int64_t partnerID = Withdraw(turn, *caravan);
    WriteDeal(turn, Result::TRADE_SUCCESS, Profit(turn, turn.book.manage.GetDouble("TradeQuickSaleRedRate")),
              partnerID);
}

// ---- Collecting the gold from trade

void Collect(Turn& turn)
{
    using Result = CollectTradeGoldCountCBData;
    const int64_t gold = turn.request.GetLong("TradeGoldCount");
    const Result::Code code = !turn.holding.SlotOf(BuildingType::TradingPost) ? Result::COLLECT_FAIL_NOBUILDING
                              : gold < 1 || gold > turn.lord.TradeGold        ? Result::COLLECT_FAIL_INVALIDGOLD
                                                                              : Result::COLLECT_SUCCESS;
    if (code == Result::COLLECT_SUCCESS)
    {
        turn.lord.TradeGold -= gold;
        Grant(turn, Resource::Gold, double(gold));
    }
    turn.reply["CollectResCode"] = code;
    turn.reply["TotalTradeGoldCount"] = turn.lord.TradeGold;
    WriteResources(turn.reply, turn);
}

// ---- Trading from all towns at once

std::vector<Holding*> TownsThatCanTrade(const Seat& seat)
{
    std::vector<Holding*> towns = seat.realm.HoldingsOf(seat.lord);
    std::erase_if(towns,
                  [&](Holding* town)
                  {
                      const Seat there = seat.At(*town);
                      const bool canSend = OpenTradeCount(there) > 0 && CanPay(there, {{Resource::TradeGoods, 1}});
                      return !canSend && WaitingCaravans(there).empty();
                  });
    return towns;
}

void Outlook(Turn& turn)
{
    turn.reply["TerritoryTotalCount"] = std::ranges::count_if(turn.realm.HoldingsOf(turn.lord), &Holding::IsTown);
    turn.reply["AllTradeCount"] = TownsThatCanTrade(turn).size();
}

TerrAllTradeCBData::Code TradeEverywhere(const Turn& turn)
{
    using Result = TerrAllTradeCBData;
    if (!HasOpened(turn, "AllTradeReqTechType"))
        return Result::ALLTRADE_FAIL_RESEARCH;
    const std::vector<Holding*> towns = TownsThatCanTrade(turn);
    if (towns.empty())
        return Result::ALLTRADE_FAIL_INVALIDTARGET;
    if (!PayDiamonds(turn, std::ssize(towns) * turn.book.manage.GetLong("AllTradeDiaCount")))
        return Result::ALLTRADE_FAIL_LACKDIA;
    for (Holding* town : towns)
    {
        const Seat there = turn.At(*town);
        for (Caravan* caravan : WaitingCaravans(there))
            Accept(there, *caravan);
        for (Holding* neighbor : NeighborsOf(there))
            SendCaravan(there, *neighbor);
    }
    return Result::ALLTRADE_SUCCESS;
}

void TradeWithAll(Turn& turn)
{
    turn.reply["AllTradeResCode"] = TradeEverywhere(turn);
    turn.reply["TotalTradeGoldCount"] = turn.lord.TradeGold;
    turn.reply["NeighborPreferList"] =
        ListOf(NeighborsOf(turn),
               [&](const Holding* town) {
                   return Json::Object(
                       {{"TerritoryID", town->ID}, {"PreferPoint", LikingOf(turn, turn.lord.ID, town->OwnerID)}});
               });
    WriteDiamonds(turn.reply, turn);
    WriteTrades(turn.reply, turn);
    WriteResources(turn.reply, turn);
}

const Settling CARAVANS(
    [](const Moment& moment, Agenda& agenda)
    {
        for (auto& [id, caravan] : moment.realm.Caravans)
        {
            agenda.Add(caravan.Term, id, [id = id](const Moment& then) { then.realm.Caravans.erase(id); });
            // If a lord buys automatic trade, the caravans that are already waiting are accepted at once.
            Holding& town = Get(moment.realm.Holdings, caravan.ToID);
            if (!caravan.IsAccepted && BoostCount(moment.At(town), ShopItemType::AutoTrade) > 0)
                agenda.Add(moment.now, id,
                           [&town, &caravan](const Moment& then) { AcceptAutomatically(then.At(town), caravan); });
        }
    });

// ---- Requests and the functions that answer them

const Rules RULES = {
    {ALL_TRADE_INFO, Outlook},
    {QUICKSALE_TRADE, SellOff},
    {TERRITORY_NEIGHBOR_LIST, Neighbors},
    {TERRITORY_TRADE_LIST, [](Turn& turn) { WriteTrades(turn.reply, turn); }},
    {REQUEST_TRADE, Send},
    {RECEIVE_TRADE, Receive},
    {IMMEDIATE_TRADE, FinishCoolDown},
    {CANCEL_TRADE, Cancel},
    {TRADE_PROMOTION_LIST, Promotions},
    {COLLECT_TRADE_GOLD_COUNT, Collect},
    {TERR_TRADE_STATUS_LIST, [](Turn& turn) { turn.reply["TradeStatusList"] = NeighborRows(turn); }},
    {TERR_ALL_TRADE, TradeWithAll},
};
} // namespace
} // namespace LocalServer
