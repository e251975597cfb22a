#include "Project/Data/DM.h"

#include "Project/Data/Army/ArmUnitData.h"
#include "Project/Data/Building/BuildingData.h"
#include "Project/Data/Common/IHolding.h"
#include "Project/Data/Tables/CodeTables.h"
#include "Project/Data/Technology/TechnologyData.h"

using namespace GLEnum;

namespace
{
std::vector<Ptr<ArmUnitData>> InDrillOrder(std::vector<Ptr<ArmUnitData>> units)
{
    StableSort(units, [](const Ptr<ArmUnitData>& a, const Ptr<ArmUnitData>& b) { return a->CompareForDrill(*b); });
    return units;
}
} // namespace

Ptr<BuildingData> DM::GetBuildingData(BuildingType type) const
{
    return m_Tables->buildings.m_BuildingDataDict.Get(type, "DataManager::GetBuildingData");
}

std::vector<Ptr<BuildingData>> DM::GetBuildingList(TerritoryLandType landType, bool includeBuilded) const
{
    const IHolding* holding = CurrentHolding();
    const auto isOffered = [&](const BuildingData& building)
    {
        const bool fits = landType == TerritoryLandType::All || landType == building.m_LandType;
        const bool leftOut = !includeBuilded && holding && holding->HasBuilding(building.m_BuildingType);
        return fits && !leftOut && building.IsBuildable();
    };
    return Sorted(Where(m_Tables->buildings.m_BuildingDataDict, isOffered));
}

Ptr<ShrineExplorationData> DM::GetShrineExplorationData(int hellgateLevel) const
{
    return m_Tables->buildings.m_ShrineExplorationDataDict.Get(hellgateLevel);
}

Ptr<TechnologyData> DM::GetTechData(int techType) const
{
    return m_Tables->techs.m_TechDataDict.Get(techType, "DataManager::GetTechData");
}

std::vector<Ptr<TechnologyData>> DM::GetTechList(BuffEffectType effectType) const
{
    return Where(m_Tables->techs.m_TechDataDict, [&](const auto& tech) { return tech.GetEffectData(effectType) > 0; });
}

std::vector<Ptr<TechnologyData>> DM::GetTechList(TechCategory category) const
{
    return Sorted(
        Where(m_Tables->techs.m_TechDataDict, [&](const auto& tech) { return tech.m_TechCategory == category; }));
}

std::vector<Ptr<TechnologyData>> DM::GetTechList(TechCategory category, bool inactive) const
{
    std::vector<Ptr<TechnologyData>> techs = GetTechList(category);
    std::erase_if(techs, [&](const auto& tech) { return GetTechnologyInactvie(tech->m_TechnologyType) != inactive; });
    return techs;
}

bool DM::GetTechnologyInactvie(int techType) const
{
    return m_TechInactiveFlagDict.Get(techType);
}

void DM::SetTechnologyInactvie(int techType)
{
    SetTechnologyInactvie(techType, !GetTechnologyInactvie(techType));
}

void DM::SetTechnologyInactvie(int techType, bool inActive)
{
    m_TechInactiveFlagDict.Set(techType, inActive);
    TechInactiveChangedCallBack.Raise();
}

int DM::GetTechnologyInactvieCount(const IHolding* holding, TechCategory category) const
{
    if (!holding)
        return 0;
    const auto isListed = [&](const Ptr<TechnologyData>& tech)
    { return holding->IsTechShown(*tech) || holding->StandingOf(*tech).status == BuildingStatus::Building; };
    return static_cast<int>(std::ranges::count_if(GetTechList(category, true), isListed));
}

Ptr<ArmUnitData> DM::GetArmUnitData(int unitType) const
{
    return m_Tables->army.m_ArmUnitDataDict.Get(unitType, "DataManager::GetArmUnitData");
}

std::vector<Ptr<ArmUnitData>> DM::GetArmUnitList() const
{
    return InDrillOrder(m_Tables->army.m_ArmUnitDataDict.Values());
}

std::vector<Ptr<ArmUnitData>> DM::GetArmUnitList(BuildingType drillBuilding) const
{
    const auto isDrilledThere = [&](const ArmUnitData& unit) { return unit.m_DrillBuildingType == drillBuilding; };
    return InDrillOrder(Where(m_Tables->army.m_ArmUnitDataDict, isDrilledThere));
}

std::vector<Ptr<ArmUnitData>> DM::GetArmUnitList(ArmCategoryType category) const
{
    const auto isOfCategory = [&](const ArmUnitData& unit) { return unit.m_ArmCategoryType == category; };
    return InDrillOrder(Where(m_Tables->army.m_ArmUnitDataDict, isOfCategory));
}

Ptr<ArmSectionData> DM::GetArmSectionData(ArmSectionType section) const
{
    return m_Tables->army.m_ArmSectionDataDict.Get(section, "DataManager::GetArmSectionData");
}

Ptr<ArmAttackData> DM::GetArmAttackData(ArmAttackType type) const
{
    return m_Tables->army.m_ArmAttackDataDict.Get(type, "DataManager::GetArmAttackData");
}

Ptr<WeaponData> DM::GetWeaponData(WeaponType type) const
{
    return m_Tables->army.m_WeaponDataDict.Get(type, "DataManager::GetWeaponData");
}
