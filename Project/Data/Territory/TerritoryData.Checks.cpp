// What screens ask before they send a request: can one more task run, are the requirements met, can the holding pay?

#include "Project/Data/Territory/TerritoryData.h"
#include "Engine/Core/Numbers.h"
#include "Project/Data/Army/ArmUnitData.h"
#include "Project/Data/Building/BuildingData.h"
#include "Project/Data/Current.h"
#include "Project/Data/Edit.h"
#include "Project/Data/Guild/GuildData.h"
#include "Project/Data/Hero/TerritoryHeroData.h"
#include "Project/Data/Technology/TechnologyData.h"
#include "Project/Data/Territory/Tasks.h"
#include "Project/Data/UserInfoData.h"

using GLEnum::BuildingStatus;
using GLEnum::BuildingType;
using GuildEffect = GLEnum::GuildBuffEffectType;
using Boost = GLEnum::ShopItemType;
using VIPEffect = GLEnum::VIPBuffEffectType;

namespace
{
constexpr int NO_TECH = -1;

template <class Key, class Task, class Test = bool (*)(const Task&)>
TerritoryData::TaskList Running(
    const Store<Key, Task>& tasks, Test test = [](const Task&) { return true; })
{
    TerritoryData::TaskList list;
    for (const auto& [key, task] : tasks)
        if (task->IsRunning() && test(*task))
            list.push_back(task);
    return list;
}

// How many tasks may run at once. With `maxCheck`, the result is the limit that the player could reach by buying a
// temporary extra place. Each bonus is rounded separately, as on the server.
int LineLimit(const TerritoryData& holding, int granted, Boost item, VIPEffect vip, GuildEffect guild, bool maxCheck)
{
    return ToInt(RoundEven(holding.GetItemUsingCount(item, maxCheck)) + RoundEven(holding.GetVIPBuffEffectValue(vip)) +
                 RoundEven(Guilds().GetGuildBuffEffectValue(guild)) +
                 RoundEven(holding.GetUserVIPBuffEffectValue(vip)) + granted + maxCheck);
}

struct Cost
{
    int64_t gold, food, wood, iron;
    int64_t water, fire, light, wind, earth;
};

// Resources belong to the holding, elements to the player.
NextLevelCheck Check(const TerritoryData& holding, const Cost& cost, bool meetsConditions)
{
    const UserInfoData& user = User();
    return {.canResource = holding.UICount(Stock::Gold) >= cost.gold && holding.UICount(Stock::Food) >= cost.food &&
                           holding.UICount(Stock::Wood) >= cost.wood && holding.UICount(Stock::Iron) >= cost.iron,
            .canElement = user.m_WaterCount >= cost.water && user.m_FireCount >= cost.fire &&
                          user.m_LightCount >= cost.light && user.m_WindCount >= cost.wind &&
                          user.m_EarthCount >= cost.earth,
            .canCondition = meetsConditions};
}

BuildingStatus StatusOf(const TimedTask* task)
{
    return task ? task->m_Status : BuildingStatus::Completed;
}
} // namespace

// ---- Running tasks, and how many may run at once

TerritoryData::TaskList TerritoryData::GetUnderConstructionList() const
{
    return Running(m_LandDataDict);
}

TerritoryData::TaskList TerritoryData::GetUnderDrillingList(BuildingType drillBuilding) const
{
    return Running(m_ArmUnitDrillDict, [drillBuilding](const ArmUnitDrillData& drill)
                   { return drill.m_UnitData->m_DrillBuildingType == drillBuilding; });
}

TerritoryData::TaskList TerritoryData::GetUnderResearchingList() const
{
    return Running(m_ResearchDataDict);
}

bool TerritoryData::IsUnderConstruction(BuildingType type) const
{
    return !Running(m_LandDataDict, [type](const TerritoryLandData& land) { return land.Holds(type); }).empty();
}

