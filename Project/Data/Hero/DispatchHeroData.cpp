#include "Project/Data/Hero/DispatchHeroData.h"

int DispatchHeroData::CompareTo(const DispatchHeroData& other) const
{
    return Compare(std::tie(m_TargetTerritoryID, m_DispatchID),
                   std::tie(other.m_TargetTerritoryID, other.m_DispatchID));
}

bool DispatchHeroData::Equals(const DispatchHeroData& other) const
{
    return CompareTo(other) == 0 && m_HiredID == other.m_HiredID && m_DispatchTime == other.m_DispatchTime;
}
