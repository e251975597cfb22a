#pragma once
// All that raises the values of one hero.

#include "Project/Data/Hero/BuffSums.h"

struct HeroBuffs
{
    // The holding's buffs act on the basic value, the hero's own on the outcome. Not yet rounded down.
    double Raise(int basicValue, GLEnum::BuffEffectType plus, GLEnum::BuffEffectType increasing) const;

    BuffSums own;     // passive skills and equipment
    BuffSums holding; // buildings, technologies and the lord's skills
    double guildSpeed = 1;
    double itemSpeed = 1;
};
