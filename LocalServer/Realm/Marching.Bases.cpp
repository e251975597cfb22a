// Which heroes are in an army base, and who commands it. They still belong to their home holdings and their corps; the
// base is only their post.

#include "LocalServer/Realm/Marching.h"
#include "LocalServer/Acts/Tidings.h"
#include "LocalServer/Acts/Wealth.h"
#include "LocalServer/Formulas/Economy.h"
#include "LocalServer/Formulas/Society.h"
#include "LocalServer/Formulas/Travel.h"

namespace LocalServer
{
namespace
{
// Sends the heroes of one lord, or of all lords, home from the base. Heroes of the same home march together.
void Withdraw(const Moment& moment, const Holding& base, KingdomActionType as, int64_t lordID = NONE)
{
    std::map<int64_t, std::vector<Hero*>> byHome;
    for (Hero* hero : HeroesAt(moment, PostKind::Base, base.ID))
        if (const Holding& home = *moment.realm.HomeOf(hero->ID); lordID == NONE || home.OwnerID == lordID)
            byHome[home.ID].push_back(hero);
    for (auto& [homeID, heroes] : byHome)
    {
        std::ranges::stable_partition(heroes, [&](const Hero* hero) { return MayCommand(moment, *hero); });
        SendHome(moment, heroes).Type = as;
    }
}

// Sends all heroes home and gives the base up. Its food goes to the primary town of its lord.
void Abandon(const Moment& moment, Holding& base)
{
    Withdraw(moment, base, KingdomActionType::BaseReturn);
    const Seat there = moment.At(base);
    Grant(AtHome(moment, there.lord), Resource::Food, AmountOf(there, Resource::Food));
    GiveUp(moment, base);
}
} // namespace

bool MayCommand(const Moment& moment, const Hero& hero)
{
    const Corps* corps = moment.realm.CorpsOf(hero.ID);
    return !corps || corps->MasterID == hero.ID;
}

void PutInCommand(const Moment& moment, Holding& base, int64_t hiredID)
{
    base.OwnerID = moment.realm.HomeOf(hiredID)->OwnerID;
    base.GovernorID = hiredID;
    base.GovernorSince = moment.now;
}

void Occupy(const Seat& home, March& march, const Land& target)
{
    if (target.holding)
    {
        Withdraw(home, *target.holding, KingdomActionType::LostBase);
        GiveUp(home, *target.holding);
    }
    Holding& base = FoundHolding(home, home.lord, target.type, target.place, LandName(home.book, target));
    PutInCommand(home, base, march.LeaderID);
    Quarter(home.At(base), march);
}

void LeaveBase(const Moment& moment, Holding& base, int64_t lordID)
{
    Withdraw(moment, base, KingdomActionType::BaseReturn, lordID);
    if (base.OwnerID != lordID)
        return;
    const std::vector<Hero*> mates = HeroesAt(moment, PostKind::Base, base.ID);
    const auto next = std::ranges::find_if(mates, [&](const Hero* hero) { return MayCommand(moment, *hero); });
    if (next == mates.end())
        return Abandon(moment, base);
    // The units that no hero leads belonged to the former lord, so the new lord doesn't get them.
    base.Units.clear();
    base.Wounded.clear();
    PutInCommand(moment, base, (*next)->ID);
    // This also alerts the new lord, whose client doesn't know about the change yet.
    AlertDefenders(moment, LandOf(base));
}

void LeaveAllBases(const Moment& moment, int64_t lordID)
{
    for (const auto& [place, row] : BaseRows(moment.book))
        if (Holding* base = LandAt(moment, place).holding)
            LeaveBase(moment, *base, lordID);
    // The lord's client may be showing an army base, so alert it.
    Alert(moment, lordID);
}

void LeaveAllBases(const Moment& moment, const Guild& guild)
{
    for (const auto& [place, row] : BaseRows(moment.book))
        if (Holding* base = LandAt(moment, place).holding; base && guild.Members.contains(base->OwnerID))
            Abandon(moment, *base);
    for (const auto& [lordID, member] : guild.Members)
        Alert(moment, lordID);
}
} // namespace LocalServer
