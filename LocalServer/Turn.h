// A `Moment` is the state of the game at a certain time. A `Seat` adds a lord and a holding, and a `Turn` adds a
// request. Most rules and formulas take one of these three as their first argument.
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
    // A random index into `weights`. The odds of each index are in proportion to its weight.
    size_t Pick(const std::vector<double>& weights, int64_t id, std::string_view purpose) const;

    // `At(holding)`: this holding and its owner. `At(lord)`: this lord and the lord's current holding.
    Seat At(Holding& holding) const;
    Seat At(Lord& lord) const;

    World& world;
    Realm& realm;
    const Book& book;
    const Conditions& conditions;
    DateTime now;
};

// A lord and a holding. The holding is the lord's own, or an army base of the lord's guild.
struct Seat : Moment
{
    bool IsPrimary() const { return holding.ID == lord.PrimaryID; }
    // Whether `holding` is another guild member's army base. The soldiers and resources there don't belong to `lord`.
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

struct Turn : Seat
{
    const Json& request;
    Json reply = Json::Object();
};
} // namespace LocalServer
