#pragma once
// The results of the requests for the code tables.

#include "Project/Network/Http/CommonCBData.h"

struct CodeDataHashListCBData : CommonCBData
{
    // The version of the tables on the server.
    int CodeDataVersion = 0;
};

struct CodeDataCBData : CommonCBData
{
};
