#include "Project/Data/Hero/HeroRegionData.h"

#include "Project/Data/Common/TableRow.h"

HeroRegionData::HeroRegionData(const TableRow& row)
{
    READ_FIELDS(row, m_RegionType, m_NameFmID, m_IconSpriteName);
}