int TerritoryData::GetMaxConstructionCount(bool maxCheck) const
{
    return LineLimit(*this, m_ConstructionLineCount, Boost::ConstructionLineCount, VIPEffect::PlusConstructionLineCount,
                     GuildEffect::PlusConstructionLineCount, maxCheck);
}

int TerritoryData::GetArmUnitDrillLineCount(bool maxCheck) const
{
    return LineLimit(*this, m_ArmUnitDrillLineCount, Boost::ArmUnitDrillLineCount, VIPEffect::PlusArmUnitDrillLineCount,
                     GuildEffect::PlusArmUnitDrillLineCount, maxCheck);
}

int TerritoryData::GetMaxResearchingCount(bool maxCheck) const
{
    return LineLimit(*this, m_TechResearchLineCount, Boost::TechResearchLineCount, VIPEffect::PlusTechResearchLineCount,
                     GuildEffect::PlusTechResearchLineCount, maxCheck);
}

bool TerritoryData::CheckConstructionLineCount(bool maxCheck) const
{
    return GetUnderConstructionCount() < GetMaxConstructionCount(maxCheck);
}

bool TerritoryData::CheckArmUnitDrillLineCount(BuildingType drillBuilding, bool maxCheck) const
{
    return GetUnderDrillingCount(drillBuilding) < GetArmUnitDrillLineCount(maxCheck);
}

bool TerritoryData::CheckTechResearchingLineCount(bool maxCheck) const
{
    return GetUnderResearchingCount() < GetMaxResearchingCount(maxCheck);
}

bool TerritoryData::CheckHiringHeroLineCountCount() const
{
    // In an army base, the client may not know the limit yet. So only the server checks the limit there.
    return IsArmyBase() || HiredHeroCount() < HiringHeroMaxCount();
}

// ---- Requirements for buildings, technologies and units

int TerritoryData::GetActualBuildingLevel(BuildingType type) const
{
    const Ptr<TerritoryLandData> land = GetLandData(type);
    return land ? land->ActualLevel() : 0;
}

int TerritoryData::GetActualTechnologyLevel(int techType) const
{
    const Ptr<TechResearchData> research = GetResearchData(techType);
    return GetTechnologyLevel(techType) - (research && research->IsRunning());
}

bool TerritoryData::CheckRequiredBuildingCondition(BuildingType type, int level) const
{
    return GetActualBuildingLevel(type) >= level;
}

bool TerritoryData::CheckRequiredTechCondition(int techType, int level) const
{
    return GetActualTechnologyLevel(techType) >= level;
}

bool TerritoryData::CheckRequiredBuildingCondition(const BuildingLevels& levels) const
{
    for (const auto& [type, level] : levels)
        if (type != BuildingType::None && !CheckRequiredBuildingCondition(type, level))
            return false;
    return true;
}

bool TerritoryData::CheckRequiredTechCondition(const TechLevels& levels) const
{
    for (const auto& [type, level] : levels)
        if (type != NO_TECH && !CheckRequiredTechCondition(type, level))
            return false;
    return true;
}

bool TerritoryData::CheckViewTechCondition(const TechLevels& levels) const
{
    return levels.Contains(NO_TECH) || CheckHideTechCondition(levels);
}

bool TerritoryData::CheckHideTechCondition(const TechLevels& levels) const
{
    for (const auto& [type, level] : levels)
        if (type != NO_TECH && CheckRequiredTechCondition(type, level))
            return true;
    return false;
}

bool TerritoryData::IsTechShown(const TechnologyData& tech) const
{
    return CheckViewTechCondition(tech.m_ViewTechDict) && !CheckHideTechCondition(tech.m_HideTechDict);
}

