#include "LocalServer/Turn.h"

#include "LocalServer/Conditions.h"
#include "LocalServer/Formulas/Society.h"
#include "LocalServer/State/World.h"

namespace LocalServer
{
namespace
{
// Mixes two numbers, so that every bit of the result depends on every bit of both.
uint64_t Mix(uint64_t state, uint64_t more)
{
    state = (state ^ more) + 0x9E3779B97F4A7C15;
    for (int round = 0; round < 3; ++round)
        state = (state ^ state >> 31) * 0xD6E8FEB86659FD93;
    return state ^ state >> 31;
}
} // namespace

int64_t Moment::NewID() const
{
    return world.NewID();
}

double Moment::Roll(int64_t id, std::string_view purpose) const
{
    if (conditions.luck)
        return *conditions.luck;
    uint64_t state = Mix(Mix(0, uint64_t(world.Seed)), uint64_t(id));
    for (const char letter : purpose)
        state = Mix(state, uint8_t(letter));
    return double(state >> 11) * 0x1p-53;
}

size_t Moment::Pick(const std::vector<double>& weights, int64_t id, std::string_view purpose) const
{
    const double roll = Roll(id, purpose);
    double left = 0;
    for (const double weight : weights)
        left += weight * roll;
    size_t index = 0;
    while (index + 1 < weights.size() && (left -= weights[index]) >= 0)
        ++index;
    return index;
}

Seat Moment::At(Holding& holding) const
{
    return {*this, Get(realm.Lords, holding.OwnerID), holding};
}

Seat Moment::At(Lord& lord) const
{
    // The lord may have lost the current holding since the last request.
    Holding* current = Find(realm.Holdings, lord.CurrentID);
    return {*this, lord,
            current && MayEnter(*this, lord.ID, *current) ? *current : Get(realm.Holdings, lord.PrimaryID)};
}

const Hero* Seat::Governor() const
{
    return holding.IsArmyBase() ? realm.FindHero(holding.GovernorID) : Find(holding.Heroes, holding.GovernorID);
}

Holding* Seat::OwnHolding(int64_t holdingID) const
{
    Holding* found = Find(realm.Holdings, holdingID);
    return found && found->OwnerID == lord.ID ? found : nullptr;
}

Hero* Seat::OwnHero(int64_t hiredID) const
{
    Holding* home = realm.HomeOf(hiredID);
    return home && home->OwnerID == lord.ID ? &home->Heroes.at(hiredID) : nullptr;
}

Hero* Seat::OwnHeroHere(int64_t hiredID) const
{
    Hero* hero = OwnHero(hiredID);
    if (!hero || hero->Post.IsIn(holding.ID))
        return hero;
    return hero->Post.IsAtHome() && holding.Heroes.contains(hiredID) ? hero : nullptr;
}
} // namespace LocalServer
