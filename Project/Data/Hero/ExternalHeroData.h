#pragma once
// A hero who is away from the hero's own holding.

#include "Engine/Core/DateTime.h"
#include "Project/Data/Common/Record.h"
#include "Project/Data/Territory/HoldingRef.h"

struct NeighborLandData;
struct TerritoryHeroData;

struct ExternalHeroData
{
    // Null if the holding or the hero is gone.
    Ptr<::TerritoryHeroData> TerritoryHeroData() const;
    int CompareTo(const ExternalHeroData& other) const { return Compare(m_HiredID, other.m_HiredID); }
    bool Equals(const ExternalHeroData& other) const
    {
        return m_HiredID == other.m_HiredID && m_LandData == other.m_LandData;
    }
    int64_t GetHashCode() const { return m_HiredID; }

    int64_t m_HiredID = 0;
    HoldingRef m_CurrTerritoryData;
    Ptr<NeighborLandData> m_LandData; // where the hero is; for a guest in the current holding, the guest's home
};
