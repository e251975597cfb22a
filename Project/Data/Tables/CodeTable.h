#pragma once
// The server's static data comes as thirteen code tables.

#include "Engine/Core/NamedEnum.h"

// In the order of their request IDs, which are 1101 to 1113. A member's name is part of the name of its cache file.
NAMED_ENUM(CodeTable, Building, Hero, ArmUnit, Tech, VisualNovel, Quest, ShopItem, BundleInfo, ManageInfo, VIPInfo,
           Guild, Format, Event);
