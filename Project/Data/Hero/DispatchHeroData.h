#pragma once
// A hero who supports another holding, or who has come to support this one.

#include "Project/Data/Hero/ExternalHeroData.h"

struct DispatchHeroData : ExternalHeroData
{
    bool IsCorps() const { return m_CorpsID != -1; }
    // By the holding that they support, then by ID.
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
