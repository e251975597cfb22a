#include "Project/Data/Guild/MyGuildData.h"

#include "Engine/Core/Numbers.h"
#include "Project/Data/Common/ReplyReading.h"
#include "Project/Data/Current.h"
#include "Project/Data/Edit.h"
#include "Project/Data/Guild/GuildCodeData.h"
#include "Project/Data/UserInfoData.h"

#include <climits>

namespace
{
using Buff = GLEnum::GuildBuffEffectType;
using Category = GLEnum::GuildBuildingCategory;

constexpr int NO_STATUE = -1;

Ptr<GuildBuildingData> DefinitionOf(int type)
{
    return GuildTable().GetGuildBuildingData(type);
}

bool IsShrine(int type)
{
    const Ptr<GuildBuildingData> building = DefinitionOf(type);
    return building && building->m_BuildingCategory == Category::Shrine;
}

template <class Task>
Store<int, Task> ReadRunning(const Json& reply, std::string_view list, std::string_view who)
{
    Store<int, Task> running;
    for (const auto& [type, task] : ReadStore<Task>(reply, list, &Task::m_BuildingType, who))
        if (task->RemainingSeconds() > 0)
            running.Set(type, task);
    return running;
}

Store<int, BuildingUsingData> ReadPeriods(const Json& reply)
{
    return ReadRunning<BuildingUsingData>(reply, "BuildingUsingList",
                                          "MyGuildData::ExtractGuildBuildingUsingData::AddGuildBuildingUsingDict");
}

bool HasRunOut(const BuildingConstructData& construction)
{
    return construction.IsBuilding() && construction.RemainingSeconds() <= 0;
}

// The level whose effects the building has now, or null.
Ptr<GuildBuildingData::LevelData> WorkingLevel(const MyGuildData& guild, const GuildBuildingData& building)
{
    const int type = building.m_BuildingType;
    const Ptr<GuildBuildingData::LevelData> built = building.GetLevelData(guild.GetBuildingLevel(type));
    switch (built ? building.m_BuildingCategory : Category::None)
    {
    case Category::Passive: return built;
    case Category::Active: return building.GetLevelData(guild.ActivatedBuildingLevel(type));
    case Category::Shrine: return guild.IsGuildBuildingUsing(type) ? built : nullptr;
    default: return nullptr;
    }
}
} // namespace

int MyGuildData::GetBuildingLevel(int type) const
{
    const Ptr<BuildingLevelData> built = GetGuildBuildLevelData(type);
    return built ? std::clamp(built->m_BuildingLevel, 0, INT_MAX - 1) : 0;
}

int MyGuildData::GetActualBuildingLevel(int type) const
{
    const Ptr<BuildingConstructData> construction = GetBuildingConstructData(type);
    return std::max(GetBuildingLevel(type) - (construction && construction->IsBuilding()), 0);
}

void MyGuildData::SetGuildBuildLevelData(const BuildingLevelData& level)
{
    m_BuildingLevelDict.Set(level.m_BuildingType, MakePtr<BuildingLevelData>(level));
}

Ptr<BuildingLevelData> MyGuildData::GetGuildShrineData() const
{
    for (const Ptr<GuildBuildingData>& shrine : GuildTable().GetGuildBuildingDataList(Category::Shrine))
        if (const Ptr<BuildingLevelData> built = GetGuildBuildLevelData(shrine->m_BuildingType))
            return built;
    return nullptr;
}

void MyGuildData::RemoveGuildShrineData()
{
    for (const int type : m_BuildingLevelDict.Keys())
        if (IsShrine(type))
            RemoveGuildBuildLevelData(type);
}

void MyGuildData::SetGuildBuildingConstructData(const BuildingConstructData& construction)
{
    m_BuildingConstructDict.Remove(construction.m_BuildingType);
    if (construction.IsBuilding())
        m_BuildingConstructDict.Set(construction.m_BuildingType, MakePtr<BuildingConstructData>(construction));
}

int MyGuildData::GuildBuildingContructMaxCount() const
{
    return GuildTable().m_ConstructionLineCount +
           RoundToInt(GetGuildBuffEffectValue(Buff::PlusGuildConstructionLineCount));
}

bool MyGuildData::IsGuildBuildingUsing(int type) const
{
    const Ptr<BuildingUsingData> period = GetGuildBuildingUsingtData(type);
    return period && period->RemainingSeconds() > 0;
}

void MyGuildData::RemoveGuildBuildingUsingtData(int type)
{
    if (m_BuildingUsingDict.Remove(type) && IsShrine(type))
        RemoveGuildShrineStatue();
}

void MyGuildData::ChangeGuildShrineStatue(int type) const
{
    if (IsShrine(type))
        EditUser().ChangeUserGuildStatue(m_GuildID, type);
}

void MyGuildData::RemoveGuildShrineStatue() const
{
    EditUser().ChangeUserGuildStatue(m_GuildID, NO_STATUE);
}

