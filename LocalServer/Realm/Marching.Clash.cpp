// What happens when attackers or scouts reach their target.

#include "LocalServer/Realm/Marching.h"
#include "Engine/Data/JsonRecord.h"
#include "LocalServer/Acts/Quests.h"
#include "LocalServer/Acts/Tidings.h"
#include "LocalServer/Acts/Treaties.h"
#include "LocalServer/Acts/Wealth.h"
#include "LocalServer/CodeTables.h"
#include "LocalServer/Formulas/Combat.h"
#include "LocalServer/Formulas/Economy.h"
#include "LocalServer/Formulas/Effects.h"
#include "LocalServer/Formulas/Seasons.h"
#include "LocalServer/Formulas/Society.h"
#include "LocalServer/Formulas/Travel.h"
#include "LocalServer/Realm/Army.h"
#include "LocalServer/Realm/Regions.h"
#include "LocalServer/Realm/Taxes.h"

namespace LocalServer
{
namespace
{
using Type = KingdomLandType;
// How well the scouts have done, from `ScoutingFail` to `ScoutingSuccessPerfect`. The value also selects the picture in
// their report.
using Scouted = MessageImageType;

// The names of units and heroes, each as the ID of a translated text.
struct Names
{
    explicit Names(CodeTables& tables)
    {
        for (const Json& row : tables.Reply(ARMUNIT_CODE_DATA).GetList("ArmUnitDataList"))
            units[row.GetInt("ArmUnitType")] = std::to_string(row.GetLong("NameFmID"));
        for (const Json& row : tables.Reply(HEROUNIT_CODE_DATA).GetList("HeroUnitDataList"))
            heroes[row.GetInt("HeroID")] = std::to_string(row.GetLong("NameFmID"));
    }

