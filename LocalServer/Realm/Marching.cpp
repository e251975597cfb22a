#include "LocalServer/Realm/Marching.h"

#include "LocalServer/Acts/Heroes.h"
#include "LocalServer/Acts/Quests.h"
#include "LocalServer/Acts/Tidings.h"
#include "LocalServer/Acts/Wealth.h"
#include "LocalServer/Formulas/Economy.h"
#include "LocalServer/Formulas/Effects.h"
#include "LocalServer/Formulas/Society.h"
#include "LocalServer/Formulas/Travel.h"
#include "LocalServer/Realm/Settling.h"

namespace LocalServer
{
namespace
{
using Action = KingdomActionType;

// Whether the guilds of the attacker and of the target's lord forbid the attack, and why. They never forbid an attack
// on a village.
Obstacle AmongGuilds(const Seat& home, const Holding& target)
{
    const Guild *own = GuildOf(home), *theirs = GuildOf(home, target.OwnerID);
    if (target.IsVillage())
        return Obstacle::ACTION_SUCCESS;
    if (IsInBankruptcy(home, home.lord.ID) || IsInBankruptcy(home, target.OwnerID))
        return Obstacle::ACTION_FAIL_BANKRUPTCYLANDATK;
    if (!theirs)
        return Obstacle::ACTION_SUCCESS;
    if (own == theirs)
        return Obstacle::ACTION_FAIL_GUILD_MEMBER;
    if (const Treaty* treaty = own ? TreatyBetween(home, own->ID, theirs->ID) : nullptr;
        treaty && treaty->Status == GuildDiplomacyStatus::Dependency)
        return Obstacle::ACTION_FAIL_DEPENDENCY;
    return Obstacle::ACTION_SUCCESS;
}

Obstacle AgainstHostility(const Seat& home, Action type, const Land& target)
{
    const Holding* held = target.holding;
    if (!held && target.type == KingdomLandType::Territory)
        return Obstacle::ACTION_FAIL_ABNORMAL;
    if (held && held->OwnerID == home.lord.ID)
        return Obstacle::ACTION_FAIL_ATTACK_OWN;
    if (target.closed.IsRunning || (held && !Get(home.realm.Lords, held->OwnerID).IsReal))
        return held ? Obstacle::ACTION_FAIL_ATTACK_SHIELD : Obstacle::ACTION_FAIL_DESTROYED_CRACK;
    if (type == Action::Scouting)
        return Obstacle::ACTION_SUCCESS;
    if (const Obstacle amongGuilds = held ? AmongGuilds(home, *held) : Obstacle::ACTION_SUCCESS)
        return amongGuilds;
    const auto isHis = [&](const Hero* guest) { return home.OwnHero(guest->ID) != nullptr; };
    if (held && std::ranges::any_of(HeroesAt(home, PostKind::Guest, held->ID), isHis))
        return Obstacle::ACTION_FAIL_ATTACKDISPATCH;
    const bool isOneTooMany = target.IsVillage() && std::ranges::count_if(home.realm.HoldingsOf(home.lord),
                                                                          &Holding::IsVillage) >= VillageLimit(home);
    return isOneTooMany ? Obstacle::ACTION_FAIL_RESVIL_COUNT : Obstacle::ACTION_SUCCESS;
}

Mail Report(MessageType type, MessageImageType image, Phrase title, Phrase text)
{
    return {.Type = type, .Image = image, .Title = std::move(title), .Body = {std::move(text)}};
}

void Unload(const Seat& seat, March& march, Mail* report = nullptr)
{
    if (seat.holding.IsArmyBase())
        march.Load = {{Resource::Food, SumOf(march.Load)}};
    if (report)
        Show(*report, march.Load);
    for (const auto& [resource, count] : std::exchange(march.Load, {}))
        Grant(seat, resource, double(count));
}

int64_t SoldiersOf(const std::vector<Hero*>& heroes)
{
    int64_t units = 0;
    for (const Hero* hero : heroes)
        units += TotalOf(hero->Units);
    return units;
}

void Deliver(const Seat& home, March& march, Holding& target, const std::string& name)
{
    Mail report = Report(MessageType::Convoy, MessageImageType::Convoy, Say(Says::DeliveredTitle, {name}),
                         Say(Says::Delivered, {Quoted(home.lord.Name), name}));
    Unload(home.At(target), march, &report);
    for (const int64_t lordID : std::set{home.lord.ID, target.OwnerID})
        SendMail(home, lordID, report);
}

void MoveIn(const Seat& home, March& march, Holding& target, Mail report)
{
    const std::vector<Hero*> heroes = HeroesOf(home, march);
    report.Counts[MessageItemType::ArmUnit] = SoldiersOf(heroes);
    if (target.IsArmyBase())
        Quarter(home.At(target), march, &report);
    else
    {
        for (Hero* hero : heroes)
            hero->Post = {};
        RehouseAll(home.At(target), heroes);
        Unload(home.At(target), march, &report);
    }
    SendMail(home, home.lord.ID, std::move(report));
}

void FoundTown(const Seat& home, March& march)
{
    const std::string name = Quoted(march.TownName);
    Holding& town = FoundHolding(home, home.lord, KingdomLandType::Territory, march.To, name);
    MoveIn(home, march, town,
           Report(MessageType::Settlement, MessageImageType::SettlementSuccess, Say(Says::FoundedTitle, {name}),
                  Say(Says::Founded, {name})));
    // A town's governor can't be in a corps.
    LeaveCorps(town, march.GovernorID);
    town.GovernorID = march.GovernorID;
    town.GovernorSince = home.now;
    Announce(home, {ChattingChannel::K, march.To.KingdomID}, ChattingMessageClass::Settle_Success,
             Say(Says::NewsOfFounding, {Quoted(home.lord.Name), name}));
}

void Support(const Seat& home, const March& march, const Holding& target)
{
    const std::vector<Hero*> heroes = HeroesOf(home, march);
    Mail report = Report(MessageType::Dispatch, MessageImageType::Dispatch, Say(Says::SupportTitle, {target.NameValue}),
                         Say(Says::Support, {Quoted(home.lord.Name), target.NameValue}));
    report.Counts[MessageItemType::ArmUnit] = SoldiersOf(heroes);
    for (Hero* hero : heroes)
        hero->Post = {PostKind::Guest, target.ID, home.now};
    for (const int64_t lordID : {home.lord.ID, target.OwnerID})
        SendMail(home, lordID, report);
}

// The heroes may find a camp of the Yellow Turbans, which isn't shown on any map, and fight it. If they don't win, they
// bring nothing home.
void SearchTheWilds(const Seat& home, March& march)
{
    const std::vector<Hero*> heroes = HeroesOf(home, march);
    int levels = 0;
    for (const Hero* hero : heroes)
        levels += hero->Level;
    const int count = int(heroes.size());
    Count(home, QuestEndType::ExplorationCount, count);
    if (home.Chance(FortressOdds(home, levels / std::max(count, 1), count), march.ID, "camp") &&
        !Clash(home, march, {march.To, KingdomLandType::Hell}))
        return;

    const Json& rules = home.book.rules["Searching"];
    const int64_t experience = int64_t(rules.GetDouble("Experience") * ExperienceRate(home));
    Mail report = Report(MessageType::AllExplore, MessageImageType::AllExplore, Say(Says::ExploredTitle),
                         Say(Says::Explored, {Figure(std::ssize(heroes))}));
    for (Hero* hero : heroes)
    {
        const Resource found = CARGO[home.Pick(CARGO.size(), march.ID + hero->ID, "find")];
        const int64_t count = rules.GetLong("FindPerLevel") * hero->Level;
        march.Load[found] += count;
        Show(report, {{found, count}});
        report.Counts[MessageItemType::Exp] += GainExperience(home, *hero, experience);
    }
    SendMail(home, home.lord.ID, std::move(report));
}

// Whether the march brings goods or support to a shrine that got another lord after the march set out. They aren't
// meant for the new lord.
bool IsForItsFormerLord(const March& march, const Land& target)
{
    return (march.Type == Action::Convoy || march.Type == Action::Dispatch) && target.holding &&
           target.holding->IsShrine() && target.holding->OwnerID != march.LordID &&
           target.holding->WasTakenAfter(march.Leg.Start);
}

// Why the march has to turn back at its target.
Obstacle ObstacleOnArrival(const Seat& home, const March& march, const Land& target)
{
    if (IsForItsFormerLord(march, target))
        return Obstacle::ACTION_FAIL_MOVING_OTHER;
    const Obstacle obstacle = ObstacleAt(home, march.Type, target);
    // These two matter only when a march sets out.
    if (obstacle == Obstacle::ACTION_FAIL_MOVING_SELF || obstacle == Obstacle::ACTION_FAIL_SETTLEMENT_STRONG)
        return Obstacle::ACTION_SUCCESS;
    return obstacle;
}

void Arrive(const Seat& home, March& march)
{
    const Land target = LandAt(home, march.To);
    const std::string name = KnownName(home.book, target);
    if (const Obstacle obstacle = ObstacleOnArrival(home, march, target))
    {
        const bool isPioneer = march.Type == Action::Settlement;
        const bool isOneTooMany = obstacle == Obstacle::ACTION_FAIL_RESVIL_COUNT;
        SendMail(home, home.lord.ID,
                 Report(isPioneer ? MessageType::Settlement : MessageType::Notice,
                        isPioneer                                           ? MessageImageType::SettlementFail
                        : obstacle == Obstacle::ACTION_FAIL_DESTROYED_CRACK ? MessageImageType::CrackDestroyed
                                                                            : MessageImageType::None,
                        Say(Says::TurnedBackTitle),
                        Say(isOneTooMany ? Says::VillageTooMany : Says::TurnedBack, {name})));
        TellOfRetreat(home, march);
        return;
    }
    switch (march.Type)
    {
    case Action::BaseAttack:
    case Action::Attack: Clash(home, march, target); return;
    case Action::BaseScouting:
    case Action::Scouting: return Spy(home, march, target);
    case Action::BaseConvoy:
    case Action::Convoy: return Deliver(home, march, *target.holding, name);
    case Action::BaseMoving:
    case Action::Moving:
        return MoveIn(home, march, *target.holding,
                      Report(MessageType::Moving, MessageImageType::Moving, Say(Says::MovedTitle, {name}),
                             Say(Says::Moved, {name})));
    case Action::Settlement: return FoundTown(home, march);
    case Action::Dispatch: return Support(home, march, *target.holding);
    default: return SearchTheWilds(home, march);
    }
}

// The march no longer meets an opponent on the road. An attack continues to its target, and an interception goes home.
void GoOnAlone(const Moment& moment, March& march)
{
    march.OpponentID = NONE;
    march.Leg = Task::From(march.Leg.Start, march.Leg.Seconds + std::exchange(march.SecondsBeyond, 0));
    if (march.Type != Action::Attack)
        TurnBack(moment, march);
}

// Cancels the battle that the march was about to fight on the road, if there is one.
void Part(const Moment& moment, March& one)
{
    if (one.OpponentID == NONE)
        return;
    March* other = Find(moment.realm.Marches, one.OpponentID);
    GoOnAlone(moment, one);
    if (other)
        GoOnAlone(moment, *other);
}

void Meet(const Moment& moment, March& one)
{
    March* other = Find(moment.realm.Marches, one.OpponentID);
    if (!other)
        return Part(moment, one);
    const auto [attack, interception] = one.Type == Action::Attack ? std::pair(&one, other) : std::pair(other, &one);
    // If the lords' guilds no longer allow the attack, there is no battle on the road either.
    const Holding* target = LandAt(moment, attack->To).holding;
    if (target && AmongGuilds(moment.At(Get(moment.realm.Holdings, attack->HomeID)), *target))
        return Part(moment, *attack);
    if (!Skirmish(moment, *attack, *interception))
        return Part(moment, *attack);
    TellOfRetreat(moment, *attack);
    TurnBack(moment, *attack);
}

void EndLeg(const Moment& moment, March& march)
{
    const Seat home = moment.At(Get(moment.realm.Holdings, march.HomeID));
    AlertBothEnds(moment, march);
    if (march.OpponentID != NONE)
        return Meet(moment, march);
    if (!march.IsReturning)
    {
        Arrive(home, march);
        if (!HeroesOf(moment, march).empty())
            return TurnBack(moment, march);
    }
    ComeHome(moment, march);
}

void Dissolve(const Moment& moment, March& march)
{
    for (Hero* hero : HeroesOf(moment, march))
        hero->Post = {};
    if (Holding* home = Find(moment.realm.Holdings, march.HomeID))
        Unload(moment.At(*home), march);
    moment.realm.Marches.erase(int64_t(march.ID));
}

// `Dissolve` runs only if `EndLeg` has failed: a successful `EndLeg` removes the march or gives it a new `Leg`.
const Settling MARCHES(
    [](const Moment& moment, Agenda& agenda)
    {
        for (auto& [id, march] : moment.realm.Marches)
        {
            agenda.Add(march.Leg, id, [&march = march](const Moment& then) { EndLeg(then, march); });
            agenda.Add(march.Leg.End().AddMinutes(1), id,
                       [&march = march](const Moment& then) { Dissolve(then, march); });
        }
    });
} // namespace

int64_t SumOf(const Price& price)
{
    int64_t sum = 0;
    for (const auto& [resource, count] : price)
        sum += count;
    return sum;
}

void Show(Mail& report, const Price& price, int sign)
{
    for (const auto& [resource, count] : price)
        report.Counts[*ValueOf<MessageItemType>(NameOf(resource))] += sign * count;
}

Obstacle ObstacleAt(const Seat& home, KingdomActionType type, const Land& target)
{
    const Holding* held = target.holding;
    const bool isOwn = held && held->OwnerID == home.lord.ID;
    const bool isOurs = held && MayEnter(home, home.lord.ID, *held);
    const auto unless = [](bool isFine, Obstacle obstacle) { return isFine ? Obstacle::ACTION_SUCCESS : obstacle; };
    switch (type)
    {
    case Action::Attack:
    case Action::Scouting: return AgainstHostility(home, type, target);
    case Action::Convoy:
        return held == &home.holding ? Obstacle::ACTION_FAIL_MOVING_SELF
                                     : unless(held && !held->IsVillage(), Obstacle::ACTION_FAIL_ABNORMAL);
    case Action::Moving:
        return held == &home.holding ? Obstacle::ACTION_FAIL_MOVING_SELF
                                     : unless(isOwn && !held->IsVillage(), Obstacle::ACTION_FAIL_MOVING_OTHER);
    case Action::Dispatch:
        if (!held || isOwn || held->IsVillage())
            return Obstacle::ACTION_FAIL_ABNORMAL;
        return unless(!IsInBankruptcy(home, home.lord.ID) && !IsInBankruptcy(home, held->OwnerID),
                      Obstacle::ACTION_FAIL_BANKRUPTCYLANDDISPATCH);
    case Action::Settlement:
        if (held || target.type != KingdomLandType::Territory)
            return Obstacle::ACTION_FAIL_SETTLEMENT_OTHER;
        if (home.holding.IsShrine())
            return Obstacle::ACTION_FAIL_SETTLEMENT_SHRINE;
        if (std::ranges::count_if(home.realm.HoldingsOf(home.lord), &Holding::IsTown) >= TownLimit(home))
            return Obstacle::ACTION_FAIL_SETTLEMENT_COUNT;
        // Keep this check last. Since `ObstacleOnArrival` ignores this obstacle, it must not hide another.
        return unless(AddressOf(home.holding.Place.KingdomID) >= AddressOf(target.place.KingdomID),
                      Obstacle::ACTION_FAIL_SETTLEMENT_STRONG);
    case Action::BaseAttack:
        if (const Obstacle amongGuilds = held ? AmongGuilds(home, *held) : Obstacle::ACTION_SUCCESS)
            return amongGuilds;
        [[fallthrough]];
    case Action::BaseScouting:
        return unless(target.IsArmyBase() && GuildOf(home) && !isOurs && !IsInBankruptcy(home, home.lord.ID),
                      Obstacle::ACTION_FAIL_ABNORMAL);
    case Action::BaseConvoy:
    case Action::BaseMoving: return unless(target.IsArmyBase() && isOurs, Obstacle::ACTION_FAIL_ABNORMAL);
    // For an interception, `held` is the holding from which the intercepted attack set out.
    case Action::Intercept: return held ? AmongGuilds(home, *held) : Obstacle::ACTION_SUCCESS;
    default: return unless(type == Action::TotalExploration, Obstacle::ACTION_FAIL_ABNORMAL);
    }
}

DateTime NextSettlement(const Seat& seat)
{
    return seat.lord.Settlement.AddSeconds(seat.book.manage.GetDouble("SettlementActionInterval"));
}

DateTime NextShrineAction(const Seat& seat)
{
    const double rate = 1 - std::min(GuildBonus(seat, GuildBuffEffectType::ReducingShrineActionInterval), 0.99);
    return seat.lord.ShrineAction.AddSeconds(seat.book.manage.GetDouble("ShrineActionInterval") * rate);
}

bool IsMarchedOn(const Moment& moment, Place place, int64_t holderID)
{
    return std::ranges::any_of(moment.realm.Marches,
                               [&](const auto& entry)
                               {
                                   const March& march = entry.second;
                                   return march.To == place && march.LordID != holderID && !march.IsReturning;
                               });
}

std::set<int64_t> DefendersOf(const Moment& moment, const Land& land)
{
    if (!land.holding)
        return {};
    std::set<int64_t> lordIDs = {land.holding->OwnerID};
    for (const PostKind kind : {PostKind::Base, PostKind::Guest})
        for (const Hero* hero : HeroesAt(moment, kind, land.holding->ID))
            lordIDs.insert(moment.realm.HomeOf(hero->ID)->OwnerID);
    return lordIDs;
}

void AlertDefenders(const Moment& moment, const Land& land)
{
    for (const int64_t lordID : DefendersOf(moment, land))
        Alert(moment, lordID);
}

void AlertBothEnds(const Moment& moment, const March& march)
{
    Alert(moment, march.LordID);
    if (!march.IsReturning)
        AlertDefenders(moment, LandAt(moment, march.To));
}

void TurnBack(const Moment& moment, March& march)
{
    Part(moment, march);
    // The way home takes as long as the way so far. So the time travelled and the time left change places.
    if (!std::exchange(march.IsReturning, true))
        march.Leg = Task::From(moment.now.AddSeconds(-double(march.Leg.SecondsLeft(moment.now))), march.Leg.Seconds);
}

void TellOfRetreat(const Moment& moment, const March& march)
{
    const int64_t city = march.To.KingdomID;
    const auto news = [&](Says words) {
        return Say(words, {Quoted(Get(moment.realm.Lords, march.LordID).Name), KingdomName(moment.book, city)});
    };
    if (march.Type == Action::Settlement)
        Announce(moment, {ChattingChannel::K, city}, ChattingMessageClass::Settle_Back, news(Says::NewsOfPioneersBack));
    else if (march.Type == Action::Attack && LandAt(moment, march.To).type == KingdomLandType::Shrine)
        Announce(moment, {}, ChattingMessageClass::Shrine_Attack_Back, news(Says::NewsOfShrineRetreat));
}

void ComeHome(const Moment& moment, March& march)
{
    Holding* start = LandAt(moment, march.From).holding;
    if (start && start->IsArmyBase() && MayEnter(moment, march.LordID, *start))
        Quarter(moment.At(*start), march);
    for (Hero* hero : HeroesOf(moment, march))
        hero->Post = {};
    Unload(moment.At(Get(moment.realm.Holdings, march.HomeID)), march);
    moment.realm.Marches.erase(int64_t(march.ID));
}

void Quarter(const Seat& base, March& march, Mail* report)
{
    for (Hero* hero : HeroesOf(base, march))
        hero->Post = {PostKind::Base, base.holding.ID, base.now};
    Unload(base, march, report);
}

std::vector<Hero*> GuestsNamed(const Seat& seat, const std::vector<Json>& hiredIDs)
{
    std::vector<Hero*> guests;
    for (const Json& id : hiredIDs)
    {
        Holding* home = seat.realm.HomeOf(id.AsLong());
        Hero* hero = home ? Find(home->Heroes, id.AsLong()) : nullptr;
        if (!hero || hero->Post.Kind != PostKind::Guest || std::ranges::count(guests, hero))
            return {};
        if (home->OwnerID != seat.lord.ID && !seat.OwnHolding(hero->Post.Target))
            return {};
        if (!guests.empty() && (guests[0]->Post.Target != hero->Post.Target || !home->Heroes.contains(guests[0]->ID)))
            return {};
        guests.push_back(hero);
    }
    return guests;
}

void DropMarches(const Moment& moment, int64_t lordID)
{
    for (auto& [id, march] : moment.realm.Marches)
        if (march.LordID == lordID)
            Part(moment, march);
    std::erase_if(moment.realm.Marches, [&](const auto& entry) { return entry.second.LordID == lordID; });
}

March& SendHome(const Moment& moment, const std::vector<Hero*>& guests)
{
    const Seat home = moment.At(*moment.realm.HomeOf(guests.front()->ID));
    const Holding& host = Get(moment.realm.Holdings, guests.front()->Post.Target);
    const int64_t id = moment.NewID();
    for (Hero* guest : guests)
        guest->Post = {PostKind::March, id, moment.now};
    for (const int64_t lordID : {home.lord.ID, host.OwnerID})
        Alert(moment, lordID);
    return moment.realm.Marches[id] = {.ID = id,
                                       .Type = Action::DispatchBack,
                                       .LordID = home.lord.ID,
                                       .HomeID = home.holding.ID,
                                       .LeaderID = guests.front()->ID,
                                       .From = home.holding.Place,
                                       .To = host.Place,
                                       .IsReturning = true,
                                       .Leg = Task::From(moment.now, JourneyOf(home, guests, host.Place).seconds)};
}
} // namespace LocalServer
