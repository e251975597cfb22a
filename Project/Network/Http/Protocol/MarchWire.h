#pragma once
// Functions that the requests about marches, maps and army bases share.

#include "Engine/Data/Json.h"
#include "Project/Network/Http/CommonCBData.h"
#include "Project/Network/Http/Protocol/ReadWhole.h"

struct KingdomActionReqData;

// Reads the player's marches from the reply. If the server has refused the request and the reply contains no marches,
// nothing changes.
void ReadMarches(UserInfoData& user, const Json& reply);
// Reads the holding's heroes, items and units, some of which may have come back from a land that was given up.
void ReadHomecoming(const TerritoryDataExtractor& holding, const Json& reply);

// The body of a request that starts a march.
std::vector<Json::Member> MarchFields(const KingdomActionReqData& march, int64_t lordHeroHiredID);
void ReadMarchStart(const Json& reply);
// Tells the listeners and the analytics that a march has started. Call this after the request's callback, and only if
// the server has accepted the march.
void AnnounceMarch(const Ptr<KingdomActionReqData>& march, const std::string& analyticsEvent);
