#pragma once
// The results of the requests about the player's marches.

#include "Project/Network/Http/CommonCBData.h"

struct KingdomActionCheckCBData : CommonCBData
{
};
