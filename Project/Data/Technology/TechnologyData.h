#pragma once
// A technology of the laboratory. Costs and time are those of level 1, and grow by their rates with each level.

#include "Project/Data/Common/Record.h"

struct TechnologyData
{
    explicit TechnologyData(const TableRow& row);

    std::string Name() const { return FormatText(m_NameFmID); }
    std::string Description() const { return FormatText(m_DescriptionFmID); }
    std::string BuffInfo() const { return FormatText(m_BuffInfoFmID); }
    // The value that each level adds. 0 if the technology has no effect of this type.
    double GetEffectData(GLEnum::BuffEffectType type) const { return m_EffectDict.Get(type); }
    bool HasEffecteeData(int armUnitType) const;
    std::string GetEffectDescData(int buffLevel) const { return FormatText(m_EffectDescDict.Get(buffLevel)); }

    // These two return the factors by which the costs and the time grow from level 1 to `targetLevel`. They must be
    // floats, as on the server.
    float GetResIncRate(int targetLevel) const;
    float GetTimeIncRate(int targetLevel) const;
    int64_t GetReqGold(int targetLevel) const { return CostAt(targetLevel, m_ReqGold); }
    int64_t GetReqFood(int targetLevel) const { return CostAt(targetLevel, m_ReqFood); }
    int64_t GetReqWood(int targetLevel) const { return CostAt(targetLevel, m_ReqWood); }
    int64_t GetReqIron(int targetLevel) const { return CostAt(targetLevel, m_ReqIron); }
    int64_t GetReqWater(int targetLevel) const { return CostAt(targetLevel, m_ReqWater); }
    int64_t GetReqFire(int targetLevel) const { return CostAt(targetLevel, m_ReqFire); }
    int64_t GetReqLight(int targetLevel) const { return CostAt(targetLevel, m_ReqLight); }
    int64_t GetReqWind(int targetLevel) const { return CostAt(targetLevel, m_ReqWind); }
    int64_t GetReqEarth(int targetLevel) const { return CostAt(targetLevel, m_ReqEarth); }
    int64_t GetReqTime(int targetLevel) const;

    // Sorts by the state of the research in the current holding, then by type.
    int CompareTo(const TechnologyData& other) const;
    bool Equals(const TechnologyData& other) const { return m_TechnologyType == other.m_TechnologyType; }
    int GetHashCode() const { return m_TechnologyType; }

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
    OrderedMap<int, int64_t> m_EffectDescDict; // text IDs by level
    std::vector<int> m_EffecteeList;           // the unit types that the effects apply to

private:
    int64_t CostAt(int targetLevel, int64_t first) const;
};
