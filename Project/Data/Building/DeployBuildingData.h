#pragma once
// A place to which heroes can be deployed: a building, or the patrol.

#include "Project/Data/Building/BuildingData.h"

struct DeployBuildingData
{
    explicit DeployBuildingData(Ptr<BuildingData> building) : m_BuildingData(std::move(building)) {}

    // Who is there now, in the current holding. The patrol's master comes first.
    std::vector<int64_t> HiredHeroIDList() const;
    // The lord's seat, the patrol, and then by type.
    int CompareTo(const DeployBuildingData& other) const;
    bool Equals(const DeployBuildingData& other) const { return m_BuildingData->Equals(*other.m_BuildingData); }
    int GetHashCode() const { return m_BuildingData->GetHashCode(); }

    Ptr<BuildingData> m_BuildingData;
};