    std::map<int, std::string> units, heroes;
};

bool IsWalled(const Land& land)
{
    return land.type == Type::Territory || land.type == Type::Shrine;
}

// Whether a victorious attacker gets this land.
bool CanFall(const Land& land)
{
    return land.IsVillage() || land.type == Type::Shrine || land.IsArmyBase();
}

int64_t WallOf(const Moment& moment, const Land& land)
{
    if (!land.holding)
        return WildsOf(moment.book, land).wall;
    return IsWalled(land) ? WallHitPoints(moment.At(*land.holding)) : 0;
}

// What an attacker could take from this land.
Price SpoilsOf(const Moment& moment, const Land& land)
{
    if (land.isPlundered)
        return {};
    Price spoils;
    for (const Resource resource : CARGO)
        if (!land.holding)
            spoils[resource] =
                int64_t(double(WildsOf(moment.book, land).loot) * (1 + SeasonBonus(moment, Bonus::Loot)));
        else if (const Seat seat = moment.At(*land.holding); IsWalled(land))
            spoils[resource] = std::max<int64_t>(int64_t(AmountOf(seat, resource)) - ProtectedAmount(seat), 0) +
                               (resource == Resource::Gold ? ExposedTradeGold(seat) : 0);
    // If no lord holds an army base, all its loot is food.
    return land.IsArmyBase() && !land.holding ? Price{{Resource::Food, SumOf(spoils)}} : spoils;
}

// The client shows the heading "Loot" with the picture `BattleWin`. So a victory without loot gets another picture.
MessageImageType PictureOf(BattleResultType result, const Price& loot = {})
{
    if (result == BattleResultType::Win && SumOf(loot) == 0)
        return MessageImageType::BattleTacticalWin;
    return *ValueOf<MessageImageType>("Battle" + NameOf(result));
}

// How many of its soldiers each side has lost.
Phrase LossesOf(int64_t lost, int64_t own, int64_t killed, int64_t enemies)
{
    if (own == 0)
        return enemies == 0 ? Say(Says::NoSoldiers) : Say(Says::NoneOfOurs, {Figure(killed), Figure(enemies)});
    if (enemies == 0)
        return Say(Says::NoneOfTheirs, {Figure(lost), Figure(own)});
    return Say(Says::Losses, {Figure(lost), Figure(own), Figure(killed), Figure(enemies)});
}

Mail ReportOf(const Sides& sides, const Battle& battle, bool isAttacker, const std::string& place)
{
    const Side& own = isAttacker ? sides.Attacker : sides.Defender;
    const Side& enemy = isAttacker ? sides.Defender : sides.Attacker;
    const int64_t lost = UnitsOf(own) - UnitsOf(own, battle.left.Of(isAttacker));
    const int64_t killed = UnitsOf(enemy) - UnitsOf(enemy, battle.left.Of(!isAttacker));
    const Says outcome = battle.result == BattleResultType::Draw ? Says::Drawn
                         : battle.IsWon() == isAttacker          ? Says::Won
                                                                 : Says::Lost;
    Mail report{.Type = isAttacker ? MessageType::AttackSelf : MessageType::AttackEnemy,
                .Image = PictureOf(battle.ResultOf(isAttacker)),
                .Title = isAttacker ? Say(Says::AttackOn, {place}) : Say(Says::AttackedBy, {enemy.Name, place}),
                .Body = {Say(outcome, {place}), LossesOf(lost, UnitsOf(own), killed, UnitsOf(enemy))},
                .Battle = sides};
    // Nobody reaches the defenders before their wall has fallen. So if it has held, that explains the losses above.
    if (isAttacker && battle.wall > 0 && !battle.IsWon())
        report.Body.push_back(Say(Says::WallHeld, {Figure(battle.wall), Figure(sides.Wall)}));
    // After a draw, both sides still have fighters. If a side has lost all its units, these are its heroes.
    if (outcome == Says::Drawn && lost > 0 && lost == UnitsOf(own))
        report.Body.push_back(Say(Says::OnlyHeroes));
    if (outcome == Says::Drawn && killed > 0 && killed == UnitsOf(enemy))
        report.Body.push_back(Say(Says::OnlyEnemyHeroes));
    return report;
}

struct Outcome
{
    Sides sides;
    Battle battle;
    // `report` is the mail to the attacker, and `theirs` is the mail to the defenders. `theirs` doesn't contain each
    // defender's own losses yet. `TellToll` adds them.
    Mail report, theirs;
    std::map<int64_t, Army::Toll> tolls;
};

// Adds this lord's own losses to the report.
void TellToll(Mail& report, const std::map<int64_t, Army::Toll>& tolls, int64_t lordID)
{
    int64_t fallen = 0;
    for (const auto& [id, toll] : tolls)
        fallen += toll.fallen;
    const Army::Toll* his = Find(tolls, lordID);
    const Army::Toll own = his ? *his : Army::Toll();
    report.Counts[MessageItemType::ArmUnit] = -own.fallen;
    if (own.fallen < fallen)
        report.Body.push_back(Say(Says::OwnLosses, {Figure(own.fallen)}));
    if (own.wounded > 0)
        report.Body.push_back(Say(Says::Wounded, {Figure(own.wounded)}));
}

// The last lines of the defenders' reports: the place has fallen, and with it the wounded units and the recruits there.
// None of them fought, so they aren't among the losses of the battle.
std::vector<Phrase> FallOf(const std::string& place, const Holding& fallen)
{
    std::vector<Phrase> lines = {Say(Says::Fallen, {place})};
    if (const int64_t wounded = TotalOf(fallen.Wounded); wounded > 0)
        lines.push_back(Say(Says::WoundedLost, {Figure(wounded)}));
    int64_t recruits = 0;
    for (const auto& [type, drill] : fallen.Drills)
        recruits += drill.Count;
    if (recruits > 0)
        lines.push_back(Say(Says::RecruitsLost, {Figure(recruits)}));
    return lines;
}

// What a lord loses with a fallen holding: its stocks, and the taxes that were waiting there.
Price LostWith(const Moment& moment, Holding& fallen)
{
    const Seat seat = moment.At(fallen);
    Price lost;
    for (const Resource resource : CARGO)
        lost[resource] = int64_t(AmountOf(seat, resource));
    if (fallen.IsShrine())
        for (const auto& [townID, tax] : Levy(seat).Taxes)
            lost[Resource::Gold] += tax;
    return lost;
}

// Changes the report's first sentence: the battle took place on the road, before the attackers reached this place.
void SetOnRoadTo(const std::string& place, Mail& report)
{
    const int64_t outcome = report.Body.front().FormatID;
    report.Body.front() = Say(Says::WonOnRoad + int(outcome - int64_t(Says::Won)), {place});
}

// Picks the terrain at random. Each army base has its own odds. Elsewhere, all three terrains are equally likely.
BattleTerrainType TerrainOf(const Moment& moment, const March& march)
{
    using enum BattleTerrainType;
    const BaseRow* base = Find(BaseRows(moment.book), march.To);
    if (!base)
        return BattleTerrainType(moment.Pick(3, march.ID, "terrain"));
    const double beyondMountains = moment.Roll(march.ID, "terrain") - base->MountainProbability;
    return beyondMountains < 0 ? Mountain : beyondMountains < base->FlatlandProbability ? Flatland : River;
}

// The factor for the attackers' damage. A long way lowers it, except on an attack on an army base. A treaty between the
// guilds changes it too.
double AttackRate(const Seat& home, const March& march, int64_t enemyID)
{
    const Json& manage = home.book.manage;
    const int cities = IsOfBases(march.To.KingdomID) ? 0 : CitiesBetween(march.From, march.To);
    const int beyond = cities - manage.GetInt("ATKRedKingdomDiff");
    const double fatigue = std::clamp(beyond * manage.GetDouble("ATKRedRatePerKingdom"), 0.0, 1.0);
    return (1 - fatigue) * (1 + TreatyAttackRate(home, home.lord.ID, enemyID));
}

// Plays a battle, and gives both sides their losses and their experience. `land` is null for a battle on the road.
Outcome FightOut(const Seat& home, const March& march, const Army& defenders, const std::string& place,
                 const Land* land = nullptr)
{
    const Army attackers = Army::Marching(home, march);
    const Sides sides{attackers.GetSide(),
                      defenders.GetSide(),
                      land ? WallOf(home, *land) : 0,
                      land && IsWalled(*land) ? BattleTerrainType::None : TerrainOf(home, march),
                      WeatherOf(home, march.ID),
                      AttackRate(home, march, defenders.GetSide().LordID),
                      home.Roll(march.ID, "feats")};
    const Battle battle = Fight(sides, home.book.Chapter<Tactics>());

    Outcome outcome{sides, battle, ReportOf(sides, battle, true, place), ReportOf(sides, battle, false, place)};
    const bool hasFallen = land && CanFall(*land) && battle.IsWon();
    TellToll(outcome.report, attackers.Suffer(home, battle.left.attacker), home.lord.ID);
    outcome.tolls = defenders.Suffer(home, battle.left.defender, hasFallen ? land->holding : nullptr);
    outcome.report.Counts[MessageItemType::Exp] = attackers.Learn(home, sides.Defender, battle.left.defender);
    outcome.theirs.Counts[MessageItemType::Exp] = defenders.Learn(home, sides.Attacker, battle.left.attacker);
    home.realm.Personas[home.lord.ID].Points[RankingType::War] +=
        UnitsOf(sides.Defender) - UnitsOf(sides.Defender, battle.left.defender);
    if (battle.IsWon())
        NoteDefeat(home, home.lord.ID, sides.Defender.LordID);
    if (battle.IsLost())
        NoteDefeat(home, sides.Defender.LordID, home.lord.ID);
    return outcome;
}

Army ArmyOf(const Book& book, const HellArmy& army)
{
    return Army::Wild(book, Named(Says::YellowTurbans), Type::Hell, army.Units);
}

// The outcome is random. The odds depend on the intelligence of the scouts' leader and of the target's governor, and on
// the `IntelligencePoint` effects of both lords.
Scouted ScoutingOf(const Seat& home, const March& march, const Land& target)
{
    const Json& rules = home.book.rules["Scouting"];
    const auto recon = [&](const Seat& seat, const Hero* hero)
    {
        const int wits = hero ? StatsOf(seat, *hero)[int(Stat::Intelligence)] : 0;
        return Effect(seat, BuffEffectType::IntelligencePoint) + wits * rules.GetDouble("PointsPerIntelligence");
    };
    double edge = recon(home, home.realm.FindHero(march.LeaderID));
    if (target.holding)
        edge -= recon(home.At(*target.holding), home.At(*target.holding).Governor());
    const double roll = home.Roll(march.ID, "scouting") - edge * rules.GetDouble("OddsPerPoint");
    int outcome = int(Scouted::ScoutingFail);
    for (const Json& odds : rules.GetList("Odds"))
        outcome += roll < odds.AsDouble();
    return Scouted(outcome);
}

// The better the outcome, the more the report tells: first the number of units, then also the loot, then the types of
// the units, and at last the heroes.
Mail ScoutsReport(const Book& book, const Army& seen, const std::string& place,
                  Scouted outcome = Scouted::ScoutingSuccessPerfect)
{
    const Names& names = book.Chapter<Names>();
    Mail report{.Type = MessageType::ScoutingSelf, .Image = outcome, .Title = Say(Says::ScoutedTitle, {place})};
    if (outcome == Scouted::ScoutingFail)
    {
        report.Body = {Say(Says::ScoutedNothing, {place})};
        return report;
    }
    const int64_t soldiers = UnitsOf(seen.GetSide());
    const bool isFromAfar = outcome < Scouted::ScoutingSuccessGreat;
    report.Counts[MessageItemType::ArmUnit] = soldiers;
    // The client doesn't show a count of 0, so the text has to tell it.
    report.Body = {Say(soldiers == 0 ? Says::ScoutedNobody
                       : isFromAfar  ? Says::ScoutedFromAfar
                                     : Says::Scouted,
                       {place})};
    if (isFromAfar)
        return report;
    if (outcome == Scouted::ScoutingSuccessPerfect)
        for (const Hero* hero : seen.Heroes())
            report.Body.push_back(Say(Says::ScoutedHero, {Get(names.heroes, hero->HeroID), Figure(hero->Level)}));
    for (const Fighter& stack : seen.GetSide().Fighters)
        if (!stack.IsHero())
            report.Body.push_back(Say(Says::ScoutedUnits, {Get(names.units, stack.UnitType), Figure(stack.Count)}));
    return report;
}

// Gold is first taken from the uncollected trade profit, then from the stock.
void TakeFrom(const Seat& victim, Resource resource, int64_t count)
{
    const int64_t profit = resource == Resource::Gold ? std::min(count, ExposedTradeGold(victim)) : 0;
    victim.lord.TradeGold -= profit;
    Grant(victim, resource, -double(count - profit));
}

// Loads as much loot as the survivors can carry, and returns it.
Price Plunder(const Seat& home, March& march, const Land& target)
{
    Price loot = SpoilsOf(home, target);
    // A lord whom the server plays leaves a part of the loot to the victim.
    if (target.holding && PersonaOf(home, home.lord.ID).IsLocal())
        for (auto& [resource, count] : loot)
            count = int64_t(double(count) * home.book.rules["Raids"].GetDouble("LootShare"));
    const int64_t room = JourneyOf(home, HeroesOf(home, march), march.To).capacity - SumOf(march.Load);
    const double share = std::clamp(double(room) / std::max(double(SumOf(loot)), 1.0), 0.0, 1.0);
    for (auto& [resource, count] : loot)
    {
        count = int64_t(double(count) * share);
        march.Load[resource] += count;
        if (target.holding)
            TakeFrom(home.At(*target.holding), resource, count);
    }
    home.realm.Personas[home.lord.ID].Points[RankingType::Plunder] += SumOf(loot);
    return loot;
}

void Tell(const Seat& home, const Land& target, ChattingMessageClass type, Says news)
{
    const bool isForAll = target.type == Type::Shrine;
    Announce(home, isForAll ? ChannelName() : ChannelName{ChattingChannel::K, target.place.KingdomID}, type,
             Say(news, {Quoted(home.lord.Name), KingdomName(home.book, target.place.KingdomID)}));
}

// The items that can be found in a camp. The more guards it had, the better they are.
std::vector<int> HoardOf(const Book& book, const Wilds& camp)
{
    std::vector<int> items;
    for (const Json& hoard : book.rules.GetList("CampItems"))
        if (TotalOf(camp.units) >= hoard.GetLong("FromSoldiers"))
            items = FromJson<std::vector<int>>(hoard["Items"]);
    return items;
}

void RazeCamp(const Seat& home, const March& march, const Land& camp, Mail& report)
{
    const Wilds wilds = WildsOf(home.book, camp);
    Grant(home, Resource::Diamond, double(wilds.diamonds));
    Grant(home, Resource::Reputation, double(wilds.reputation));
    report.Counts[MessageItemType::Dia] = wilds.diamonds;
    report.Counts[MessageItemType::Reputation] = wilds.reputation;
    const Resource element = ELEMENTS[home.Pick(ELEMENTS.size(), march.ID, "element")];
    Grant(home, element, double(wilds.elements));
    Show(report, {{element, wilds.elements}});
    const std::vector<int> hoard = HoardOf(home.book, wilds);
    if (home.Chance(wilds.itemChance, march.ID, "item") &&
        PackItem(home, Get(home.holding.Heroes, march.LeaderID),
                 hoard.at(home.Pick(hoard.size(), march.ID, "which item"))))
        report.Counts[MessageItemType::HeroItem] = 1;
    const double pause =
        home.book.rules.GetDouble("CampReturnSeconds") * CampPauseRate(home, WorldOf(camp.place.KingdomID));
    Change(home, camp.place, {camp.type, true, Task::From(home.now, int64_t(pause))});
    Count(home, QuestEndType::CrackCount);
    ++home.realm.Personas[home.lord.ID].Points[RankingType::Raid];
    if (camp.type == Type::BigCrack)
    {
        Count(home, QuestEndType::BigCrackCount);
        Tell(home, camp, ChattingMessageClass::BigCrack_Broken, Says::NewsOfFortressRazed);
    }
}

// Makes the lord the owner of a shrine or a village. The hero who will govern the shrine stays there. All others go
// home, under another leader if the governor led them.
void Conquer(const Seat& home, March& march, const Land& target)
{
    const bool wasHeld = target.holding;
    if (wasHeld)
        GiveUp(home, *target.holding);
    const bool isShrine = target.type == Type::Shrine;
    Holding& won = FoundHolding(home, home.lord, target.type, target.place,
                                isShrine ? KingdomName(home.book, target.place.KingdomID)
                                         : LandName(home.book, {target.place, target.type}));
    if (!isShrine)
    {
        // For a while there is nothing to plunder in the village. Otherwise the lord could give it up and plunder it
        // again every minute.
        const Task untilFull = Task::From(home.now, home.book.rules.GetLong("CampReturnSeconds"));
        Change(home, target.place, {.Type = target.type, .Term = untilFull});
        return;
    }
    Rehouse(home.holding, march.GovernorID, won).Post = {};
    won.GovernorID = std::exchange(march.GovernorID, NONE);
    won.GovernorSince = home.now;
    if (const std::vector<Hero*> others = HeroesOf(home, march); !others.empty())
        march.LeaderID = others.front()->ID;
    Kingdom& decrees = home.realm.Kingdoms[target.place.KingdomID];
    decrees.TaxRate =
        IsInBankruptcy(home, home.lord.ID) ? 0 : float(Effect(home.At(won), BuffEffectType::MinTradeTaxRate));
    decrees.Levied = home.now;
    Tell(home, target, wasHeld ? ChattingMessageClass::Shrine_Win_Attack : ChattingMessageClass::Shrine_Win_NPC,
         Says::NewsOfShrineTaken);
}

// Applies the results of a successful attack, such as a conquest. `target.holding` may no longer exist afterwards.
void Prevail(const Seat& home, March& march, const Land& target, Mail& report)
{
    if (target.IsCamp())
        RazeCamp(home, march, target, report);
    else if (target.IsArmyBase())
        Occupy(home, march, target);
    else if (CanFall(target))
        Conquer(home, march, target);
    else if (target.type == Type::MilitaryGarrison)
    {
        Change(home, target.place, {Type::Territory});
        Tell(home, target, ChattingMessageClass::Battle_MilitaryGarrison, Says::NewsOfGarrison);
    }
    else if (target.type == Type::AbandonTerritory)
        WearDown(home, target.place);
}

// Whether the attackers come from so far away that they have to beat the Yellow Turbans before they reach this shrine.
bool IsBeyondTurbans(const Seat& home, const March& march, const Land& target)
{
    const int reach = home.book.manage.GetInt("ShrineTempBattleKingdomDiff");
    return target.type == Type::Shrine && target.holding && reach != -1 && CitiesBetween(march.From, march.To) > reach;
}

bool BeatTurbans(const Seat& home, const March& march, const std::string& palace)
{
    const std::string name = Named(Says::YellowTurbans);
    const Units turbans = FromJson<Units>(home.book.rules["PalaceTurbans"]);
    Outcome outcome = FightOut(home, march, Army::Wild(home.book, name, Type::MilitaryGarrison, turbans), name);
    SetOnRoadTo(palace, outcome.report);
    SendMail(home, home.lord.ID, std::move(outcome.report));
    return outcome.battle.IsWon();
}
} // namespace

bool Clash(const Seat& home, March& march, const Land& target)
{
    const std::string place = KnownName(home.book, target);
    if (IsBeyondTurbans(home, march, target) && !BeatTurbans(home, march, place))
    {
        TellOfRetreat(home, march);
        return false;
    }
    const std::set<int64_t> defenderIDs = DefendersOf(home, target);
    auto [sides, battle, report, theirs, tolls] = FightOut(home, march, Army::Defending(home, target), place, &target);

    if (target.type == Type::Territory)
        Announce(home, {ChattingChannel::K, target.place.KingdomID}, ChattingMessageClass::Battle_Territory,
                 Say(Says::NewsOfAttack, {sides.Attacker.Name, place, sides.Defender.Name}));
    if (target.holding)
        home.realm.Personas[target.holding->OwnerID].LastAssault = home.now;
    Price loot, left;
    std::vector<Phrase> fall;
    if (battle.IsWon())
    {
        loot = Plunder(home, march, target);
        report.Image = PictureOf(battle.result, loot);
        Show(report, loot);
        if (CanFall(target))
        {
            report.Body.push_back(Say(Says::Taken, {place}));
            if (target.holding)
            {
                fall = FallOf(place, *target.holding);
                left = LostWith(home, *target.holding);
            }
        }
        Prevail(home, march, target, report);
    }
    else if (target.type == Type::Shrine)
        Tell(home, target, ChattingMessageClass::Shrine_Win_Defense, Says::NewsOfShrineHeld);
    SendMail(home, home.lord.ID, std::move(report));
    for (const int64_t lordID : defenderIDs)
    {
        Mail& sent = SendMail(home, lordID, theirs);
        TellToll(sent, tolls, lordID);
        std::ranges::copy(fall, std::back_inserter(sent.Body));
        if (lordID == sides.Defender.LordID)
            for (const Price& lost : {loot, left})
                Show(sent, lost, -1);
    }
    return battle.IsWon();
}

bool Skirmish(const Moment& moment, const March& attack, const March& interception)
{
    const auto homeOf = [&](const March& march) { return moment.At(Get(moment.realm.Holdings, march.HomeID)); };
    const std::string place = KnownName(moment.book, LandAt(moment, attack.To));
    Outcome outcome = FightOut(homeOf(attack), attack, Army::Marching(homeOf(interception), interception), place);
    for (Mail* report : {&outcome.report, &outcome.theirs})
        SetOnRoadTo(place, *report);
    TellToll(outcome.theirs, outcome.tolls, interception.LordID);
    SendMail(moment, attack.LordID, std::move(outcome.report));
    SendMail(moment, interception.LordID, std::move(outcome.theirs));
    moment.realm.Personas[interception.LordID].LastAssault = moment.now;
    return outcome.battle.IsLost();
}

void Spy(const Seat& home, const March& march, const Land& target)
{
    const std::string place = KnownName(home.book, target);
    const Scouted outcome = ScoutingOf(home, march, target);
    Mail report = ScoutsReport(home.book, Army::Defending(home, target), place, outcome);
    if (const int64_t wall = WallOf(home, target); wall > 0 && outcome >= Scouted::ScoutingSuccessGreat)
        report.Body.push_back(Say(Says::ScoutedWall, {Figure(wall)}));
    if (outcome >= Scouted::ScoutingSuccessNormal)
        Show(report, SpoilsOf(home, target));
    SendMail(home, march.LordID, std::move(report));
    Count(home, QuestEndType::ScoutingCount);
    if (target.holding)
        SendMail(home, target.holding->OwnerID,
                 {.Type = MessageType::ScoutingEnemy,
                  .Title = Say(Says::ScoutsSeenTitle, {place}),
                  .Body = {Say(Says::ScoutsSeen, {Quoted(home.lord.Name)})}});
}

bool Assault(const Moment& moment, const HellArmy& army, const Land& shrine)
{
    const std::string place = KnownName(moment.book, shrine);
    const Army defenders = Army::Defending(moment, shrine);
    const Sides sides{ArmyOf(moment.book, army).GetSide(), defenders.GetSide(), WallOf(moment, shrine),
                      BattleTerrainType::None, WeatherOf(moment, army.ID)};
    const Battle battle = Fight(sides, moment.book.Chapter<Tactics>());

    Mail report = ReportOf(sides, battle, false, place);
    const auto tolls = defenders.Suffer(moment, battle.left.defender, battle.IsWon() ? shrine.holding : nullptr);
    report.Counts[MessageItemType::Exp] = defenders.Learn(moment, sides.Attacker, battle.left.attacker);
    const std::vector<Phrase> fall = battle.IsWon() ? FallOf(place, *shrine.holding) : std::vector<Phrase>();
    for (const int64_t lordID : DefendersOf(moment, shrine))
    {
        Mail& sent = SendMail(moment, lordID, report);
        TellToll(sent, tolls, lordID);
        std::ranges::copy(fall, std::back_inserter(sent.Body));
        if (battle.IsWon() && lordID == sides.Defender.LordID)
            Show(sent, LostWith(moment, *shrine.holding), -1);
    }
    return battle.IsWon();
}

void Spy(const Seat& home, const HellArmy& army)
{
    Mail report = ScoutsReport(home.book, ArmyOf(home.book, army), Named(Says::Land + int(Type::Hell)));
    report.Body.front() = Say(Says::ScoutedMarch);
    SendMail(home, home.lord.ID, std::move(report));
}
} // namespace LocalServer
