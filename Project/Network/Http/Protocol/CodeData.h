#pragma once
// The results of the requests for the game's data tables, such as the tables of heroes and buildings.

#include "Project/Network/Http/CommonCBData.h"

struct CodeDataHashListCBData : CommonCBData
{
    // The version of the tables on the server.
    int CodeDataVersion = 0;
};

struct CodeDataCBData : CommonCBData
{
};
