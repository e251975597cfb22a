// Neighbours, and caravans between their towns.

#include "LocalServer/Acts/Quests.h"
#include "LocalServer/Acts/Tidings.h"
#include "LocalServer/Acts/Wealth.h"
#include "LocalServer/Formulas/Economy.h"
#include "LocalServer/Formulas/Effects.h"
#include "LocalServer/Formulas/Society.h"
#include "LocalServer/Formulas/Travel.h"
#include "LocalServer/Realm/Errands.h"
#include "LocalServer/Realm/Settling.h"
#include "LocalServer/Rules.h"
#include "LocalServer/Wire/Holdings.h"
#include "LocalServer/Wire/Lands.h"
#include "LocalServer/Wire/Pages.h"

namespace LocalServer
{
namespace
{
constexpr int RECEIVE = 1293;

enum Outcome
{
    DONE,
    NO_SUCH_TARGET,
    OTHER_KINGDOM,
    ALREADY,
    NO_GOODS
};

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
                      row["PrevDailyTradingCount"] = 0;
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

void Outlook(Turn& turn)
{
    turn.reply["TerritoryTotalCount"] = NeighborsOf(turn).size();
    turn.reply["AllTradeCount"] = OpenTradeCount(turn);
}

// One side's share of a deal waits in his trade post. The shrine's lord takes his tax of it.
int64_t Profit(const Seat& seat, int64_t partnerID)
{
    const double price =
        std::max(Effect(seat, BuffEffectType::TradeGoodsPrice), seat.book.rules["Trade"].GetDouble("LeastPrice"));
    const double rate = 1 + TownEffect(seat, BuffEffectType::IncreasingTradeGoodsPrice) +
                        HeroesEffect(seat, BuffEffectType::IncreasingTradeGoodsPrice) +
                        VipEffect(seat, VIPBuffEffectType::IncreasingTradeGoodsPrice) +
                        CountOf(seat.book.weeklyBonuses, Bonus::Profit);
    int64_t gold = int64_t(price * rate);
    if (Kingdom* kingdom = Find(seat.realm.Kingdoms, seat.holding.Place.KingdomID))
    {
        const int64_t tax = int64_t(double(gold) * kingdom->TaxRate);
        kingdom->Taxes[seat.holding.ID] += tax;
        gold -= tax;
    }
    seat.holding.TradeGold += gold;
    Persona& persona = seat.realm.Personas[seat.lord.ID];
    ++persona.Points[RankingType::Diplomacy];
    ++persona.Acquaintances[partnerID].Liking;
    persona.Acquaintances[partnerID].LastTradeGold = gold;
    return gold;
}

void WriteDeal(Turn& turn, Outcome outcome, int64_t gold = 0, int64_t partnerID = NONE)
{
    turn.reply["TradeResCode"] = int(outcome);
    turn.reply["TradeGoldCount"] = gold;
    turn.reply["PreferPoint"] = LikingOf(turn, turn.lord.ID, partnerID);
    WriteTrades(turn.reply, turn);
    WriteResources(turn.reply, turn);
}

void Send(Turn& turn)
{
    Holding* town = Find(turn.realm.Holdings, turn.request.GetLong("RTerritoryID"));
    if (!town || !turn.holding.IsTown() || !turn.lord.IsReal)
        return WriteDeal(turn, NO_SUCH_TARGET);
    if (!std::ranges::count(NeighborsOf(turn), town))
        return WriteDeal(turn, OTHER_KINGDOM);
    if (CaravanBetween(turn, turn.holding.ID, town->ID))
        return WriteDeal(turn, ALREADY);
    if (!Pay(turn, {{Resource::TradeGoods, 1}}))
        return WriteDeal(turn, NO_GOODS);

    // Its term tells when it may be called back; it waits beyond that.
    const int64_t id = turn.NewID();
    turn.realm.Caravans[id] = {
        id, turn.holding.ID, town->ID, false, {turn.now, turn.book.rules["Trade"].GetLong("WaitSeconds")}};
    const std::string name = Quoted(turn.lord.Name);
    Mail mail = MailFrom(turn.lord, MessageType::Trade, Say(Says::CaravanTitle, {name}),
                         {Say(Says::Caravan, {name, town->NameValue})});
    mail.Image = MessageImageType::Trade;
    SendMail(turn, town->OwnerID, std::move(mail));
    Count(turn, QuestEndType::TradeCount);
    // Even the proud take silver.
    const Answer take{RECEIVE, Json::Object({{"TradeID", id}})};
    Ask(turn.At(*town), take, take);
    WriteDeal(turn, DONE, 0, town->OwnerID);
}

void Receive(Turn& turn)
{
    Caravan* caravan = Find(turn.realm.Caravans, turn.request.GetLong("TradeID"));
    if (!caravan || caravan->ToID != turn.holding.ID)
        return WriteDeal(turn, NO_SUCH_TARGET);
    if (caravan->IsAccepted)
        return WriteDeal(turn, ALREADY);
    const Seat sender = turn.At(Get(turn.realm.Holdings, caravan->FromID));
    caravan->IsAccepted = true;
    caravan->Term =
        Task::From(turn.now, int64_t(turn.book.rules["Trade"].GetDouble("CoolDownSeconds") * TradingTimeRate(sender)));
    Profit(sender, turn.lord.ID);
    Count(turn, QuestEndType::TradeCount);
    WriteDeal(turn, DONE, Profit(turn, sender.lord.ID), sender.lord.ID);
}

const Settling CARAVANS(
    [](const Moment& moment, Agenda& agenda)
    {
        for (auto& [id, caravan] : moment.realm.Caravans)
            agenda.Add(caravan.Term, id, [id = id](const Moment& then) { then.realm.Caravans.erase(id); });
    });

const Rules RULES = {
    {1208, Outlook},
    {1290, Neighbors},
    {1291, [](Turn& turn) { WriteTrades(turn.reply, turn); }},
    {1292, Send},
    {RECEIVE, Receive},
    {1296, Promotions},
    {1298, [](Turn& turn) { turn.reply["TradeStatusList"] = NeighborRows(turn); }},
};
} // namespace
} // namespace LocalServer
