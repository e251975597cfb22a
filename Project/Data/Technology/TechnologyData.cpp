#include "Project/Data/Technology/TechnologyData.h"

#include "Engine/Core/Numbers.h"
#include "Project/Data/Common/IHolding.h"
#include "Project/Data/Common/TableReading.h"

#include <cmath>

TechnologyData::TechnologyData(const TableRow& row)
{
    READ_FIELDS(row, m_TechCategory, m_NameFmID, m_DescriptionFmID, m_ProfileSpriteName, m_BuffInfoFmID, m_MaxLevel,
                m_ReqGold, m_ReqFood, m_ReqWood, m_ReqIron, m_ReqWater, m_ReqFire, m_ReqLight, m_ReqWind, m_ReqEarth,
                m_ReqTime, m_ResIncRate, m_TimeIncRate, m_TechProsperity);
    m_TechnologyType = row.Int("TechType");
    m_ReqTechDict = ReadTechLevels(row, "ReqTechList", "Tech", "TechnologyData::AddReqTechData");
    m_ViewTechDict = ReadTechLevels(row, "ViewTechList", "Tech", "TechnologyData::AddViewTechData");
    m_HideTechDict = ReadTechLevels(row, "HideTechList", "Tech", "TechnologyData::AddHideTechData");
    m_EffectDict = ReadBuffEffects(row, "EffectList", "TechnologyData::AddEffectData");
    for (const TableRow& entry : row.List("EffectDescList"))
        m_EffectDescDict.Add(entry.Int("Level"), entry.Long("DescriptionFmID"), "TechnologyData::AddEffectDescData");
    m_EffecteeList = ReadDistinct(row, "EffecteeArmUnitList", "TechnologyData::AddEffecteeData");
}

bool TechnologyData::HasEffecteeData(int armUnitType) const
{
    return std::ranges::find(m_EffecteeList, armUnitType) != m_EffecteeList.end();
}

float TechnologyData::GetResIncRate(int targetLevel) const
{
    return std::pow(1 + m_ResIncRate, float(targetLevel) - 1);
}

float TechnologyData::GetTimeIncRate(int targetLevel) const
{
    return std::pow(1 + m_TimeIncRate, float(targetLevel) - 1);
}

int64_t TechnologyData::CostAt(int targetLevel, int64_t first) const
{
    return ToLong(std::ceil(GetResIncRate(targetLevel) * float(first)));
}

int64_t TechnologyData::GetReqTime(int targetLevel) const
{
    return ToLong(std::ceil(GetTimeIncRate(targetLevel) * float(m_ReqTime)));
}

int TechnologyData::CompareTo(const TechnologyData& other) const
{
    const int order = CompareStanding(*this, other);
    return order != 0 ? order : Compare(m_TechnologyType, other.m_TechnologyType);
}
