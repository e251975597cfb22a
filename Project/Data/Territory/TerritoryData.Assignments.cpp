#include "Project/Data/Territory/TerritoryData.h"

#include "Engine/Core/Format.h"
#include "Project/Data/Building/BuildingData.h"
#include "Project/Data/Building/DeployBuildingData.h"
#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Data/Edit.h"
#include "Project/Data/Hero/DispatchHeroData.h"
#include "Project/Data/Hero/TerritoryHeroData.h"
#include "Project/Data/Manage/ManageInfoData.h"
#include "Project/Data/Shrine/HeroShrineExpData.h"
#include "Project/Data/Shrine/ShrineExplorationInfoData.h"
#include "Project/Data/Territory/NeighborData.h"
#include "Project/Data/Territory/Tasks.h"
#include "Project/Global/Managers/Time/TimeManager.h"

using namespace GLEnum;

namespace
{
template <class Record, class Test>
Ptr<Record> First(const Store<int64_t, Record>& store, Test test)
{
    for (const auto& [id, record] : store)
        if (test(*record))
            return record;
    return nullptr;
}

std::vector<Ptr<HeroShrineExpData>> ExplorersFrom(const TerritoryData& holding, int64_t territoryID)
{
    return Where(holding.m_HeroShrineExpDataDict,
                 [&](const HeroShrineExpData& explorer)
                 {
                     const Ptr<TerritoryHeroData> hero = holding.GetHeroData(explorer.m_HiredID);
                     return hero && hero->m_TerritoryID == territoryID;
                 });
}
} // namespace

// ---- Dispatched heroes

std::vector<Ptr<DispatchHeroData>> TerritoryData::GetDispatchDataList(bool isMine) const
{
    return Sorted(Where(m_DispatchDataDict,
                        [&](const DispatchHeroData& dispatch)
                        {
                            const bool isSentAway = dispatch.m_TargetTerritoryID != m_TerritoryID;
                            return isSentAway == isMine && (!dispatch.IsCorps() || dispatch.m_CorpsMasterFlag);
                        }));
}

std::vector<int64_t> TerritoryData::GetDispatchCorpsHiredIDList(int64_t corpsID) const
{
    std::vector<int64_t> hiredIDs;
    for (const bool isMaster : {true, false})
        for (const auto& [id, dispatch] : m_DispatchDataDict)
            if (dispatch->m_CorpsID == corpsID && dispatch->m_CorpsMasterFlag == isMaster)
                hiredIDs.push_back(dispatch->m_HiredID);
    return hiredIDs;
}

bool TerritoryData::IsDispatchingHero(const TerritoryHeroData& hero) const
{
    return bool(First(m_DispatchDataDict,
                      [&](const DispatchHeroData& dispatch) { return dispatch.m_HiredID == hero.m_HiredID; }));
}

bool TerritoryData::IsDispatchedHero(const TerritoryHeroData& hero) const
{
    return bool(
        First(m_DispatchDataDict, [&](const DispatchHeroData& dispatch)
              { return dispatch.m_HiredID == hero.m_HiredID && dispatch.m_TargetTerritoryID == m_TerritoryID; }));
}

bool TerritoryData::HasDispatchingHero(int64_t targetTerritoryID) const
{
    return targetTerritoryID != m_TerritoryID &&
           FirstWith(m_DispatchDataDict.Values(), &DispatchHeroData::m_TargetTerritoryID, targetTerritoryID);
}

// ---- Shrine explorations

void TerritoryData::UpdateHeroShrineExpEndTimeData(int64_t explorationID, DateTime endTime)
{
    if (const Edit<HeroShrineExpData> explorer = m_HeroShrineExpDataDict.Get(explorationID))
    {
        explorer->m_ExplorationStatus = ExplorationStatus::Exploring;
        explorer->m_EndTime = endTime;
    }
}

void TerritoryData::RemoveHeroShrineExpData(int64_t explorationID)
{
    if (!m_HeroShrineExpDataDict.Remove(explorationID))
        Log::Warning(Format("TerritoryData::RemoveHeroShrineExpData({0}) key has not existed!", explorationID));
}

