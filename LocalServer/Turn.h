// `Moment`, `Seat` and `Turn`: formulas, rules and the functions that write replies take one of them as their first
// argument. A `Seat` is a `Moment` with a lord and a holding. A `Turn` is a `Seat` with a request, so a rule can pass
// its turn to any of these functions.
#pragma once

#include "LocalServer/Book.h"
#include "LocalServer/State/Realm.h"

namespace LocalServer
{
struct Conditions;
struct Seat;
struct World;

// A realm at a certain time, in whole seconds. While a due event is applied, `now` is the time at which it was due.
struct Moment
{
    int64_t NewID() const;
    // A random number from 0 to below 1. It is always the same for an ID and a purpose, so repeating a request doesn't
    // change the outcome.
    double Roll(int64_t id, std::string_view purpose) const;
    bool Chance(double probability, int64_t id, std::string_view purpose) const
    {
        return Roll(id, purpose) < probability;
    }
    // A random number from 0 to count - 1.
    size_t Pick(size_t count, int64_t id, std::string_view purpose) const
    {
        return size_t(Roll(id, purpose) * double(count));
    }

    // `At(holding)`: this holding and its owner. `At(lord)`: this lord and the lord's current holding.
    Seat At(Holding& holding) const;
    Seat At(Lord& lord) const;

    World& world;
    Realm& realm;
    const Book& book;
    const Conditions& conditions;
    DateTime now;
};

// A lord at one of the lord's own holdings, or at an army base of the lord's guild.
struct Seat : Moment
{
    bool IsPrimary() const { return holding.ID == lord.PrimaryID; }
    // In the army base of another member of the guild the lord is a guest, and doesn't own its soldiers and stores.
    bool IsGuest() const { return holding.OwnerID != lord.ID; }
    const Hero* Governor() const;
    // `OwnHolding` and `OwnHero` return the holding or hero with this ID, or null if it doesn't belong to this lord.
    Holding* OwnHolding(int64_t holdingID) const;
    Hero* OwnHero(int64_t hiredID) const;
    // Like `OwnHero`, but null unless the hero is now in this holding or army base.
    Hero* OwnHeroHere(int64_t hiredID) const;

    Lord& lord;
    Holding& holding;
};

// A lord's request, made at the current holding. Rules.h shows a whole rule.
struct Turn : Seat
{
    const Json& request;
    Json reply = Json::Object();
};
} // namespace LocalServer
