// What formulas, writers and the rules of the game are written against. Each is the one before it and a little more, so
// a rule hands its turn to all of them.
#pragma once

#include "LocalServer/Book.h"
#include "LocalServer/State/Realm.h"

namespace LocalServer
{
struct Conditions;
struct Seat;
struct World;

// A realm at a time, in whole seconds. While something is settled, `now` is when it was due.
struct Moment
{
    int64_t NewID() const;
    // From 0 to below 1, and always the same for an ID and a purpose, so that asking again changes no outcome.
    double Roll(int64_t id, std::string_view purpose) const;
    bool Chance(double probability, int64_t id, std::string_view purpose) const
    {
        return Roll(id, purpose) < probability;
    }
    // From 0 to count - 1.
    size_t Pick(size_t count, int64_t id, std::string_view purpose) const
    {
        return size_t(Roll(id, purpose) * double(count));
    }

    // With its owner; with his current holding.
    Seat At(Holding& holding) const;
    Seat At(Lord& lord) const;

    World& world;
    Realm& realm;
    const Book& book;
    const Conditions& conditions;
    DateTime now;
};

// A lord at one of his holdings, or at an army base of his guild.
struct Seat : Moment
{
    bool IsPrimary() const { return holding.ID == lord.PrimaryID; }
    // In a guild mate's army base he is a guest: its soldiers and stores are not his.
    bool IsGuest() const { return holding.OwnerID != lord.ID; }
    const Hero* Governor() const;
    // For IDs from a request: none unless it is this lord's. The hero may have his home in any of his holdings.
    Holding* OwnHolding(int64_t holdingID) const;
    Hero* OwnHero(int64_t hiredID) const;
    // The same, if he is at home in this holding or stands in this army base.
    Hero* OwnHeroHere(int64_t hiredID) const;

    Lord& lord;
    Holding& holding;
};

// A lord's request, at his current holding. Rules.h shows a whole rule.
struct Turn : Seat
{
    const Json& request;
    Json reply = Json::Object();
};
} // namespace LocalServer
