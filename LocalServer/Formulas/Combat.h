// What heroes and units are worth, with the effects of the holding that they belong to.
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
    // Not rounded: a march rounds its sum.
    double food = 0;
};

Stats StatsOf(const Seat& seat, const Hero& hero);
float Weigh(const Weights& weights, const Stats& stats);
// His stats, weighed as a section weighs them for this purpose.
float StatValue(const Seat& seat, const Hero& hero, ArmSectionType section, HeroStatCoefType purpose);

// The hit points are the most that he can have.
CombatValues ValuesOf(const Seat& seat, const Hero& hero);
// Of one unit, with the running boosts. A formation counts only under a commander.
CombatValues ValuesOf(const Seat& seat, int unitType, const Hero* commander = nullptr,
                      HeroFormation formation = HeroFormation::None);

// From this level to the next.
int64_t ExperienceNeeded(const HeroRow& row, int level);
} // namespace LocalServer