Ptr<HeroShrineExpData> TerritoryData::GetShirineExploreHero(const TerritoryHeroData& hero) const
{
    return First(m_HeroShrineExpDataDict,
                 [&](const HeroShrineExpData& explorer) { return explorer.m_HiredID == hero.m_HiredID; });
}

bool TerritoryData::IsShirineExploreHeroWithTerritoryID(int64_t territoryID) const
{
    return bool(First(m_HeroShrineExpDataDict, [&](const HeroShrineExpData& explorer)
                      { return explorer.m_LandData && explorer.m_LandData->m_TerritoryID == territoryID; }));
}

std::vector<Ptr<HeroShrineExpData>> TerritoryData::GetShirineExploreHeroList() const
{
    return ExplorersFrom(*this, m_TerritoryID);
}

int TerritoryData::GetShirineExploreHeroCount(int64_t territoryID) const
{
    return int(ExplorersFrom(*this, territoryID).size());
}

std::vector<Ptr<ShrineExplorationInfoData>> TerritoryData::GetShrineExplorationDataList() const
{
    std::vector<Ptr<ShrineExplorationInfoData>> known = m_ShrineExplorationDataList;
    std::erase_if(known, [](const auto& exploration) { return !exploration->ShrineExplorationData(); });
    return known;
}

Ptr<ShrineExplorationInfoData> TerritoryData::GetShrineExplorationInfoData(int64_t explorationID) const
{
    return FirstWith(GetShrineExplorationDataList(), &ShrineExplorationInfoData::m_ExplorationID, explorationID);
}

bool TerritoryData::IsCanShrineExplore() const
{
    const auto canBegin = [](const Ptr<ShrineExplorationInfoData>& exploration)
    {
        if (exploration->m_ExplorationStatus != ExplorationStatus::Ready || !exploration->m_StartTime.IsNone())
            return false;
        const TimeSpan rest = TimeManager::GetTimeSpan(Tuning().m_ShrineExpInterval);
        return exploration->m_EndTime.IsNone() || exploration->m_EndTime + rest <= TimeMgr().ServerTime();
    };
    return std::ranges::any_of(m_ShrineExplorationDataList, canBegin);
}

// ---- Heroes on patrol and in buildings

bool TerritoryData::IsPatrolHero(int64_t hiredID) const
{
    return hiredID != -1 && (hiredID == m_PatrolMasterHiredID || m_HeroPatrolDataList.Contains(hiredID));
}

TerritoryData::HeroList TerritoryData::GetHeroPatrolAllHeroDataList() const
{
    if (!GetHeroData(m_PatrolMasterHiredID))
        return {};
    std::vector<int64_t> hiredIDs = m_HeroPatrolDataList.Keys();
    hiredIDs.insert(hiredIDs.begin(), m_PatrolMasterHiredID);
    return GetHeroData(hiredIDs);
}

DateTime TerritoryData::GetPatrolMaxDepolyTime() const
{
    DateTime latest = m_PatrolMasterDeployTime;
    for (const auto& [hiredID, since] : m_HeroPatrolDataList)
        latest = std::max(latest, since);
    return latest;
}

std::vector<Ptr<DeployBuildingData>> TerritoryData::GetHeroDeployableBuildingDataList() const
{
    std::vector<Ptr<DeployBuildingData>> posts = {
        MakePtr<DeployBuildingData>(MakePtr<BuildingData>(BuildingType::Patrol))};
    bool hasSeat = false;
    for (const auto& [index, land] : m_LandDataDict)
    {
        const Ptr<BuildingData>& building = land->m_BuildingData;
        if (!building)
            continue;
        const bool isSeat =
            building->m_BuildingType == BuildingType::Castle || building->m_BuildingType == BuildingType::Shrine;
        if (!isSeat || !std::exchange(hasSeat, true))
            posts.push_back(MakePtr<DeployBuildingData>(building));
    }
    return Sorted(std::move(posts));
}
