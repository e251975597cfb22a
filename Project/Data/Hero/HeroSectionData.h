#pragma once
// The weights with which the stats of one army section's heroes feed one of their values.

#include "Project/Data/Common/Record.h"
#include "Project/Data/Hero/HeroStatWeights.h"

struct HeroUnitData;

struct HeroSectionData : HeroStatWeights
{
    explicit HeroSectionData(const TableRow& row);

    float GetStatValue(const HeroUnitData& unitData) const;
    // By the table's weights for this section and kind of value; 0 when it has none.
    static float StatValue(GLEnum::ArmSectionType section, GLEnum::HeroStatCoefType kind, const HeroStats& stats);

    GLEnum::ArmSectionType m_HeroArmSection{};
    GLEnum::HeroStatCoefType m_HeroStatCoefType{};
};
