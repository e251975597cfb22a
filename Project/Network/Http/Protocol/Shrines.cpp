#include "Project/Network/Http/Protocol/Shrines.h"

#include "Project/Data/Quest/UserQuestData.h"
#include "Project/Data/Shrine/ShrineExplorationInfoData.h"
#include "Project/Data/Territory/Tasks.h"
#include "Project/Data/Territory/TerritoryData.h"
#include "Project/Data/Territory/TerritoryDataExtractor.h"
#include "Project/Data/Territory/TerritoryDataSerializer.h"
#include "Project/Network/Http/Protocol/Family.h"

namespace
{
// Reads the reply to a request that ends a mission of a shrine's quest. The reply may start the next mission, so the
// finished mission is looked up first.
void EndQuest(int64_t orderedID, bool isDone, const Json& reply)
{
    const auto readHolding = [&](const TerritoryDataExtractor& holding)
    {
        if (isDone)
        {
            // The reply may lack "LandID" if that is 0, so look for the building.
            if (reply.Has("BuildingLevel"))
                holding.ExtractLandData(reply.GetEnum<GLEnum::TerritoryLandIndex>("LandID"), reply);
            holding.TerritoryBuildingStatusChanged();
        }
        holding.ExtractItemUsingDataListOnly(reply);
    };
    TerritoryDataExtractor::Rehearse(readHolding);
    const Ptr<UserQuestData> quest = User().GetShrineQuestData(orderedID);
    const Ptr<QuestMissionData> mission = quest ? quest->MissionData() : nullptr;

    EditUser().ExtractShrineQuestEndData(orderedID, reply);
    if (isDone && mission)
        EditUser().ExtractCommonRewardData(mission->GetCommonRewardDataList());
    readHolding(DM::Inst().TerritoryDataExtractor());
}

using Party = Edit<ShrineExplorationInfoData>;

Party PartyOf(int64_t explorationID)
{
    return CurrTerritory() ? CurrTerritory()->GetShrineExplorationInfoData(explorationID) : nullptr;
}

void NameLeader(const Party& party, const Ptr<TerritoryHeroData>& hero, int hellgateLevel)
{
    if (party->m_MasterHiredID == -1)
        party->m_CheckTime = TimeMgr().ServerTime();
    party->SetLeaderHeroData(hero);
    party->m_HellgateBuildingLevel = hellgateLevel;
}

// Removes the player's own hero from an exploration.
void LeaveParty(int64_t explorationID)
{
    if (!CurrTerritory())
        return;
    Edit(CurrTerritory())->RemoveHeroShrineExpData(explorationID);
    CurrTerritory()->HeroDataUpdatedCallBack.Raise();
}
} // namespace

// ---- Shrine taxes

void HttpNetworkManager::SetShrineTaxRate(float taxRate, NetCallBack callBack)
{
    Send(HeaderIDs::SHRINE_TAXRATE, {{"TaxRate", taxRate}}, callBack,
         [=](const Json& reply, SetShrineTaxRateCBData& result)
         {
             result.ChangeResCode = reply.GetInt("ChangeResCode");
             if (result.ChangeResCode != 0 || !CurrTerritory())
                 return;
             Edit(CurrTerritory())->m_KingdomTaxRateUpdateTime = GetTime(reply, "KingdomTaxRateUpdateTime");
             Edit(CurrTerritory())->m_KingdomTaxRate = taxRate;
         });
}

void HttpNetworkManager::ShrineTradeTaxList(NetCallBack callBack)
{
    Send(HeaderIDs::SHRINE_TAX_LIST, {}, callBack,
         [](const Json& reply, CommonCBData&)
         { DM::Inst().TerritoryDataExtractor().ExtractNeighborTaxDataList(reply); });
}

void HttpNetworkManager::ShrineTradeTaxReceive(int64_t taxTerritoryID, NetCallBack callBack)
{
    Send(HeaderIDs::SHRINE_TAX_RECEIVE, {{"TaxTerritoryID", taxTerritoryID}}, callBack,
         [](const Json& reply, ShrineTradeTaxReceiveCBData& result)
         {
             result.ReceiveResCode = reply.GetInt("ReceiveResCode");
             if (result.ReceiveResCode != 0)
                 return;
             result.TaxGoldCount = reply.GetLong("TaxGoldCount");
             DM::Inst().TerritoryDataExtractor().ExtractResourceData(reply);
         });
}

// ---- The shrine's notice

