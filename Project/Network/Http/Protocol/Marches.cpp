#include "Project/Network/Http/Protocol/Marches.h"

#include "Project/Data/Hero/HeroNews.h"
#include "Project/Data/Hero/TerritoryHeroData.h"
#include "Project/Data/March/ActionData.h"
#include "Project/Data/March/ActionDataSerializer.h"
#include "Project/Data/March/KingdomActionData.h"
#include "Project/Data/March/KingdomActionReqData.h"
#include "Project/Data/Territory/TerritoryData.h"
#include "Project/Data/Territory/TerritoryDataExtractor.h"
#include "Project/Network/Http/Protocol/Family.h"
#include "Project/Network/Http/Protocol/MarchWire.h"

using GLEnum::KingdomActionType;

namespace
{
// Returns the ID of the hero who will govern the town or shrine that the march wins, or -1.
int64_t FutureLordOf(const KingdomActionReqData& march)
{
    const bool gainsHolding = march.m_ActionType == KingdomActionType::Settlement ||
                              (march.m_ActionType == KingdomActionType::Attack && march.m_TargetLandData->IsShrine());
    if (!gainsHolding || !march.MasterHero())
        return -1;
    return march.LordHeroHiredID() >= 0 ? march.LordHeroHiredID() : march.MasterHero()->m_HiredID;
}

void HideOrShow(int64_t actionID)
{
    using enum GLEnum::KingdomInactiveFlag;
    if (const Edit<ActionData> march = AllMarches().FindEnemyData(actionID))
        march->m_InactiveFlag = march->m_InactiveFlag == Active ? InActive : Active;
    User().ActionDataUpdatedCallBack.Raise();
}

// After the player has paid to bring a returning march home at once, adds the march's load to the holding. The reply
// doesn't contain the new counts.
void Refund(const UserInfoData& user, int64_t actionID)
{
    const Edit<TerritoryData> holding = user.CurrTerritoryData();
    const Ptr<ActionData> march = holding ? user.m_KingdomActionData->GetActionData(actionID) : nullptr;
    if (!march || !march->m_StartLandData->IsCurrentTerritory())
        return;
    holding->AddCount(Stock::Gold, march->m_GoldCount);
    holding->AddCount(Stock::Food, march->m_FoodCount);
    holding->AddCount(Stock::Wood, march->m_WoodCount);
    holding->AddCount(Stock::Iron, march->m_IronCount);
    holding->ResCountUpdatedCallBack.Raise();
}

// Updates the holding's shield and the player's waiting times after a march has started. The server's reply doesn't
// contain them.
void BeginWaits(const KingdomActionReqData& march)
{
    UserInfoData& user = EditUser();
    const DateTime now = TimeMgr().ServerTime();
    if (march.IsShieldAction())
        user.ChangeTerritoryState(user.m_CurrTerritoryID, GLEnum::KingdomLandState::Normal, now, 0);
    if (march.IsShrineAttack())
        user.m_ShrineActionTime = now;
    if (march.m_ActionType == KingdomActionType::Settlement)
        user.m_SettlementActionTime = now;
}

void ReadCheck(const Json& reply, UserInfoData& user, const TerritoryDataExtractor& holding)
{
    user.ExtractChatMessageBlock(reply);
    user.ExtractDiaCount(reply);
    user.ExtractSpecialRes(reply);
    user.ExtractReputationData(reply);
    user.ExtractKingdomActionData(reply);
    user.ExtractDispatchingHiredIDData(reply);
    holding.ExtractResourceData(reply);
    holding.ExtractArmUnitData(reply);
    holding.ExtractArmUnitInjuredData(reply);
    holding.ExtractHeroGainedItemDataList(reply);
    // A march may have brought items into the warehouse.
    if (reply.Has("ItemStorageList"))
        holding.ExtractTerritoryStorageDataList(reply);
    holding.ExtractWaitingExplorers(reply);
    holding.ExtractTerritoryHeroList(reply);
    holding.ExtractDispatchHeroList(reply);
    holding.ExtractTotalTradeGoldCountData(reply);
    holding.ExtractKingdomVilCurrCountData(reply);
    // A march may also change the total number of units, the corps, and how many heroes the holding can hire.
    if (reply.Has("TotalArmUnitList"))
        holding.ExtractTerritoryTotaArmUnitList(reply);
    holding.ExtractHeroCorpsList(reply);
    holding.ExtractHiringHeroLineData(reply);
}

// The count of each entry in the warehouse, by the entry's ID.
std::map<int64_t, int> StoredCounts(const TerritoryData& holding)
{
    std::map<int64_t, int> counts;
    for (const auto& [id, stack] : holding.m_ItemStorageDataDict)
        counts[id] = stack->m_ItemCount;
    return counts;
}

// Runs `read`, and then notifies the screens of what is new: items in the warehouse, items that heroes have gained, and
// profit at the trade post.
void ReadAndAnnounceGains(const std::function<void()>& read)
{
    const Ptr<TerritoryData> holding = User().CurrTerritoryData();
    if (!holding)
        return read();
    const std::vector<int64_t> owned = holding->m_ItemGainedDataDict.Keys();
    const std::map<int64_t, int> stored = StoredCounts(*holding);
    const int64_t profit = holding->m_TotalTradeGoldCount;
    read();
    if (holding->m_ItemGainedDataDict.Keys() != owned)
        holding->TerritoryBuildingStatusChangedCallBack.Raise();
    // The menu's mark counts the new items of idle heroes only, so it can also change when a hero comes home.
    HeroNews::Inst().NewItemMark.Raise(holding->IsNewHeroItemInHero(-1));
    if (StoredCounts(*holding) != stored)
        holding->HeroItemDataUpdatedCallBack.Raise();
    if (holding->m_TotalTradeGoldCount != profit)
        holding->NeighborTradeDataUpdatedCallBack.Raise();
}
} // namespace

