#include "Project/Data/Hero/HeroSkillData.h"

#include "Project/Data/Common/TableReading.h"

HeroSkillData::HeroSkillData(const TableRow& row)
{
    READ_FIELDS(row, m_SkillCategory, m_SkillType, m_SkillTransType, m_NameFmID, m_DescriptionFmID, m_ProfileSpriteName,
                m_Probability);
    m_ID = row.Int("SkillID");
    m_DeployBuildingType = row.Enum<GLEnum::BuildingType>("DeployBuilding");
    m_BuffEffectDict = ReadBuffEffects(row, "EffectList", "HeroSkillData::AddEffectData");
    m_EffecteeList = ReadDistinct(row, "EffectArmUnitList", "HeroSkillData::AddEffecteeData");
}

bool HeroSkillData::IsOnlyIncludeBuffEffectType(std::span<const GLEnum::BuffEffectType> types) const
{
    const auto isMine = [this](GLEnum::BuffEffectType type) { return m_BuffEffectDict.Contains(type); };
    return !m_BuffEffectDict.IsEmpty() && size_t(std::ranges::count_if(types, isMine)) == m_BuffEffectDict.Count();
}

bool HeroSkillData::HasEffecteeData(int armUnitType) const
{
    return std::ranges::count(m_EffecteeList, armUnitType) > 0;
}