void HttpNetworkManager::SetShrineNotice(const std::string& notice, NetCallBack callBack)
{
    Send(HeaderIDs::SHRINE_NOTICE, {{"Notice", notice}}, callBack,
         [=](const Json& reply, SetShrineNoticeCBData& result)
         {
             result.ChangeResCode = reply.GetInt("ChangeResCode");
             EditUser().ExtractDiaCount(reply);
             if (result.ChangeResCode == 0 && CurrTerritory())
                 Edit(CurrTerritory())->m_KingdomNotice = notice;
         });
}

// ---- Paid advertisement for the kingdom

void HttpNetworkManager::SetShrineMessage(const std::string& message, NetCallBack callBack)
{
    Send(HeaderIDs::SHRINE_MESSAGE, {{"Message", message}}, callBack,
         [=](const Json& reply, SetShrineMessageCBData& result)
         {
             result.ChangeResCode = reply.GetInt("ChangeResCode");
             EditUser().ExtractDiaCount(reply);
             if (result.ChangeResCode == 0 && CurrTerritory())
                 Edit(CurrTerritory()->m_PromotionData)->StartPromotion(message);
         });
}

void HttpNetworkManager::ShrineMessageInfo(NetCallBack callBack)
{
    Send(HeaderIDs::SHRINE_MESSAGE_INFO, {}, callBack,
         [](const Json& reply, CommonCBData&) { DM::Inst().TerritoryDataExtractor().ExtractPromotionData(reply); });
}

void HttpNetworkManager::ShrineMessageDelay(NetCallBack callBack)
{
    Send(HeaderIDs::SHRINE_MESSAGE_DELAY, {}, callBack,
         [](const Json& reply, ShrineMessageDelayCBData& result)
         {
             result.DelayResCode = reply.GetInt("DelayResCode");
             EditUser().ExtractDiaCount(reply);
             if (result.DelayResCode == 0 && CurrTerritory())
                 Edit(CurrTerritory()->m_PromotionData)->AddPromotionExtension();
         });
}

void HttpNetworkManager::ShrineMessageDelete(NetCallBack callBack)
{
    Send(HeaderIDs::SHRINE_MESSAGE_DELETE, {}, callBack,
         OWN_CODE(ShrineMessageDeleteCBData, DeleteResCode,
                  []
                  {
                      if (CurrTerritory())
                          Edit(CurrTerritory()->m_PromotionData)->ResetPromoData();
                  }));
}

void HttpNetworkManager::ShrineMessageChange(const std::string& message, NetCallBack callBack)
{
    Send(HeaderIDs::SHRINE_MESSAGE_EDIT, {{"Message", message}}, callBack,
         [=](const Json& reply, ShrineMessageChangeCBData& result)
         {
             result.ChangeResCode = reply.GetInt("ChangeResCode");
             EditUser().ExtractDiaCount(reply);
             if (result.ChangeResCode == 0 && CurrTerritory())
                 Edit(CurrTerritory()->m_PromotionData)->EditPromotionMessage(message);
         });
}

// ---- Shrine quests

void HttpNetworkManager::ShrineQuestList(NetCallBack callBack)
{
    Send(HeaderIDs::SHRINE_QUEST_LIST, {}, callBack,
         [](const Json& reply, CommonCBData&) { EditUser().ExtractShrineQuestList(reply); }, {.role = Role::News});
}

void HttpNetworkManager::ShrineQuestProgressOrder(int64_t orderedID, NetCallBack callBack)
{
    Send(HeaderIDs::SHRINE_QUEST_PROGRESS_ORDER, {{"OrderedID", orderedID}}, callBack,
         [=](const Json& reply, ShrineQuestProgressOrderCBData& result)
         {
             result.QuestResCode = reply.GetInt("QuestResCode");
             EditUser().ExtractShrineQuestData(orderedID, reply);
         });
}

void HttpNetworkManager::ShrineQuestProgressEnd(int64_t orderedID, NetCallBack callBack)
{
    Send(HeaderIDs::SHRINE_QUEST_PROGRESS_END, {{"OrderedID", orderedID}}, callBack,
         [=](const Json& reply, ShrineQuestProgressEndCBData& result)
         {
             result.QuestResCode = reply.GetInt("QuestResCode");
             if (result.QuestResCode == 0)
                 result.HiredLogID = reply.GetLong("HiredLogID");
             EndQuest(orderedID, result.QuestResCode == 0, reply);
         });
}

// ---- Shrine explorations

void HttpNetworkManager::ShrineExplorationList(NetCallBack callBack)
{
    Send(HeaderIDs::SHRINE_EXPLORATION_LIST, {}, callBack,
         [](const Json& reply, CommonCBData&)
         {
             if (CurrTerritory())
                 TerritoryDataSerializer::JsonDeserializeShrineExplorationData(reply, *Edit(CurrTerritory()));
         },
         {.role = Role::News});
}

