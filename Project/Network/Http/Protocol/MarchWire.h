#pragma once
// What the requests of marches, maps and army bases share: most of their replies tell of the lord, the holding and the
// marches at once.

#include "Engine/Data/Json.h"
#include "Project/Network/Http/CommonCBData.h"
#include "Project/Network/Http/Protocol/ReadWhole.h"

struct KingdomActionReqData;

// `code` is the request's own: a refusal that tells of no marches leaves them alone.
void ReadMarches(UserInfoData& user, const Json& reply, int code = 0);
// The heroes, items and units of the holding, after some have come back from a land that was given up.
void ReadHomecoming(const TerritoryDataExtractor& holding, const Json& reply);

// The body of a request that starts a march.
std::vector<Json::Member> MarchFields(const KingdomActionReqData& march, int64_t lordHeroHiredID);
// What its reply tells.
void ReadMarchStart(const Json& reply, int code);
// Once the server has taken the march and its sender knows.
void AnnounceMarch(const Ptr<KingdomActionReqData>& march, const std::string& analyticsEvent);
