#pragma once
// A skill or property of heroes.

#include "Project/Data/Common/Record.h"

#include <span>

struct HeroSkillData
{
    explicit HeroSkillData(const TableRow& row);

    std::string Name() const { return FormatText(m_NameFmID); }
    std::string Description() const { return FormatText(m_DescriptionFmID); }
    // It has effects, and all of them are of these kinds.
    bool IsOnlyIncludeBuffEffectType(std::span<const GLEnum::BuffEffectType> types) const;
    bool HasEffecteeData(int armUnitType) const;

    int m_ID = 0;
    GLEnum::HeroSkillCategory m_SkillCategory{};
    GLEnum::HeroSkillType m_SkillType{};
    int m_SkillTransType = 0; // for the placeholder of an empty slot, the slot
    GLEnum::BuildingType m_DeployBuildingType{};
    int64_t m_NameFmID = 0;
    int64_t m_DescriptionFmID = 0;
    std::string m_ProfileSpriteName;
    double m_Probability = 0;
    BuffEffects m_BuffEffectDict;
    std::vector<int> m_EffecteeList; // unit types
};
