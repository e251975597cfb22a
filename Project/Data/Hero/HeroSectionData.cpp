#include "Project/Data/Hero/HeroSectionData.h"

#include "Project/Data/Common/TableRow.h"

HeroSectionData::HeroSectionData(const TableRow& row) : HeroStatWeights(row)
{
    m_HeroArmSection = row.Enum<GLEnum::ArmSectionType>("ArmSection");
    m_HeroStatCoefType = row.Enum<GLEnum::HeroStatCoefType>("StatCoefType");
}
