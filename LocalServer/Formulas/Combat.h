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

// Who leads units, and what his corps adds to them.
struct Command
{
    const Hero* commander = nullptr;
    HeroFormation formation = HeroFormation::None;
    // To the attack of each section that its heroes lead, and to the load of the carriers: 0.1 is a tenth more.
    std::map<ArmSectionType, float> bonuses;
};

Stats StatsOf(const Seat& seat, const Hero& hero);
float Weigh(const Weights& weights, const Stats& stats);
float Weigh(const Book& book, const Stats& stats, ArmSectionType section, HeroStatCoefType purpose);
// His stats, weighed as a section weighs them for this purpose.
float StatValue(const Seat& seat, const Hero& hero, ArmSectionType section, HeroStatCoefType purpose);

// The hit points are the most that he can have.
CombatValues ValuesOf(const Seat& seat, const Hero& hero);
// Of one unit, with the running boosts.
CombatValues ValuesOf(const Seat& seat, int unitType, const Command& command = {});
// The more his corps is in harmony, the more it adds: by its heroes' regions, their places, and their respect for him.
Command CommandOf(const Seat& seat, const Hero& commander);

// From this level to the next.
int64_t ExperienceNeeded(const HeroRow& row, int level);
} // namespace LocalServer
