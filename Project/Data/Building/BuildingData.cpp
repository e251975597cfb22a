#include "Project/Data/Building/BuildingData.h"

#include "Project/Data/Common/IHolding.h"
#include "Project/Data/Common/TableReading.h"
#include "Project/Global/Managers/LocalString/LocalStringManager.h"

BuildingData::LevelData::LevelData(const TableRow& row)
{
    READ_FIELDS(row, m_Level, m_ReqGold, m_ReqFood, m_ReqWood, m_ReqIron, m_ReqWater, m_ReqFire, m_ReqLight, m_ReqWind,
                m_ReqEarth, m_ReqTime, m_Prosperity, m_ReqProsperity, m_BuffInfoFmID);
    m_ReqBuildingDict = ReadBuildingLevels(row, "ReqBuildingList", "BuildingData.LevelData::AddReqBuildingData");
    m_ReqTechDict = ReadTechLevels(row, "ReqTechList", "ReqTech", "BuildingData.LevelData::AddReqTechData");
    m_EffectDict = ReadBuffEffects(row, "EffectList", "BuildingData.LevelData::AddEffectData");
}

BuildingData::BuildingData(const TableRow& row) : HeroStatWeights(row)
{
    READ_FIELDS(row, m_BuildingType, m_LandType, m_MaxLevel, m_NameFmID, m_TipFmID, m_DescriptionFmID, m_StatEffectType,
                m_StatDivCoef, m_StatEffectDescFmID);
    m_StatEffectPercentFlag = row.Int("StatEffectPercentFlag") == 1;
    m_LevelDataDict = ReadStore<LevelData>(row, "LevelDataList", &LevelData::m_Level, "BuildingData::AddLevelData");
}

std::string BuildingData::Name() const
{
    if (IsDummy())
        return LocalStringMgr().GetButtonString(GLEnum::ButtonStringType::PatrolBuilding);
    return FormatText(m_NameFmID);
}

bool BuildingData::IsBuildable() const
{
    const Ptr<LevelData> first = GetLevelData(1);
    return m_MaxLevel > 1 || (first && first->m_ReqTime > 0);
}

int BuildingData::CompareTo(const BuildingData& other) const
{
    const int order = CompareStanding(*this, other);
    return order != 0 ? order : Compare(m_BuildingType, other.m_BuildingType);
}