NextLevelCheck TerritoryData::CheckCanBuildNextLevel(const BuildingData& building) const
{
    const Ptr<TerritoryLandData> land = GetLandData(building.m_BuildingType);
    const Ptr<BuildingData::LevelData> next = building.GetLevelData(land ? Low32(land->m_BuildingLevel + 1LL) : 1);
    if (!next)
        return {};
    return Check(*this,
                 {next->m_ReqGold, next->m_ReqFood, next->m_ReqWood, next->m_ReqIron, next->m_ReqWater, next->m_ReqFire,
                  next->m_ReqLight, next->m_ReqWind, next->m_ReqEarth},
                 CheckRequiredProsperityCondition(next->m_ReqProsperity) &&
                     CheckRequiredBuildingCondition(next->m_ReqBuildingDict) &&
                     CheckRequiredTechCondition(next->m_ReqTechDict));
}

NextLevelCheck TerritoryData::CheckCanResearchNextLevel(const TechnologyData& tech) const
{
    const int level = GetTechnologyLevel(tech.m_TechnologyType);
    if (level >= tech.m_MaxLevel)
        return {};
    const int next = level + 1;
    return Check(*this,
                 {tech.GetReqGold(next), tech.GetReqFood(next), tech.GetReqWood(next), tech.GetReqIron(next),
                  tech.GetReqWater(next), tech.GetReqFire(next), tech.GetReqLight(next), tech.GetReqWind(next),
                  tech.GetReqEarth(next)},
                 CheckRequiredTechCondition(tech.m_ReqTechDict));
}

bool TerritoryData::CheckCanDrillArmUnit(const ArmUnitData& unit) const
{
    return CheckRequiredBuildingCondition(unit.m_ReqBuildingDict) && CheckRequiredTechCondition(unit.m_ReqTechDict);
}

bool TerritoryData::CheckCanViewDrillArmUnit(const ArmUnitData& unit) const
{
    return CheckRequiredBuildingCondition(unit.m_ViewBuildingDict) &&
           (unit.m_ViewTechDict.IsEmpty() || CheckViewTechCondition(unit.m_ViewTechDict));
}

// ---- Status and level of buildings, technologies and units

Standing TerritoryData::StandingOf(const BuildingData& building) const
{
    const Ptr<TerritoryLandData> land = GetLandData(building.m_BuildingType);
    return {StatusOf(land.Get()), CheckCanBuildNextLevel(building).CanBegin(), land ? land->m_BuildingLevel : 0};
}

Standing TerritoryData::StandingOf(const TechnologyData& tech) const
{
    return {StatusOf(GetResearchData(tech.m_TechnologyType).Get()), CheckCanResearchNextLevel(tech).CanBegin(),
            GetTechnologyLevel(tech.m_TechnologyType)};
}

Standing TerritoryData::StandingOf(const ArmUnitData& unit) const
{
    return {StatusOf(GetArmUnitDrillData(unit.m_UnitType).Get()), CheckCanDrillArmUnit(unit)};
}

int TerritoryData::HeroLevel(int heroID) const
{
    const Ptr<TerritoryHeroData> hero = GetHeroDataByHeroID(heroID);
    return hero ? hero->m_Level : 0;
}

// ---- Moving units between the holding and a hero

void TerritoryData::DeployHeroArmUnit(int64_t hiredID, int unitType, int64_t count)
{
    const Edit<TerritoryHeroData> hero = GetHeroData(hiredID);
    if (!hero)
        return;
    AddArmUnitCount(unitType, hero->GetArmUnitCount(unitType) - count);
    hero->SetArmUnitCount(unitType, count);
    ArmUnitCountUpdatedCallBack.Raise();
}

void TerritoryData::DeployHeroArmUnitList(int64_t hiredID, const OrderedMap<int, int64_t>& units,
                                          const OrderedMap<int, int64_t>& unset)
{
    const Edit<TerritoryHeroData> hero = GetHeroData(hiredID);
    if (!hero)
        return;
    hero->ClearArmUnitList();
    for (const auto& [type, count] : units)
        hero->SetArmUnitCount(type, count);
    for (const auto& [type, count] : unset)
        AddArmUnitCount(type, count);
}
