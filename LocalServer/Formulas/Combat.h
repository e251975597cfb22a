// The combat values of heroes and units, with the effects of the holding that they belong to.
#pragma once

#include "LocalServer/Turn.h"

namespace LocalServer
{
struct CombatValues
{
    int64_t hitPoints = 0;
    int64_t attack = 0;
    int64_t lightArmor = 0;
    int64_t heavyArmor = 0;
    int64_t magicArmor = 0;
    int64_t moving = 0;
    int64_t convoy = 0;
    // Not rounded, since a march rounds the sum of all its heroes and units.
    double food = 0;
};

// The hero who commands units, and the bonuses that the units get from the hero's corps.
struct Command
{
    const Hero* commander = nullptr;
    HeroFormation formation = HeroFormation::None;
    // How much the corps raises the attack of each kind of unit: 0.1 is a tenth more. For transport units, it raises
    // the load instead.
    std::map<ArmSectionType, float> bonuses;
};

Stats StatsOf(const Seat& seat, const Hero& hero);
float Weigh(const Weights& weights, const Stats& stats);
float Weigh(const Book& book, const Stats& stats, ArmSectionType section, HeroStatCoefType purpose);
// The weighted sum of the hero's stats. Each class of units (`section`) and each `purpose` has its own weights.
float StatValue(const Seat& seat, const Hero& hero, ArmSectionType section, HeroStatCoefType purpose);

// The hero's combat values. The hit points are those that the hero has without wounds.
CombatValues ValuesOf(const Seat& seat, const Hero& hero);
// The values of a single unit, with the running boosts.
CombatValues ValuesOf(const Seat& seat, int unitType, const Command& command = {});
// Returns the hero's `Command`, with the bonuses of the hero's corps.
Command CommandOf(const Seat& seat, const Hero& commander);

// The experience that leads from this level to the next.
int64_t ExperienceNeeded(const HeroRow& row, int level);
} // namespace LocalServer
