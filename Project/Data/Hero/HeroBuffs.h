#pragma once
// The buffs that raise one hero's values: the hero's own buffs, and those that all heroes of the holding share.

#include "Project/Data/Hero/BuffSums.h"

struct HeroBuffs
{
    // Applies the holding's buffs to the basic value, then the hero's own buffs to the result. The result is not
    // rounded.
    double Raise(int basicValue, GLEnum::BuffEffectType plus, GLEnum::BuffEffectType increasing) const;

    BuffSums own;     // passive skills and equipment
    BuffSums holding; // buildings, technologies and the lord's skills
    double guildSpeed = 1;
    double itemSpeed = 1;
};
