#pragma once
// The results of the requests that tell about the player's holdings.

#include "Project/Network/Http/CommonCBData.h"

struct TerritoryCrackListCBData : CommonCBData
{
    // A holding that the last earthquake moved.
    struct TerritoryCrackData
    {
        std::string TerritoryName() const;

        std::string TerritoryNameValue;
        // In cells: to the west above 0, to the east below.
        int CrackCount = 0;
    };

    std::vector<TerritoryCrackData> TerritoryCrackDataList;
};
