// One side of a battle: mustered from the records before it, and reckoned with afterwards.
#pragma once

#include "LocalServer/Realm/Fight.h"
#include "LocalServer/Realm/Map.h"

namespace LocalServer
{
class Army
{
public:
    static Army Marching(const Seat& home, const March& march);
    // A holding's idle heroes and units with its guests, or the monsters of a wild land.
    static Army Defending(const Moment& moment, const Land& land);
    // Units of no lord, as the table has them.
    static Army Wild(const Book& book, std::string nameValue, KingdomLandType home, const Units& units);

    const Side& GetSide() const { return m_Side; }
    // Those who fight, in the order of the side.
    const std::vector<Hero*>& Heroes() const { return m_Heroes; }

    struct Toll
    {
        int64_t fallen = 0;
        // Of these.
        int64_t wounded = 0;
    };
    // Takes over what a battle has left of the side. Many of the fallen lie only wounded at their homes, the more so
    // when they fought there, but none in a home that is lost with this battle. Gives the toll of each lord.
    std::map<int64_t, Toll> Suffer(const Moment& moment, const std::vector<int64_t>& left,
                                   const Holding* lostHome = nullptr) const;
    // The experience of the enemy's fallen, shared among the heroes. Gives the sum.
    int64_t Learn(const Moment& moment, const Side& enemy, const std::vector<int64_t>& enemyLeft) const;

private:
    struct Troop
    {
        Units* units;
        Holding* home;
    };

    // The first hero who still stands commands. All units count with the effects of this seat.
    Army(const Seat& seat, std::vector<Hero*> heroes, Units* garrison);
    Army() = default;

    Side m_Side;
    std::vector<Hero*> m_Heroes;
    std::vector<Troop> m_Troops;
    double m_WoundedShare = 0;
};
} // namespace LocalServer
