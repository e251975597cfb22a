// What the rows that show another lord have in common. "Popup/Lands/LordRow" is such a row.
#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Popup/Common/View.h"

struct KingdomLandData;

namespace LordViews
{
// The sprite "VIPIcon"; it is hidden below the first level.
void ShowVIP(View row, int vipPoint);
// The portrait, which leads to the land's information, the button that writes to him, and his VIP level.
void ShowLord(View row, const Ptr<KingdomLandData>& land, int vipPoint);
// "Heron Ford (1, 3, 17)", with the address in grey.
std::string NameAndAddress(const std::string& name, const std::string& address);
std::string RankOrNone(int64_t rank);
// To the kingdom's map round his land.
void Visit(const Ptr<KingdomLandData>& land);
// The places in the family that were bought in the shop.
int BoughtFamilyLines();
} // namespace LordViews
