#pragma once
// The definition of a skill or a property of heroes. Skills are in the slots 0 to 3, and properties in the others.

#include "Project/Data/Common/Record.h"

#include <span>

struct HeroSkillData
{
    explicit HeroSkillData(const TableRow& row);

    std::string Name() const { return FormatText(m_NameFmID); }
    std::string Description() const { return FormatText(m_DescriptionFmID); }
    // Whether the skill has effects, and all of them are of these types.
    bool IsOnlyIncludeBuffEffectType(std::span<const GLEnum::BuffEffectType> types) const;
    bool HasEffecteeData(int armUnitType) const;

    int m_ID = 0;
    GLEnum::HeroSkillCategory m_SkillCategory{};
    GLEnum::HeroSkillType m_SkillType{};
    // A hero can't have two skills with the same value here. In the placeholder skill of an empty slot, this is the
    // slot's ID.
    int m_SkillTransType = 0;
    GLEnum::BuildingType m_DeployBuildingType{};
    int64_t m_NameFmID = 0;
    int64_t m_DescriptionFmID = 0;
    std::string m_ProfileSpriteName;
    double m_Probability = 0;
    BuffEffects m_BuffEffectDict;
    std::vector<int> m_EffecteeList; // the unit types that the effects apply to
};
