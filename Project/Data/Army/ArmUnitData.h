#pragma once
// A kind of army unit. Costs and values are those of one unit.

#include "Project/Data/Common/Record.h"

struct ArmUnitData
{
    explicit ArmUnitData(const TableRow& row);

    std::string Name() const { return FormatText(m_NameFmID); }
    std::string Description() const { return FormatText(m_DescriptionFmID); }
    int ArmorPoint() const { return m_LightArmorPoint + m_HeavyArmorPoint + m_MagicArmorPoint; }
    // How much of this resource one unit costs.
    int DrillReqRes(GLEnum::ReqResourceType type) const;
    std::vector<GLEnum::WeaponType> GetAttackWeaponTypeList() const;
    // Sorts by the level that the unit's drill building must have, then by attack.
    int CompareTo(const ArmUnitData& other) const;
    // Units in training come first, then units that can be trained now, then all others. Each of these groups is sorted
    // like `CompareTo`.
    int CompareForDrill(const ArmUnitData& other) const;

    int m_UnitType = 0;
    GLEnum::ArmSectionType m_ArmSectionType{};
    GLEnum::ArmCategoryType m_ArmCategoryType{};
    int64_t m_NameFmID = 0;
    int64_t m_DescriptionFmID = 0;
    std::string m_ProfileSpriteName;
    std::string m_IconSpriteName;
    GLEnum::BuildingType m_DrillBuildingType{};
    int m_DrillExpPoint = 0;
    int m_DrillReqGold = 0;
    int m_DrillReqFood = 0;
    int m_DrillReqWood = 0;
    int m_DrillReqIron = 0;
    int m_DrillReqWater = 0;
    int m_DrillReqFire = 0;
    int m_DrillReqLight = 0;
    int m_DrillReqWind = 0;
    int m_DrillReqEarth = 0;
    float m_DrillReqTime = 0; // seconds
    GLEnum::ArmAttackType m_AttackType{};
    int m_HitPoint = 0;
    int m_AttackUnitPoint = 0;
    int m_AttackWallPoint = 0;
    int m_LightArmorPoint = 0;
    int m_HeavyArmorPoint = 0;
    int m_MagicArmorPoint = 0;
    int m_BattleReqFood = 0;
    int m_MovingPoint = 0;
    int m_ConvoyPoint = 0;
    int m_DeploymentPoint = 0;
    BuildingLevels m_ReqBuildingDict;
    TechLevels m_ReqTechDict;
    BuildingLevels m_ViewBuildingDict; // requirements for the unit to be listed at all
    TechLevels m_ViewTechDict;
    std::vector<GLEnum::WeaponType> m_WeaponList;
};
