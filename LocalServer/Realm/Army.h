// One side of a battle. It is built from the heroes and units before the battle, and afterwards writes the losses and
// the experience back to them.
#pragma once

#include "LocalServer/Realm/Fight.h"
#include "LocalServer/Realm/Map.h"

namespace LocalServer
{
class Army
{
public:
    static Army Marching(const Seat& home, const March& march);
    // The defenders of a land: a holding's idle heroes, its units and its guests, or the guards of a wild land.
    static Army Defending(const Moment& moment, const Land& land);
    // Units that belong to no lord, with the plain values of the unit table.
    static Army Wild(const Book& book, std::string nameValue, KingdomLandType home, const Units& units);

    const Side& GetSide() const { return m_Side; }
    // The heroes who fight. They are the first entries of the side's `Fighters`, in the same order.
    const std::vector<Hero*>& Heroes() const { return m_Heroes; }

    struct Toll
    {
        // Includes the wounded.
        int64_t fallen = 0;
        int64_t wounded = 0;
    };
    // Applies the losses of a battle to the heroes and units, and returns how many units each lord has lost. `left`
    // contains the remaining hit points of each hero, then the remaining number of each type of unit. `lostHome` is the
    // holding that the enemy has conquered, or null. Fallen units of that holding can't be healed.
    std::map<int64_t, Toll> Suffer(const Moment& moment, const std::vector<int64_t>& left,
                                   const Holding* lostHome = nullptr) const;
    // Shares the experience for the enemy's fallen units among the heroes. Returns how much they have gained together.
    int64_t Learn(const Moment& moment, const Side& enemy, const std::vector<int64_t>& enemyLeft) const;

private:
    struct Troop
    {
        Units* units;
        Holding* home;
    };

    // The first hero who has hit points left is the commander. `garrison` holds those units of the holding that no hero
    // leads; for a march it is null. All units get the bonuses of the lord and the holding in `seat`.
    Army(const Seat& seat, std::vector<Hero*> heroes, Units* garrison);
    Army() = default;

    Side m_Side;
    std::vector<Hero*> m_Heroes;
    std::vector<Troop> m_Troops;
    double m_WoundedShare = 0;
};
} // namespace LocalServer
