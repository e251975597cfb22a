// The list of a lord's marches, and setting out on one.

#include "Engine/Core/Text.h"
#include "LocalServer/Acts/Lords.h"
#include "LocalServer/Acts/Tidings.h"
#include "LocalServer/Acts/Wealth.h"
#include "LocalServer/Formulas/Economy.h"
#include "LocalServer/Formulas/Society.h"
#include "LocalServer/Formulas/Travel.h"
#include "LocalServer/Realm/Marching.h"
#include "LocalServer/Realm/Regions.h"
#include "LocalServer/Rules.h"
#include "LocalServer/Wire/Holdings.h"
#include "LocalServer/Wire/Lands.h"
#include "LocalServer/Wire/Mail.h"
#include "Project/Network/Http/Protocol/ArmyBases.h"

#include <cmath>

namespace LocalServer
{
namespace
{
using Action = KingdomActionType;

void List(Turn& turn)
{
    WriteSilence(turn.reply, turn.conditions);
    WriteMarches(turn.reply, turn);
}

// Writes the list of marches, and everything that the arrival of a march may have changed.
void Check(Turn& turn)
{
    List(turn);
    for (const auto write : {WriteDiamonds, WriteElements, WriteReputation, WriteHeroesAway, WriteResources, WriteUnits,
                             WriteItems, WriteHeroes, WriteGuests, WriteExplorers, WriteHiringLines, WriteCorps})
        write(turn.reply, turn);
    turn.reply["TotalTradeGoldCount"] = turn.lord.TradeGold;
    turn.reply["KingdomVilCurrCount"] = std::ranges::count_if(turn.realm.HoldingsOf(turn.lord), &Holding::IsVillage);
}

void OneMarch(Turn& turn)
{
    const March* march = Find(turn.realm.Marches, turn.request.GetLong("ActionID"));
    if (!march || march->LordID != turn.lord.ID)
        throw BadRequest("no march of his");
    WriteMarch(turn.reply, turn, *march);
}

// Returns the heroes that the request names, or an empty list if one of them can't go. Heroes of locals (lords whom the
// server plays) need no hit points, since they recover by themselves.
std::vector<Hero*> ChosenHeroes(const Turn& turn)
{
    const int leastHitPoints = PersonaOf(turn, turn.lord.ID).IsLocal() ? 0 : 1;
    std::vector<Hero*> heroes;
    for (const Json& id : turn.request.GetList("HeroHiredIDList"))
    {
        Hero* hero = turn.OwnHeroHere(id.AsLong());
        if (!hero || hero->HitPoints < leastHitPoints || std::ranges::count(heroes, hero))
            return {};
        heroes.push_back(hero);
    }
    return heroes;
}

// Returns the attack whose ID is in the request, or null if no such attack is coming to this holding.
March* AttackToIntercept(const Turn& turn)
{
    March* attack = Find(turn.realm.Marches, Text::ParseLong(turn.request["Value"].AsString()).value_or(NONE));
    const bool comesHere = attack && attack->Type == Action::Attack && !attack->IsReturning &&
                           attack->To == turn.holding.Place && attack->LordID != turn.lord.ID;
    return comesHere ? attack : nullptr;
}

Obstacle AgainstIntercepting(const Turn& turn, const March* attack)
{
    if (!attack)
        return Obstacle::ACTION_FAIL_ABNORMAL;
    const auto isOut = [&](const auto& entry)
    { return entry.second.Type == Action::Intercept && entry.second.HomeID == turn.holding.ID; };
    return std::ranges::any_of(turn.realm.Marches, isOut) ? Obstacle::ACTION_FAIL_ALREADYINTERCEPT
                                                          : Obstacle::ACTION_SUCCESS;
}

// Lets an attack and the march that intercepts it meet on the road. Each moves at its own speed, and both arrive there
// in the same second.
void Pair(const Moment& moment, March& interception, March& attack)
{
    const int64_t left = attack.Leg.SecondsLeft(moment.now);
    const int64_t meeting = left * interception.Leg.Seconds / (interception.Leg.Seconds + attack.Leg.Seconds);
    attack.OpponentID = interception.ID;
    interception.OpponentID = attack.ID;
    attack.Leg.Seconds -= attack.SecondsBeyond = left - meeting;
    interception.Leg.Seconds -= interception.SecondsBeyond = interception.Leg.Seconds - meeting;
}

March MarchOf(const Turn& turn, const std::vector<Hero*>& heroes, bool toBase = false)
{
    constexpr double MOST = 1e12;
    const int64_t governorID = turn.request.GetLong("LordHeroHiredID");
    March march{.Type = turn.request.GetEnum<Action>("ActionType"),
                .LordID = turn.lord.ID,
                .HomeID = turn.realm.HomeOf(heroes.front()->ID)->ID,
                .LeaderID = heroes.front()->ID,
                .From = turn.holding.Place,
                .To = {turn.holding.Place.KingdomID, WILDS_LAND},
                .TownName = Text::Trim(turn.request["Value"].AsString()),
                .GovernorID = std::ranges::count(heroes, governorID, &Hero::ID) ? governorID : NONE};
    if (const March* attack = march.Type == Action::Intercept ? AttackToIntercept(turn) : nullptr)
        march.To = attack->From;
    else if (march.Type != Action::TotalExploration)
    {
        const int64_t kingdomID = turn.request.GetLong("TargetKingdomID");
        const int64_t landID = turn.request.GetLong("TargetKingdomLandID");
        if (toBase ? !BaseRows(turn.book).contains({kingdomID, int(landID)}) : !IsLand(kingdomID, landID))
            throw BadRequest("no such land");
        march.To = {kingdomID, int(landID)};
    }
    for (const Resource resource : CARGO)
    {
        const double count = turn.request.GetDouble(NameOf(resource) + "Count");
        if (!(count >= 0 && count <= MOST))
            throw BadRequest("no such load");
        if (count >= 1)
            march.Load[resource] = int64_t(count);
    }
    return march;
}

bool IsForShrine(const March& march, const Land& target)
{
    return march.Type == Action::Attack && target.type == KingdomLandType::Shrine;
}

// Whether the march brings heroes or goods to one of the lord's own holdings in the same world.
bool IsWayBack(const Seat& seat, const March& march, const Land& target)
{
    return (march.Type == Action::Moving || march.Type == Action::Convoy) && target.holding &&
           target.holding->OwnerID == seat.lord.ID && WorldOf(march.To.KingdomID) == WorldOf(march.From.KingdomID);
}

// Whether the lord will have no room for another town once the pioneers who are on their way have founded theirs.
bool WillHaveEveryTown(const Seat& seat)
{
    const auto isFounding = [&](const auto& entry)
    {
        const March& march = entry.second;
        return march.LordID == seat.lord.ID && march.Type == Action::Settlement && !march.IsReturning;
    };
    return EstateOf(seat, seat.lord).towns + std::ranges::count_if(seat.realm.Marches, isFounding) >= TownLimit(seat);
}

// Why the lord or the heroes can't make this march.
Obstacle ObstacleAtHome(const Seat& seat, const March& march, const Land& target, const std::vector<Hero*>& heroes)
{
    const auto goes = [&](int64_t id) { return std::ranges::count(heroes, id, &Hero::ID) > 0; };
    const bool isPioneer = march.Type == Action::Settlement;
    // After these marches all heroes stay at the target, so the governor can't go along.
    const bool allStay = isPioneer || march.Type == Action::Moving;
    if ((allStay || seat.holding.IsArmyBase()) && goes(seat.holding.GovernorID))
        return Obstacle::ACTION_FAIL_ABNORMAL;
    if (seat.holding.IsArmyBase() && !IsWayBack(seat, march, target))
        return Obstacle::ACTION_FAIL_ABNORMAL;
    if ((isPioneer || IsForShrine(march, target)) &&
        (!goes(march.GovernorID) || march.GovernorID == seat.holding.GovernorID))
        return Obstacle::ACTION_FAIL_ABNORMAL;
    if (isPioneer && !IsFitName(seat.book, march.TownName, "TerrName"))
        return Obstacle::ACTION_FAIL_INVALIDINPUT;
    if (isPioneer && WillHaveEveryTown(seat))
        return Obstacle::ACTION_FAIL_SETTLEMENT_COUNT;
    if (isPioneer && seat.now < NextSettlement(seat))
        return Obstacle::ACTION_FAIL_SETTLEMENTINTERVAL;
    if (IsForShrine(march, target) && seat.now < NextShrineAction(seat))
        return Obstacle::ACTION_FAIL_SHRINEINTERVAL;
    const Corps* corps = seat.holding.CorpsOf(march.LeaderID);
    const auto isStranger = [&](const Hero* hero)
    { return hero->ID != march.LeaderID && !(corps && corps->Has(hero->ID)); };
    if (march.Type == Action::Scouting && std::ranges::any_of(heroes, isStranger))
        return Obstacle::ACTION_FAIL_SCOUT_MULTICORPS;
    if (march.Type == Action::TotalExploration && !HasOpened(seat, "AllExpReqTechType"))
        return Obstacle::ACTION_FAIL_RESEARCH;
    return Obstacle::ACTION_SUCCESS;
}

// Whether a holding loses its shield by sending this march.
bool EndsShield(const March& march, const Land& target, const std::vector<Hero*>& heroes)
{
    const bool isArmed = std::ranges::any_of(heroes, [](const Hero* hero) { return !hero->Units.empty(); });
    if (march.Type == Action::Moving || march.Type == Action::Settlement)
        return isArmed;
    const bool isHostile = march.Type == Action::Attack || march.Type == Action::Scouting;
    return (isHostile && target.holding && !target.IsVillage()) || (isArmed && IsForShrine(march, target));
}

// The reputation that the lord loses by this march. An attack costs reputation if the victim is a neighbour, or if the
// guilds of the two lords are allied or at peace. It costs none if the victim is on the guild's hit list.
int64_t ReputeLost(const Seat& seat, const March& march, const Land& target)
{
    const bool isAttack = march.Type == Action::Attack || march.Type == Action::BaseAttack;
    const int64_t victimID = isAttack && target.holding ? target.holding->OwnerID : NONE;
    const Guild* guild = GuildOf(seat);
    if (victimID == NONE || (guild && guild->Grudges.contains(victimID)))
        return 0;
    int64_t lost = 0;
    if (target.holding->IsTown() && !seat.holding.IsShrine() && march.To.KingdomID == march.From.KingdomID)
    {
        const Json& rules = seat.book.rules["NeighborAttack"];
        const int liking = std::max(0, LikingOf(seat, seat.lord.ID, victimID));
        lost += rules.GetLong("Repute") + liking * rules.GetLong("ReputePerLiking");
    }
    // Both values in the table are negative.
    if (const auto status = StatusBetween(seat, seat.lord.ID, victimID); status == GuildDiplomacyStatus::Alliance)
        lost -= GuildRules(seat.book).GetLong("AllianceReputationPoint");
    else if (status == GuildDiplomacyStatus::Peace)
        lost -= GuildRules(seat.book).GetLong("PeaceReputationPoint");
    return lost;
}

March& SetOut(const Seat& seat, March march, const Land& target, const std::vector<Hero*>& heroes)
{
    march.ID = seat.NewID();
    for (Hero* hero : heroes)
        hero->Post = {PostKind::March, march.ID, seat.now};
    // Only a lord who gives up a running shield has to wait before raising the next one.
    if (seat.holding.Shield.IsRunning && EndsShield(march, target, heroes))
    {
        seat.holding.Shield = {};
        DropShieldItem(seat.holding, seat.book);
        seat.holding.ShieldGivenUp = seat.now;
    }
    if (march.Type == Action::Settlement)
    {
        seat.lord.Settlement = seat.now;
        Announce(seat, {ChattingChannel::K, march.To.KingdomID}, ChattingMessageClass::Settle_Start,
                 Say(Says::NewsOfPioneers, {Quoted(seat.lord.Name), KingdomName(seat.book, march.To.KingdomID)}));
    }
    if (IsForShrine(march, target))
    {
        seat.lord.ShrineAction = seat.now;
        Announce(seat, {}, ChattingMessageClass::Shrine_Attack_Start,
                 Say(Says::NewsOfShrineMarch, {Quoted(seat.lord.Name), KingdomName(seat.book, march.To.KingdomID)}));
    }
    if (const int64_t repute = ReputeLost(seat, march, target))
        Grant(seat, Resource::Reputation, -double(repute));
    AlertBothEnds(seat, march);
    return seat.realm.Marches[march.ID] = march;
}

// Subtracts the march's load and food from the stores, and sets how long the march takes.
Obstacle Provision(const Seat& seat, March& march, const std::vector<Hero*>& heroes)
{
    const Journey journey =
        JourneyOf(seat, heroes, march.Type == Action::TotalExploration ? std::nullopt : std::optional(march.To));
    Price price = march.Load;
    price[Resource::Food] += journey.food;
    // In an army base, guests get food for their marches, but they can't take a load.
    if ((seat.IsGuest() && SumOf(march.Load) > 0) || !CanPay(seat, price))
        return Obstacle::ACTION_FAIL_RESCOUNT;
    if (SumOf(price) > journey.capacity || !Pay(seat, price))
        return Obstacle::ACTION_FAIL_CONVOYCOUNT;
    march.Leg = Task::From(seat.now, journey.seconds);
    return Obstacle::ACTION_SUCCESS;
}

// Sends guests home, at the request of their host or of their own lord.
Obstacle SendGuestsHome(const Turn& turn)
{
    const std::vector<Hero*> guests = GuestsNamed(turn, turn.request.GetList("HeroHiredIDList"));
    // The guests may have left already. After this code, the client closes its popup without an alert. After
    // `ACTION_FAIL_ABNORMAL`, it would show an alert.
    if (guests.empty())
        return Obstacle::ACTION_FAIL_INVALIDINPUT;
    SendHome(turn, guests);
    return Obstacle::ACTION_SUCCESS;
}

Obstacle TryToSetOut(const Turn& turn)
{
    if (turn.request.GetEnum<Action>("ActionType") == Action::DispatchBack)
        return SendGuestsHome(turn);
    const std::vector<Hero*> heroes = ChosenHeroes(turn);
    if (heroes.empty() || !turn.lord.IsReal)
        return Obstacle::ACTION_FAIL_ABNORMAL;
    March march = MarchOf(turn, heroes);
    const Land target = LandAt(turn, march.To);
    const bool intercepts = march.Type == Action::Intercept;
    March* attack = intercepts ? AttackToIntercept(turn) : nullptr;
    for (const Obstacle obstacle : {intercepts ? AgainstIntercepting(turn, attack) : Obstacle::ACTION_SUCCESS,
                                    ObstacleAt(turn, march.Type, target), ObstacleAtHome(turn, march, target, heroes)})
        if (obstacle)
            return obstacle;

    if (const Obstacle obstacle = Provision(turn, march, heroes))
        return obstacle;
    March& started = SetOut(turn, std::move(march), target, heroes);
    if (attack)
        Pair(turn, started, *attack);
    return Obstacle::ACTION_SUCCESS;
}

void WriteStart(Turn& turn)
{
    turn.reply["RestrictStartTime"] = TimeText(turn.holding.ShieldGivenUp);
    WriteResources(turn.reply, turn);
    WriteGuests(turn.reply, turn);
    WriteMarches(turn.reply, turn);
}

void Start(Turn& turn)
{
    turn.reply["ActionResCode"] = TryToSetOut(turn);
    WriteStart(turn);
}

// ---- Marches to an army base

// Why a march to an army base can't set out.
using BaseObstacle = ArmyBaseActionStartCBData::Code;

BaseObstacle AgainstTheCorps(const Seat& seat, const std::vector<Hero*>& heroes)
{
    if (heroes.empty())
        return BaseObstacle::ACTION_FAIL_INVAIDHERO;
    if (std::ranges::count(heroes, seat.holding.GovernorID, &Hero::ID))
        return BaseObstacle::ACTION_FAIL_COMMANDER;
    const Corps* corps = seat.realm.CorpsOf(heroes.front()->ID);
    if (!corps)
        return BaseObstacle::ACTION_FAIL_NOCORPS;
    const bool isWhole = corps->MasterID == heroes.front()->ID && heroes.size() == corps->Positions.size() + 1 &&
                         std::ranges::all_of(heroes, [&](const Hero* hero) { return corps->Has(hero->ID); });
    return isWhole ? BaseObstacle::ACTION_SUCCESS : BaseObstacle::ACTION_FAIL_INVALIDCORPS;
}

BaseObstacle AgainstTheWay(const Seat& seat, const March& march, const Land& target)
{
    const bool isHostile = march.Type == Action::BaseAttack || march.Type == Action::BaseScouting;
    if (ObstacleAt(seat, march.Type, target))
        return isHostile ? BaseObstacle::ACTION_FAIL_UNABLEATKSCOUT : BaseObstacle::ACTION_FAIL_UNABLEMOVCON;
    if (seat.holding.IsArmyBase())
        return !HasRoute(seat.book, march.From, march.To)                ? BaseObstacle::ACTION_FAIL_INVALIDROUTE
               : SumOf(march.Load) > CountOf(march.Load, Resource::Food) ? BaseObstacle::ACTION_FAIL_RESONLYFOOD
                                                                         : BaseObstacle::ACTION_SUCCESS;
    if (WorldOf(march.From.KingdomID) != WorldOf(march.To.KingdomID))
        return BaseObstacle::ACTION_FAIL_INVALIDWORLD;
    return isHostile && target.type != KingdomLandType::ArmyBaseLand ? BaseObstacle::ACTION_FAIL_UNABLEFROMTERRITORY
                                                                     : BaseObstacle::ACTION_SUCCESS;
}

// The share of the march's units and load that is left after an attack by bandits. They don't attack marches that come
// from an army base.
double ShareThatArrives(const Seat& seat)
{
    return seat.holding.IsArmyBase() ? 1 : 1 - RoadLoss(seat, WorldOf(seat.holding.Place.KingdomID));
}

void Decimate(March& march, const std::vector<Hero*>& heroes, double share)
{
    const auto left = [&](int64_t count) { return int64_t(std::floor(share * double(count))); };
    for (Hero* hero : heroes)
        for (const auto& [type, count] : Units(hero->Units))
            AddUnits(hero->Units, type, left(count) - count);
    for (auto& [resource, count] : march.Load)
        count = left(count);
}

BaseObstacle TryToSetOutForBase(const Turn& turn)
{
    const Action type = turn.request.GetEnum<Action>("ActionType");
    const Guild* guild = GuildOf(turn);
    if (type < Action::BaseAttack || type > Action::BaseMoving)
        return BaseObstacle::ACTION_FAIL_INVALIDACTION;
    if (!turn.lord.IsReal)
        return BaseObstacle::ACTION_FAIL_NOVICE;
    if (!guild || IsBankrupt(turn, *guild))
        return guild ? BaseObstacle::ACTION_FAIL_BANKRUPTCYGUILD : BaseObstacle::ACTION_FAIL_NOGUILD;
    const std::vector<Hero*> heroes = ChosenHeroes(turn);
    if (const BaseObstacle obstacle = AgainstTheCorps(turn, heroes))
        return obstacle;
    March march = MarchOf(turn, heroes, true);
    const Land target = LandAt(turn, march.To);
    if (const BaseObstacle obstacle = AgainstTheWay(turn, march, target))
        return obstacle;
    if (const Obstacle obstacle = Provision(turn, march, heroes))
        return obstacle == Obstacle::ACTION_FAIL_RESCOUNT ? BaseObstacle::ACTION_FAIL_LACKRESOURCE
                                                          : BaseObstacle::ACTION_FAIL_LACKCONVOY;
    Decimate(march, heroes, ShareThatArrives(turn));
    SetOut(turn, std::move(march), target, heroes);
    return BaseObstacle::ACTION_SUCCESS;
}

void StartForBase(Turn& turn)
{
    turn.reply["BaseActionResCode"] = TryToSetOutForBase(turn);
    turn.reply["DecreasePoint"] = ShareThatArrives(turn);
    WriteStart(turn);
}

// ---- Requests and the functions that answer them

const Rules RULES = {{TERRITORY_DISPATCH_LIST, [](Turn& turn) { WriteGuests(turn.reply, turn); }},
                     {KINGDOM_ACTION_INFO, OneMarch},
                     {KINGDOM_ACTION_CHECK, Check},
                     {KINGDOM_ACTION_LIST, List},
                     {ARMY_BASE_ACTION_START, StartForBase, {"BaseActionResCode", BaseObstacle::ACTION_FAIL_ABNORMAL}},
                     {KINGDOM_ACTION_START, Start, {"ActionResCode", Obstacle::ACTION_FAIL_ABNORMAL}}};
} // namespace
} // namespace LocalServer
