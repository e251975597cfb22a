#pragma once
// Values such as a hero's hit points depend on the hero's stats. This record says how much each stat adds to one such
// value, for one army section.

#include "Project/Data/Common/Record.h"
#include "Project/Data/Hero/HeroStatWeights.h"

struct HeroUnitData;

struct HeroSectionData : HeroStatWeights
{
    explicit HeroSectionData(const TableRow& row);

    float GetStatValue(const HeroUnitData& unitData) const;
    // The weighted sum of the stats. 0 if the table has no weights for this section and this kind of value.
    static float StatValue(GLEnum::ArmSectionType section, GLEnum::HeroStatCoefType kind, const HeroStats& stats);

    GLEnum::ArmSectionType m_HeroArmSection{};
    GLEnum::HeroStatCoefType m_HeroStatCoefType{};
};
