#pragma once
// A hero who was sent from one holding to support another one.

#include "Project/Data/Hero/ExternalHeroData.h"

struct DispatchHeroData : ExternalHeroData
{
    bool IsCorps() const { return m_CorpsID != -1; }
    // Sorts by the holding that the hero supports, then by dispatch ID.
    int CompareTo(const DispatchHeroData& other) const;
    bool Equals(const DispatchHeroData& other) const;
    int64_t GetHashCode() const { return m_DispatchID; }

    int64_t m_DispatchID = 0;
    int64_t m_TargetTerritoryID = 0;
    DateTime m_DispatchTime;
    int64_t m_CorpsID = -1;
    int m_CorpsFlagID = -1;
    bool m_CorpsMasterFlag = false;
};
