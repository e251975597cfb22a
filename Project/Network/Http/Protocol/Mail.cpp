#include "Project/Network/Http/Protocol/Mail.h"

#include "Project/Data/Battle/BattleLogInfoData.h"
#include "Project/Data/GLEnum/QuestEndType.h"
#include "Project/Data/Hero/HeroUnitData.h"
#include "Project/Data/Mail/UserMessageData.h"
#include "Project/Data/Territory/TerritoryData.h"
#include "Project/Data/Territory/TerritoryDataExtractor.h"
#include "Project/Network/Http/Protocol/Family.h"

namespace
{
bool HasNewHero(const Ptr<UserMessageData>& mail)
{
    const Ptr<HeroUnitData> hero = mail ? DM::Inst().GetHeroUnitData(mail->MessageHeroID()) : nullptr;
    return hero && !hero->m_IsCollected;
}
} // namespace

void HttpNetworkManager::MessageCount(NetCallBack callBack)
{
    using enum GLEnum::MessageState;
    const auto unread = [] { return std::pair(User().GetMessageCount(New), User().GetMessageCount(Listed)); };
    Send(HeaderIDs::MESSAGE_COUNT, {}, callBack,
         [unread, before = unread()](const Json& reply, MessageCountCBData&)
         {
             // The player may have read a mail since the server counted the unread mails. Then ask again.
             if (unread() != before)
                 return UserInfoData::UpdateMessageCount();
             EditUser().ExtractUserMessageCount(reply);
         },
         {.role = Role::Aside});
}

void HttpNetworkManager::MessageList(int64_t pageIndex, GLEnum::MessageGroupType messageGroupType,
                                     GLEnum::NormalMessageType normalMessageType, NetCallBack callBack)
{
    Send(HeaderIDs::MESSAGE_LIST,
         {{"PageIndex", pageIndex},
          {"MessageGroupType", int(messageGroupType)},
          {"NormalMessageType", int(normalMessageType)}},
         callBack,
         [](const Json& reply, MessageListCBData& result)
         {
             result.CountPerPage = reply.GetInt("CountPerPage");
             result.TotalMessageCount = reply.GetLong("MessageCount");
             EditUser().ExtractUserMessageList(reply);
         });
}

void HttpNetworkManager::MessageDetailInfo(int64_t messageID, int messageKeepFlag, NetCallBack callBack)
{
    Send(HeaderIDs::MESSAGE_DETAIL_INFO, {{"MessageID", messageID}, {"MessageKeepFlag", messageKeepFlag}}, callBack,
         [=](const Json& reply, MessageDetailInfoCBData&)
         { EditUser().ExtractUserMessageDetailInfo(messageID, reply); });
}

void HttpNetworkManager::MessageGift(int64_t messageID, int messageKeepFlag, NetCallBack callBack)
{
    Send(HeaderIDs::MESSAGE_GIFT, {{"MessageID", messageID}, {"MessageKeepFlag", messageKeepFlag}}, callBack,
         [=](const Json& reply, MessageGiftCBData& result)
         {
             const auto readItems = [&](const TerritoryDataExtractor& holding)
             {
                 holding.ExtractItemUsingDataListOnly(reply);
                 holding.ExtractHeroItemDataList(reply);
             };
             TerritoryDataExtractor::Rehearse(readItems);
             result.GiftResCode = reply.GetInt("GiftResCode");
             if (result.GiftResCode == MessageGiftCBData::GIFT_SUCCESS)
             {
                 result.HiredLogID = reply.GetLong("HiredLogID");
                 result.IsNewHero = HasNewHero(User().FindMessage(messageID));
                 EditUser().ExtractUserMessageGiftReceive(messageID);
                 // The mail may no longer count as unread after its gift was taken. So ask for the number of unread
                 // mails again.
                 UserInfoData::UpdateMessageCount();
             }
             readItems(DM::Inst().TerritoryDataExtractor());
             if (const Ptr<TerritoryData> holding = CurrTerritory())
                 holding->SetNewHeroItemUIData();
         },
         {.deeds = {QuestEndType::HeroCount, QuestEndType::HiredHeroGrade, QuestEndType::CollectedHeroGrade,
                    QuestEndType::TradeItemCount, QuestEndType::TerritoryItemCount}});
}

