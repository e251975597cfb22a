#pragma once
// A place to which heroes can be deployed: a building, or the patrol.

#include "Project/Data/Building/BuildingData.h"

struct DeployBuildingData
{
    explicit DeployBuildingData(Ptr<BuildingData> building) : m_BuildingData(std::move(building)) {}

    // The heroes who are deployed here now, in the current holding. The leader of the patrol comes first.
    std::vector<int64_t> HiredHeroIDList() const;
    // Sorts the castle or the shrine first, then the patrol, then the other buildings by type.
    int CompareTo(const DeployBuildingData& other) const;
    bool Equals(const DeployBuildingData& other) const { return m_BuildingData->Equals(*other.m_BuildingData); }
    int GetHashCode() const { return m_BuildingData->GetHashCode(); }

    Ptr<BuildingData> m_BuildingData;
};
