#include "Project/Data/Army/ArmUnitData.h"

#include "Project/Data/Common/IHolding.h"
#include "Project/Data/Common/TableReading.h"

ArmUnitData::ArmUnitData(const TableRow& row)
{
    READ_FIELDS(row, m_NameFmID, m_DescriptionFmID, m_ProfileSpriteName, m_IconSpriteName, m_DrillBuildingType,
                m_DrillExpPoint, m_DrillReqGold, m_DrillReqFood, m_DrillReqWood, m_DrillReqIron, m_DrillReqWater,
                m_DrillReqFire, m_DrillReqLight, m_DrillReqWind, m_DrillReqEarth, m_DrillReqTime, m_AttackType,
                m_HitPoint, m_AttackUnitPoint, m_AttackWallPoint, m_LightArmorPoint, m_HeavyArmorPoint,
                m_MagicArmorPoint, m_BattleReqFood, m_MovingPoint, m_ConvoyPoint, m_DeploymentPoint);
    m_UnitType = row.Int("ArmUnitType");
    m_ArmSectionType = row.Enum<GLEnum::ArmSectionType>("ArmSection");
    m_ArmCategoryType = row.Enum<GLEnum::ArmCategoryType>("ArmCategory");
    m_ReqTechDict = ReadTechLevels(row, "ReqTechList", "ReqTech", "ArmUnitData::AddReqTechData");
    m_ReqBuildingDict = ReadBuildingLevels(row, "ReqBuildingList", "ArmUnitData::AddReqBuildingData");
    m_ViewTechDict = ReadTechLevels(row, "ViewTechList", "ReqTech", "ArmUnitData::AddViewTechData");
    m_ViewBuildingDict = ReadBuildingLevels(row, "ViewBuildingList", "ArmUnitData::AddViewBuildingData");
    for (const int weapon : row.Ints("WeaponList"))
        m_WeaponList.push_back(static_cast<GLEnum::WeaponType>(weapon));
}

int ArmUnitData::CompareTo(const ArmUnitData& other) const
{
    const auto key = [](const ArmUnitData& unit)
    { return std::pair(unit.m_ReqBuildingDict.Get(unit.m_DrillBuildingType), unit.m_AttackUnitPoint); };
    return Compare(key(*this), key(other));
}

int ArmUnitData::CompareForDrill(const ArmUnitData& other) const
{
    const int order = CompareStanding(*this, other);
    return order != 0 ? order : CompareTo(other);
}
