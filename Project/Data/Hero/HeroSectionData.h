#pragma once
// The weights with which the stats of one army section's heroes feed one of their values.

#include "Project/Data/Common/Record.h"
#include "Project/Data/Hero/HeroStatWeights.h"

struct HeroSectionData : HeroStatWeights
{
    explicit HeroSectionData(const TableRow& row);

    GLEnum::ArmSectionType m_HeroArmSection{};
    GLEnum::HeroStatCoefType m_HeroStatCoefType{};
};
