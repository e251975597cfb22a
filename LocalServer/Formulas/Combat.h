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

// The hero who commands units, and what the hero's corps adds to them.
struct Command
{
    const Hero* commander = nullptr;
    HeroFormation formation = HeroFormation::None;
    // What the corps adds to the attack of each section, and to the load of transport units: 0.1 is a tenth more.
    std::map<ArmSectionType, float> bonuses;
};

Stats StatsOf(const Seat& seat, const Hero& hero);
float Weigh(const Weights& weights, const Stats& stats);
float Weigh(const Book& book, const Stats& stats, ArmSectionType section, HeroStatCoefType purpose);
// The weighted sum of the hero's stats. The weights depend on the section of units and on the purpose.
float StatValue(const Seat& seat, const Hero& hero, ArmSectionType section, HeroStatCoefType purpose);

// The hero's combat values. The hit points are those that the hero has without wounds.
CombatValues ValuesOf(const Seat& seat, const Hero& hero);
// The values of a single unit, with the running boosts.
CombatValues ValuesOf(const Seat& seat, int unitType, const Command& command = {});
// The command of this hero, with the bonuses of the hero's corps. They are higher if the members fit together: if they
// come from the same region, have positions that suit them, and respect the commander.
Command CommandOf(const Seat& seat, const Hero& commander);

// The experience that leads from this level to the next.
int64_t ExperienceNeeded(const HeroRow& row, int level);
} // namespace LocalServer
