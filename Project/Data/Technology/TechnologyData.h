#pragma once
// A technology of the laboratory. Costs and time are those of level 1, and grow by their rates with each level.

#include "Project/Data/Common/Record.h"

struct TechnologyData
{
    explicit TechnologyData(const TableRow& row);

    std::string Name() const { return FormatText(m_NameFmID); }
    std::string Description() const { return FormatText(m_DescriptionFmID); }
    std::string BuffInfo() const { return FormatText(m_BuffInfoFmID); }
    // The value per level; 0 without such an effect.
    double GetEffectData(GLEnum::BuffEffectType type) const { return m_EffectDict.Get(type); }
    // By how they stand in the current holding, then by type.
    int CompareTo(const TechnologyData& other) const;

    int m_TechnologyType = 0;
    GLEnum::TechCategory m_TechCategory{};
    int64_t m_NameFmID = 0;
    int64_t m_DescriptionFmID = 0;
    std::string m_ProfileSpriteName;
    int64_t m_BuffInfoFmID = 0;
    int m_MaxLevel = 0;
    int64_t m_ReqGold = 0;
    int64_t m_ReqFood = 0;
    int64_t m_ReqWood = 0;
    int64_t m_ReqIron = 0;
    int64_t m_ReqWater = 0;
    int64_t m_ReqFire = 0;
    int64_t m_ReqLight = 0;
    int64_t m_ReqWind = 0;
    int64_t m_ReqEarth = 0;
    int m_ReqTime = 0; // seconds
    float m_ResIncRate = 0;
    float m_TimeIncRate = 0;
    int m_TechProsperity = 0;
    TechLevels m_ReqTechDict;
    TechLevels m_ViewTechDict;
    TechLevels m_HideTechDict;
    BuffEffects m_EffectDict;
    OrderedMap<int, int64_t> m_EffectDescDict; // format IDs by level
    std::vector<int> m_EffecteeList;           // unit types
};
