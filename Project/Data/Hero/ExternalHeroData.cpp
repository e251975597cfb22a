#include "Project/Data/Hero/ExternalHeroData.h"

#include "Project/Data/Territory/TerritoryData.h"

Ptr<TerritoryHeroData> ExternalHeroData::TerritoryHeroData() const
{
    return m_CurrTerritoryData ? m_CurrTerritoryData->GetHeroData(m_HiredID) : nullptr;
}