void MyGuildData::ShowRunningShrineStatue() const
{
    for (const auto& [type, period] : m_BuildingUsingDict)
        if (IsShrine(type))
            return ChangeGuildShrineStatue(type);
    RemoveGuildShrineStatue();
}

bool MyGuildData::IsAcitivableGuildBuilding(int type) const
{
    const Ptr<GuildBuildingData> building = DefinitionOf(type);
    if (!building || GetActualBuildingLevel(type) <= ActivatedBuildingLevel(type))
        return false;
    const Ptr<GuildBuildingData::LevelData> next = building->GetLevelData(ActivatedBuildingLevel(type) + 1);
    return next && m_UsableContribution >= next->m_ReqContribution;
}

MyGuildData::NextLevel MyGuildData::CheckCanBuildNextLevel(const GuildBuildingData& building) const
{
    const Ptr<GuildBuildingData::LevelData> next = building.GetLevelData(GetBuildingLevel(building.m_BuildingType) + 1);
    if (!next)
        return {};
    bool hasBuildings = true;
    for (const auto& [type, level] : next->m_ReqBuildingDict)
        hasBuildings &= type == 0 || CheckRequiredBuildingCondition(type, level);
    return {.canResource = CheckRequiredResourceCondition(*next),
            .canCondition = hasBuildings && CheckRequiredShrineCountCondition(next->m_ReqShrineCount)};
}

bool MyGuildData::CheckCanBuildNextLevel(const GuildBuildingData& building, bool checkOnlyResource) const
{
    const NextLevel check = CheckCanBuildNextLevel(building);
    return checkOnlyResource ? check.canResource : check.CanBuild();
}

bool MyGuildData::CheckRequiredResourceCondition(const GuildBuildingData::UsingData& cost, int count) const
{
    using enum GLEnum::GuildResourceType;
    const auto has = [&](GLEnum::GuildResourceType type, int64_t each)
    { return GetGuildResCount(type) >= each * count; };
    return has(Gold, cost.m_ReqGold) && has(Water, cost.m_ReqWater) && has(Fire, cost.m_ReqFire) &&
           has(Light, cost.m_ReqLight) && has(Wind, cost.m_ReqWind) && has(Earth, cost.m_ReqEarth);
}

double MyGuildData::GetGuildBuffEffectValue(Buff type, std::optional<int> unitType) const
{
    const UserInfoData& user = User();
    const bool isInCapital = user.m_CurrTerritoryID == user.m_PrimaryTerritoryID;
    const int decimals = unitType ? 3 : 5;
    double sum = 0;
    for (const auto& [buildingType, built] : m_BuildingLevelDict)
    {
        const Ptr<GuildBuildingData> building = DefinitionOf(buildingType);
        if (!building || (unitType && !building->HasEffecteeData(type, *unitType)))
            continue;
        const Ptr<GuildBuildingData::LevelData> level = WorkingLevel(*this, *building);
        if (!level)
            continue;
        const int count = building->m_BuildingCategory == Category::Shrine ? built->m_BuildingCount : 1;
        if (isInCapital)
            sum += RoundEven(level->GetPrimaryEffectData(type, count), decimals);
        sum += RoundEven(level->GetEffectData(type, count), decimals);
    }
    return sum * m_Togetherness;
}

void MyGuildData::ExtractGuildBuildingData(const Json& reply)
{
    auto levels = ReadStore<BuildingLevelData>(reply, "BuildingLevelList", &BuildingLevelData::m_BuildingType,
                                               "MyGuildData::ExtractGuildBuildingLevelData::AddBuildingLevelDict");
    auto constructions = ReadRunning<BuildingConstructData>(
        reply, "BuildingConstructList", "MyGuildData::ExtractGuildBuildingData::AddGuildBuildingConstructDict");
    m_BuildingUsingDict = ReadPeriods(reply);
    m_BuildingLevelDict = std::move(levels);
    m_BuildingConstructDict = std::move(constructions);
    ShowRunningShrineStatue();
}

void MyGuildData::ExtractGuildBuildingUsingData(const Json& reply)
{
    if (Tells(reply, "BuildingUsingList"))
        m_BuildingUsingDict = ReadPeriods(reply);
}

bool MyGuildData::HasRunOutTask() const
{
    for (const auto& [type, period] : m_BuildingUsingDict)
        if (period->RemainingSeconds() <= 0)
            return true;
    for (const auto& [type, construction] : m_BuildingConstructDict)
        if (HasRunOut(*construction))
            return true;
    return false;
}

void MyGuildData::CompleteRunOutTasks()
{
    for (const int type : m_BuildingUsingDict.Keys())
        if (!IsGuildBuildingUsing(type))
            RemoveGuildBuildingUsingtData(type);
    for (const auto& [type, construction] : m_BuildingConstructDict)
        if (HasRunOut(*construction))
            Edit(construction)->m_BuildingStatus = GLEnum::GuildBuildingStatus::Completed;
}