// ---- Loading marches

void HttpNetworkManager::KingdomActionInfo(int64_t actionID, NetCallBack callBack)
{
    Send(HeaderIDs::KINGDOM_ACTION_INFO, {{"ActionID", actionID}}, callBack,
         [actionID](const Json& reply, KingdomActionInfoCBData&)
         {
             if (const Edit<ActionData> march = AllMarches().GetActionData(actionID))
                 ActionDataSerializer::DoJsonDeserializeActionData(*march, reply, false);
         });
}

void HttpNetworkManager::KingdomActionCheck(NetCallBack callBack, bool isForced)
{
    if (!isForced && RefuseDuplicate(HeaderIDs::KINGDOM_ACTION_CHECK, callBack))
        return;
    Send(HeaderIDs::KINGDOM_ACTION_CHECK, {}, callBack,
         [](const Json& reply, KingdomActionCheckCBData&)
         {
             ReadAndAnnounceGains(
                 [&] { ReadWhole([&](UserInfoData& user, const auto& holding) { ReadCheck(reply, user, holding); }); });
         },
         {.role = Role::News, .bringsMarches = true});
}

void HttpNetworkManager::KingdomActionList(NetCallBack callBack)
{
    Send(HeaderIDs::KINGDOM_ACTION_LIST, {}, callBack,
         [](const Json& reply, KingdomActionListCBData&)
         {
             ReadWhole(
                 [&](UserInfoData& user, const auto&)
                 {
                     user.ExtractChatMessageBlock(reply);
                     user.ExtractKingdomActionData(reply);
                 });
         },
         {.role = Role::News, .bringsMarches = true});
}

// ---- Starting and changing marches

void HttpNetworkManager::KingdomActionStart(const Ptr<KingdomActionReqData>& actionReqData, NetCallBack callBack)
{
    const auto answerAndAnnounce = [=](const Ptr<CommonCBData>& cbData)
    {
        callBack(cbData);
        if (const auto result = cbData.As<KingdomActionStartCBData>(); result && result->ActionResCode == 0)
            AnnounceMarch(actionReqData, "kingdom_action");
    };
    Send(HeaderIDs::KINGDOM_ACTION_START, MarchFields(*actionReqData, FutureLordOf(*actionReqData)), answerAndAnnounce,
         [actionReqData](const Json& reply, KingdomActionStartCBData& result)
         {
             result.ActionResCode = reply.GetInt("ActionResCode");
             ReadMarchStart(reply);
             if (result.ActionResCode == 0)
                 BeginWaits(*actionReqData);
         },
         {.bringsMarches = true});
}

void HttpNetworkManager::KingdomActionBack(int64_t actionID, NetCallBack callBack)
{
    Send(HeaderIDs::KINGDOM_ACTION_BACK, {{"ActionID", actionID}}, callBack,
         [](const Json& reply, KingdomActionBackCBData&) { EditUser().ExtractKingdomActionData(reply); },
         {.bringsMarches = true});
}

void HttpNetworkManager::KingdomActionCancel(int64_t actionID, NetCallBack callBack)
{
    Send(HeaderIDs::KINGDOM_ACTION_CANCEL, {{"ActionID", actionID}}, callBack,
         [actionID](const Json& reply, KingdomActionCancelCBData& result)
         {
             result.ActionResCode = reply.GetInt("ActionResCode");
             ReadWhole(
                 [&](UserInfoData& user, const auto&)
                 {
                     user.ExtractDiaCount(reply);
                     if (result.ActionResCode == 0)
                         Refund(user, actionID);
                     ReadMarches(user, reply);
                 });
         },
         {.bringsMarches = true});
}

void HttpNetworkManager::KingdomActionInactivate(int64_t actionID, NetCallBack callBack)
{
    Send(HeaderIDs::KINGDOM_ACTION_INACTIVATE, {{"ActionID", actionID}}, callBack,
         OWN_CODE(KingdomActionInactivateCBData, InactivateResCode, [actionID] { HideOrShow(actionID); }));
}

// ---- Capturing another lord's heroes

void HttpNetworkManager::DispatchedHeroCapture(int64_t actionID, IDList hiredIDList, NetCallBack callBack)
{
    Send(HeaderIDs::DISPATCHED_HERO_CAPTURE, {{"ActionID", actionID}, {"HiredIDList", hiredIDList}}, callBack,
         [](const Json& answer, DispatchedHeroCaptureCBData& result)
         {
             result.CaptureResCode = answer.GetInt("CaptureResCode");
             // CAPTURE_FAIL means that the hero has escaped.
             const Json reply = TreatAsSuccess(answer, "CaptureResCode", {result.CAPTURE_FAIL});
             ReadWhole(
                 [&](UserInfoData& user, const auto& holding)
                 {
                     holding.ExtractDispatchHeroList(reply);
                     ReadMarches(user, reply);
                 });
         },
         {.bringsMarches = true});
}

void HttpNetworkManager::DispatchedHeroCaptureInfo(int64_t actionID, int64_t hiredID, NetCallBack callBack)
{
    Send(HeaderIDs::DISPATCHED_HERO_CAPTURE_INFO, {{"ActionID", actionID}, {"HiredID", hiredID}}, callBack,
         [](const Json& reply, DispatchedHeroCaptureInfoCBData& result)
         {
             result.InfoResCode = reply.GetInt("InfoResCode");
             if (result.InfoResCode != 0)
                 return;
             result.CaptureProbability = reply.GetFloat("CaptureProbability");
             result.CapturePeriod = reply.GetLong("CapturePeriod");
         });
}