void HttpNetworkManager::ShrineExplorationInvite(int inviteType, int64_t explorationID, IDList inviteUserIDList,
                                                 NetCallBack callBack)
{
    Send(HeaderIDs::SHRINE_EXPLORATION_INVITE,
         {{"InviteType", inviteType}, {"ExplorationID", explorationID}, {"InviteUserIDList", inviteUserIDList}},
         callBack,
         OWN_CODE(ShrineExplorationInviteCBData, InviteResCode,
                  [=]
                  {
                      if (const Party party = PartyOf(explorationID))
                          party->m_InviteTime = TimeMgr().ServerTime();
                  }));
}

void HttpNetworkManager::ShrineExpInvitationApprove(int64_t explorationID, int64_t hiredID, bool isApproveFlag,
                                                    bool isHeroMasterFlag, NetCallBack callBack)
{
    Send(HeaderIDs::SHRINE_EXPINVITATION_APPROVE,
         {{"ExplorationID", explorationID},
          {"HiredID", hiredID},
          {"ApproveFlag", isApproveFlag},
          {"HeroMasterFlag", isHeroMasterFlag}},
         callBack,
         [=](const Json& reply, ShrineExpInvitationApproveCBData& result)
         {
             result.ApproveResCode = reply.GetInt("ApproveResCode");
             result.HiredID = hiredID;
             result.IsApproveFlag = isApproveFlag;
             if (result.ApproveResCode != 0)
                 return;
             const int level = isHeroMasterFlag ? reply.GetInt("HellgateBuildingLevel") : 0;
             if (const Edit<TerritoryData> holding = CurrTerritory())
             {
                 TerritoryDataSerializer::JsonDeserializeHeroShrineExpData(reply, *holding);
                 if (const Party party = PartyOf(explorationID); party && isHeroMasterFlag)
                     NameLeader(party, holding->GetHeroData(hiredID), level);
                 holding->HeroDataUpdatedCallBack.Raise();
             }
             EditUser().EndMailedRequest(GLEnum::MessageReqType::ShrineExplore, explorationID);
         });
}

void HttpNetworkManager::ShrineExpMemberDelete(int64_t explorationID, bool shrineOwnerFlag, IDList hiredIDList,
                                               NetCallBack callBack)
{
    Send(HeaderIDs::SHRINE_EXPMEMBER_DELETE,
         {{"ExplorationID", explorationID}, {"ShrineOwnerFlag", shrineOwnerFlag}, {"HiredIDList", hiredIDList}},
         callBack,
         OWN_CODE(ShrineExpMemberDeleteCBData, DeleteResCode,
                  [=]
                  {
                      // Without this flag, the request withdraws the player's own hero.
                      if (!shrineOwnerFlag)
                          LeaveParty(explorationID);
                  }));
}

void HttpNetworkManager::ShrineExpMemberChoice(int64_t explorationID, IDList hiredIDList, NetCallBack callBack)
{
    Send(HeaderIDs::SHRINE_EXPLORATION_MEMBER_CHOICE, {{"ExplorationID", explorationID}, {"HiredIDList", hiredIDList}},
         callBack, OWN_CODE(ShrineExpMemberChoiceCBData, ChoiceResCode));
}

void HttpNetworkManager::ShrineExplorationStart(int64_t explorationID, NetCallBack callBack)
{
    Send(HeaderIDs::SHRINE_EXPLORATION_START, {{"ExplorationID", explorationID}}, callBack,
         [=](const Json& reply, ShrineExplorationStartCBData& result)
         {
             result.StartResCode = reply.GetInt("StartResCode");
             if (result.StartResCode != 0)
                 return;
             result.EndTime = GetTime(reply, "EndTime");
             if (CurrTerritory())
                 Edit(CurrTerritory())->UpdateHeroShrineExpEndTimeData(explorationID, result.EndTime);
         });
}

void HttpNetworkManager::ShrineExplorationReward(int64_t explorationID, NetCallBack callBack)
{
    Send(HeaderIDs::SHRINE_EXPLORATION_REWARD, {{"ExplorationID", explorationID}}, callBack,
         OWN_CODE(ShrineExplorationRewardCBData, RewardResCode,
                  []
                  {
                      UserInfoData::UpdateMessageCount();
                      if (CurrTerritory())
                          CurrTerritory()->HeroDataUpdatedCallBack.Raise();
                  }));
}

void HttpNetworkManager::ShrineExplorationCancel(int64_t explorationID, NetCallBack callBack)
{
    Send(HeaderIDs::SHRINE_EXPLORATION_CANCEL, {{"ExplorationID", explorationID}}, callBack,
         OWN_CODE(ShrineExplorationCancelCBData, CancelResCode, [=] { LeaveParty(explorationID); }));
}
