#include "Project/Data/Army/ArmUnitData.h"

#include "Project/Data/Army/WeaponData.h"
#include "Project/Data/Common/IHolding.h"
#include "Project/Data/Common/TableReading.h"
#include "Project/Data/DM.h"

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

int ArmUnitData::DrillReqRes(GLEnum::ReqResourceType type) const
{
    using enum GLEnum::ReqResourceType;
    switch (type)
    {
    case Gold: return m_DrillReqGold;
    case Wood: return m_DrillReqWood;
    case Food: return m_DrillReqFood;
    case Iron: return m_DrillReqIron;
    case Water: return m_DrillReqWater;
    case Fire: return m_DrillReqFire;
    case Light: return m_DrillReqLight;
    case Wind: return m_DrillReqWind;
    case Earth: return m_DrillReqEarth;
    default: return 0;
    }
}

std::vector<GLEnum::WeaponType> ArmUnitData::GetAttackWeaponTypeList() const
{
    std::vector<GLEnum::WeaponType> types;
    for (const GLEnum::WeaponType type : m_WeaponList)
        if (const auto weapon = DM::Inst().GetWeaponData(type);
            weapon && weapon->m_WeaponCategory == GLEnum::WeaponCategory::Attack)
            types.push_back(type);
    return types;
}
