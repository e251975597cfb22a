#pragma once
// The results of the requests about the player's holdings.

#include "Project/Network/Http/CommonCBData.h"

struct TerritorySimpleData;

struct SetPrimaryTerritoryCBData : CommonCBData
{
    enum Code : int
    {
        CHANGE_SUCCESS = 0,
        CHANGE_FAIL_DIACOUNT = 1,
        CHANGE_FAIL_TIME = 2 // too soon after the last change
    };

    int ChangeResCode = 0;
};

struct TerrArmUnitListCBData : CommonCBData
{
    enum Code : int
    {
        CONST_SUCCESS = 0,
        CONST_FAIL_INVALID = 1 // not the player's land
    };

    int ArmUnitResCode = 0;
};

struct AllTradeInfoCBData : CommonCBData
{
    int TerritoryTotalCount = 0;
    int AllTradeCount = 0;
};

struct TerritoryHeroListAllCBData : CommonCBData
{
    Ptr<::TerritorySimpleData> TerritorySimpleData;
};

struct TerritoryCrackListCBData : CommonCBData
{
    // A holding that the last earthquake moved.
    struct TerritoryCrackData
    {
        std::string TerritoryName() const;

        std::string TerritoryNameValue;
        // How many cells the holding was moved: positive to the west, negative to the east.
        int CrackCount = 0;
    };

    std::vector<TerritoryCrackData> TerritoryCrackDataList;
};