void HttpNetworkManager::MessageGiftResell(int64_t messageID, int messageKeepFlag, NetCallBack callBack)
{
    Send(HeaderIDs::MESSAGE_GIFT_RESELL, {{"MessageID", messageID}, {"MessageKeepFlag", messageKeepFlag}}, callBack,
         [=](const Json& reply, MessageGiftResellCBData& result)
         {
             using Result = MessageGiftResellCBData;
             const int code = result.ResellResCode = reply.GetInt("ResellResCode");
             EditUser().ExtractDiaCount(reply);
             const Edit<UserMessageData> mail = User().FindMessage(messageID);
             if (mail && (code == Result::RESELL_SUCCESS || code == Result::RESELL_FAIL_NOREWARD ||
                          code == Result::RESELL_FAIL_ALREADY))
             {
                 mail->SetGiftReceived();
                 UserInfoData::UpdateMessageCount();
             }
         });
}

void HttpNetworkManager::MessageBattleLogInfo(int64_t logID, int messageKeepFlag, GLEnum::BattleResultType result,
                                              NetCallBack callBack)
{
    Send(HeaderIDs::MESSAGE_BATTLE_LOG_INFO, {{"LogID", logID}, {"MessageKeepFlag", messageKeepFlag}}, callBack,
         [=](const Json& reply, MessageBattleLogInfoCBData&)
         { DM::Inst().BattleLogDataExtractor().ExtractBattleLogInfoData(logID, result, reply); });
}

void HttpNetworkManager::MessageSend(const std::string& targetNickName, const std::string& title,
                                     const std::string& contents, NetCallBack callBack)
{
    Send(HeaderIDs::MESSAGE_SEND,
         {{"TargetNickName", targetNickName}, {"MessageTitle", title}, {"MessageContents", contents}}, callBack,
         [](const Json& reply, MessageSendCBData& result)
         {
             result.SendResCode = reply.GetInt("SendResCode");
             if (Tells(reply, "MessageEndTime"))
                 EditUser().ExtractChatMessageBlock(reply);
         },
         {.deeds = {QuestEndType::MsgSendSameKingdomCount}});
}

void HttpNetworkManager::MessageDelete(IDList messageIDList, int messageKeepFlag, NetCallBack callBack)
{
    Send(HeaderIDs::MESSAGE_DELETE, {{"MessageIDList", messageIDList}, {"MessageKeepFlag", messageKeepFlag}}, callBack,
         [messageIDList](const Json& reply, MessageDeleteCBData& result)
         {
             result.DeleteResCode = reply.GetInt("DeleteResCode");
             if (Tells(reply, "MessageCountList"))
                 EditUser().ExtractUserMessageCount(reply);
             if (result.DeleteResCode == MessageDeleteCBData::DELETE_SUCCESS)
                 EditUser().ExtractDeleteUserMessageList(messageIDList);
         });
}

void HttpNetworkManager::MessageKeepList(NetCallBack callBack)
{
    Send(HeaderIDs::MESSAGE_KEEP_LIST, {}, callBack,
         [](const Json& reply, MessageKeepListCBData&) { EditUser().ExtractKeepingMessageList(reply); });
}

void HttpNetworkManager::MessageKeep(int64_t messageID, NetCallBack callBack)
{
    Send(HeaderIDs::MESSAGE_KEEP, {{"MessageID", messageID}}, callBack,
         OWN_CODE(MessageKeepCBData, KeepResCode, [=] { EditUser().ExtractKeepingMessage(messageID); }));
}

void HttpNetworkManager::MessageForwarding(int targetType, const std::string& targetValue, int64_t messageID,
                                           int messageKeepFlag, NetCallBack callBack)
{
    Send(HeaderIDs::MESSAGE_FOWARDING,
         {{"TargetType", targetType},
          {"TargetValue", targetValue},
          {"MessageID", messageID},
          {"MessageKeepFlag", messageKeepFlag}},
         callBack, OWN_CODE(MessageForwardingCBData, ForwardingResCode));
}
