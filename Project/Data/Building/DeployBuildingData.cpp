#include "Project/Data/Building/DeployBuildingData.h"

#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Data/Hero/TerritoryHeroData.h"
#include "Project/Data/Territory/TerritoryData.h"
#include "Project/Data/UserInfoData.h"

std::vector<int64_t> DeployBuildingData::HiredHeroIDList() const
{
    const Ptr<TerritoryData> holding = CurrTerritory();
    if (!holding)
        return {};
    if (!m_BuildingData->IsDummy())
    {
        const Ptr<TerritoryHeroData> hero = holding->GetDeployLandHeroData(m_BuildingData->m_BuildingType);
        return hero ? std::vector{hero->m_HiredID} : std::vector<int64_t>();
    }
    std::vector<int64_t> patrol = holding->m_HeroPatrolDataList.Keys();
    if (holding->m_PatrolMasterHiredID != -1)
        patrol.insert(patrol.begin(), holding->m_PatrolMasterHiredID);
    return patrol;
}

int DeployBuildingData::CompareTo(const DeployBuildingData& other) const
{
    using enum GLEnum::BuildingType;
    const auto key = [](GLEnum::BuildingType type)
    { return std::tuple(type != Castle && type != Shrine, type != Patrol, type); };
    return Compare(key(m_BuildingData->m_BuildingType), key(other.m_BuildingData->m_BuildingType));
}
