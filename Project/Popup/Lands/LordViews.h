// Functions that fill a list row with the data of another lord, for instance a "Popup/Lands/LordRow".
#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Popup/Common/View.h"

struct KingdomLandData;

namespace LordViews
{
// Sets the sprite "VIPIcon", or hides it if the lord has no VIP level.
void ShowVIP(View row, int vipPoint);
// Shows the lord's portrait and VIP level, and a button to write to the lord. A tap on the portrait opens the land's
// information.
void ShowLord(View row, const Ptr<KingdomLandData>& land, int vipPoint);
// "Heron Ford (1, 3, 17)", with the address in grey.
std::string NameAndAddress(const std::string& name, const std::string& address);
std::string RankOrNone(int64_t rank);
// Opens the kingdom's map at this land.
void Visit(const Ptr<KingdomLandData>& land);
// The number of places in the family that the player has bought in the shop.
int BoughtFamilyLines();
} // namespace LordViews
