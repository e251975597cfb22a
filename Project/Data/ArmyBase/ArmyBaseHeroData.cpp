#include "Project/Data/ArmyBase/ArmyBaseHeroData.h"

#include "Engine/Core/Format.h"
#include "Project/Data/Hero/TerritoryHeroData.h"

std::string ArmyBaseHeroData::AddrString() const
{
    return Format("{0}, {1}, {2}", m_WorldAddress, ArmyBaseCapitalName(), m_LandID);
}

int ArmyBaseHeroData::CompareTo(const ArmyBaseHeroData& other) const
{
    if (m_HeroUnitData && other.m_HeroUnitData)
        return m_HeroUnitData->CompareTo(*other.m_HeroUnitData);
    return Compare(m_HeroHiredID, other.m_HeroHiredID);
}

bool ArmyBaseHeroData::Equals(const ArmyBaseHeroData& other) const
{
    return m_HeroHiredID == other.m_HeroHiredID && m_WorldID == other.m_WorldID && m_KingdomID == other.m_KingdomID &&
           m_LandID == other.m_LandID;
}
