#include "Project/Data/Hero/HeroSectionData.h"

#include "Project/Data/Common/TableRow.h"
#include "Project/Data/DM.h"
#include "Project/Data/Hero/HeroUnitData.h"

HeroSectionData::HeroSectionData(const TableRow& row) : HeroStatWeights(row)
{
    m_HeroArmSection = row.Enum<GLEnum::ArmSectionType>("ArmSection");
    m_HeroStatCoefType = row.Enum<GLEnum::HeroStatCoefType>("StatCoefType");
}

float HeroSectionData::GetStatValue(const HeroUnitData& unitData) const
{
    return WeightedSum(unitData.Stats());
}

float HeroSectionData::StatValue(GLEnum::ArmSectionType section, GLEnum::HeroStatCoefType kind, const HeroStats& stats)
{
    const Ptr<HeroSectionData> weights = DM::Inst().GetHeroSectionData(section, kind);
    return weights ? weights->WeightedSum(stats) : 0;
}
