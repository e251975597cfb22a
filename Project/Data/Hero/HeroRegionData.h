#pragma once
// A region that heroes come from. In a corps, heroes from the same region strengthen each other.

#include "Project/Data/Common/Record.h"

struct HeroRegionData
{
    explicit HeroRegionData(const TableRow& row);

    std::string Name() const { return FormatText(m_NameFmID); }

    int m_RegionType = 0;
    int64_t m_NameFmID = 0;
    std::string m_IconSpriteName;
};
