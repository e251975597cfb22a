#include "Project/Network/Http/Protocol/MarchWire.h"

#include "Engine/Device/Analytics.h"
#include "Engine/Scene/Application.h"
#include "Project/Data/Common/ReplyReading.h"
#include "Project/Data/DM.h"
#include "Project/Data/March/ActionData.h"
#include "Project/Data/March/ActionDataSerializer.h"
#include "Project/Data/March/KingdomActionData.h"
#include "Project/Data/March/KingdomActionReqData.h"
#include "Project/Data/Territory/TerritoryData.h"
#include "Project/Data/Territory/TerritoryDataExtractor.h"
#include "Project/Data/UserInfoData.h"

using GLEnum::KingdomActionType;

namespace
{
// The IDs of the kingdom and the land to which the march goes, or -1 where there is none.
std::pair<int64_t, int> TargetOf(const KingdomActionReqData& march)
{
    if (IsExploration(march.m_ActionType))
        return {march.StartTerritory()->m_KingdomID, -1};
    if (march.m_ActionType == KingdomActionType::DispatchBack)
        return {-1, -1};
    return {march.m_TargetLandData->m_Kingdom.m_KingdomID, int(march.m_TargetLandData->m_LandIndex)};
}
} // namespace

void ReadMarches(UserInfoData& user, const Json& reply)
{
    if (!IsRefusal(reply) || ActionDataSerializer::HasMarches(reply))
        user.ExtractKingdomActionData(reply);
}

void ReadHomecoming(const TerritoryDataExtractor& holding, const Json& reply)
{
    holding.ExtractHeroItemDataList(reply);
    holding.ExtractTerritoryHeroList(reply);
    holding.ExtractTerritoryTotaArmUnitList(reply);
}

std::vector<Json::Member> MarchFields(const KingdomActionReqData& march, int64_t lordHeroHiredID)
{
    const auto [kingdomID, landID] = TargetOf(march);
    const bool hasValue =
        march.m_ActionType == KingdomActionType::Settlement || march.m_ActionType == KingdomActionType::Intercept;
    return {{"ActionType", int(march.m_ActionType)}, {"TargetKingdomID", kingdomID},
            {"TargetKingdomLandID", landID},         {"Value", hasValue ? march.m_Value : ""},
            {"LordHeroHiredID", lordHeroHiredID},    {"GoldCount", march.m_GoldCount},
            {"FoodCount", march.m_FoodCount},        {"WoodCount", march.m_WoodCount},
            {"IronCount", march.m_IronCount},        {"HeroHiredIDList", march.HeroHiredIDList()}};
}

void ReadMarchStart(const Json& reply)
{
    ReadWhole(
        [&](UserInfoData& user, const TerritoryDataExtractor& holding)
        {
            holding.ExtractRestrictStartTimeData(reply);
            holding.ExtractResourceData(reply);
            holding.ExtractDispatchHeroList(reply);
            ReadMarches(user, reply);
        });
}

void AnnounceMarch(const Ptr<KingdomActionReqData>& march, const std::string& analyticsEvent)
{
    MarchNews::Inst().Started.Raise(march);
    const Ptr<KingdomLandData>& target = march->m_TargetLandData;
    App().Single<Analytics>().LogEvent(analyticsEvent,
                                       {{"action_type", NameOf(march->m_ActionType)},
                                        {"target_landtype", target ? NameOf(target->m_LandType) : "No Target"}});
}
