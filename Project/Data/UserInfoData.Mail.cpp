#include "Project/Data/UserInfoData.h"
#include "Project/Data/Common/ReplyReading.h"
#include "Project/Data/Current.h"
#include "Project/Data/Edit.h"
#include "Project/Data/Mail/UserMessageData.h"
#include "Project/Data/Territory/TerritoryData.h"
#include "Project/Global/Managers/Time/TimeManager.h"

using namespace GLEnum;
using MessageList = UserInfoData::MessageList;

namespace
{
constexpr std::string_view ADD_KEPT = "UserInfoData::AddKeepingMessageData";

Store<int64_t, UserMessageData> ReadMessages(const Json& reply, std::string_view who)
{
    return ReadStore<UserMessageData>(reply, "MessageList", &UserMessageData::m_MessageID, who);
}

// The holding keeps only the time of the newest open family request. If the request in this mail was that one and has
// been answered, clears this time. The next reply about the holding tells whether other lords are waiting.
void ForgetAnsweredFamilyRequest(const UserMessageData& mail)
{
    const Edit<TerritoryData> holding = CurrTerritory();
    if (holding && mail.m_RequestType == MessageReqType::ReqFamily && !mail.AwaitsAnswer() &&
        mail.m_CreatedTime == holding->m_LastReqFamilyTime)
        holding->m_LastReqFamilyTime = {};
}
} // namespace

Ptr<UserMessageData> UserInfoData::GetUserMessageData(int64_t messageID) const
{
    return m_UserMessageDataDict.Get(messageID, "UserInfoData::GetUserMessageData");
}

Ptr<UserMessageData> UserInfoData::GetKeepingMessageData(int64_t messageID) const
{
    return m_KeepingMessageDataDict.Get(messageID, "UserInfoData::GetKeepingMessageData");
}

Ptr<UserMessageData> UserInfoData::FindMessage(int64_t messageID) const
{
    return HasUserMessageData(messageID) ? GetUserMessageData(messageID) : m_KeepingMessageDataDict.Get(messageID);
}

MessageList UserInfoData::GetUserMessageDataList() const
{
    return WithDates(Sorted(m_UserMessageDataDict.Values()));
}

MessageList UserInfoData::WithDates(const MessageList& mails)
{
    MessageList rows;
    DateTime before;
    for (const Ptr<UserMessageData>& mail : mails)
    {
        if (!before.IsNone() && TimeMgr().DateDayDiff(before, mail->m_CreatedTime))
            rows.push_back(UserMessageData::DateSeparator(mail->m_CreatedTime));
        rows.push_back(mail);
        before = mail->m_CreatedTime;
    }
    return rows;
}

MessageList UserInfoData::GetKeepingMessageDataList() const
{
    return Sorted(m_KeepingMessageDataDict.Values());
}

Ptr<UserMessageData> UserInfoData::GetNextUserMessageData(MessageKeepFlag keepFlag, int64_t messageID,
                                                          bool isNext) const
{
    if (!IsMember(keepFlag))
        return nullptr;
    const auto& box = keepFlag == MessageKeepFlag::Keep ? m_KeepingMessageDataDict : m_UserMessageDataDict;
    const MessageList mails = Sorted(box.Values());
    // A mail that is no longer in the box counts as the first.
    const auto place = box.Contains(messageID) ? std::ranges::find(mails, box.Get(messageID)) - mails.begin() : 0;
    const auto neighbour = isNext ? place + 1 : place - 1;
    return neighbour >= 0 && neighbour < std::ssize(mails) ? mails[size_t(neighbour)] : nullptr;
}

void UserInfoData::EndMailedRequest(MessageReqType type, int64_t about)
{
    for (const auto* box : {&m_UserMessageDataDict, &m_KeepingMessageDataDict})
        for (const auto& [messageID, mail] : *box)
            if (mail->m_RequestType == type && mail->m_RequestValue1 == about)
            {
                Edit(mail)->m_RequestValue1 = -1;
                ForgetAnsweredFamilyRequest(*mail);
            }
    // An answered mail may count as read although the player never opened it. So ask for the number of unread mails.
    UpdateMessageCount();
}

// ---- Mail counts

int UserInfoData::GetMessageCount(MessageGroupType group, MessageType type, MessageState state) const
{
    const auto found = m_UserMessageCountDict.find({group, type, state});
    return found == m_UserMessageCountDict.end() ? 0 : found->second;
}

int UserInfoData::GetMessageCount(MessageGroupType group, MessageState state) const
{
    int64_t sum = 0;
    for (const auto& [kind, count] : m_UserMessageCountDict)
        if (std::get<MessageGroupType>(kind) == group && std::get<MessageState>(kind) == state)
            sum += count;
    return int(sum);
}

int UserInfoData::GetMessageCount(MessageState state) const
{
    int64_t sum = 0;
    for (const auto& [kind, count] : m_UserMessageCountDict)
        if (std::get<MessageState>(kind) == state)
            sum += count;
    return int(sum);
}

UserInfoData::MessageCounts UserInfoData::ReadMessageCounts(const Json& reply)
{
    MessageCounts counts;
    for (const Json& entry : reply.GetList("MessageCountList"))
        counts[{entry.GetEnum<MessageGroupType>("MessageGroupType"), entry.GetEnum<MessageType>("MessageType"),
                entry.GetEnum<MessageState>("MessageState")}] = entry.GetInt("MessageCount");
    return counts;
}

void UserInfoData::SetMessageCounts(MessageCounts counts)
{
    m_UserMessageCountDict = std::move(counts);
    UserMessageCountUpdatedCallBack.Raise();
}

// ---- Reading mail from server replies

void UserInfoData::ExtractUserMessageCount(const Json& reply)
{
    SetMessageCounts(ReadMessageCounts(reply));
}

void UserInfoData::ExtractUserMessageList(const Json& reply)
{
    Store<int64_t, UserMessageData> page = ReadMessages(reply, "UserInfoData::AddUserMessageData");
    ExtractUserMessageCount(reply);
    m_UserMessageDataDict = std::move(page);
    UserMessageListUpdatedCallBack.Raise();
}

void UserInfoData::ExtractUserMessageDetailInfo(int64_t messageID, const Json& reply)
{
    MessageCounts counts = ReadMessageCounts(reply);
    if (const Edit<UserMessageData> mail = FindMessage(messageID))
    {
        mail->ExtractDetailInfo(reply);
        ForgetAnsweredFamilyRequest(*mail);
    }
    SetMessageCounts(std::move(counts));
}

void UserInfoData::ExtractKeepingMessageList(const Json& reply)
{
    m_KeepingMessageDataDict = ReadMessages(reply, ADD_KEPT);
    for (const auto& [messageID, mail] : m_KeepingMessageDataDict)
    {
        Edit(mail)->m_MessageKeepFlag = MessageKeepFlag::Keep;
        // The client's inbox may still contain this mail, if an earlier reply was lost.
        RemoveUserMessageData(messageID);
    }
    UserMessageListUpdatedCallBack.Raise();
}

void UserInfoData::ExtractDeleteUserMessageList(const std::vector<int64_t>& messageIDList)
{
    for (const int64_t messageID : messageIDList)
    {
        RemoveUserMessageData(messageID);
        RemoveKeepingMessageData(messageID);
    }
    UserMessageListUpdatedCallBack.Raise();
}

void UserInfoData::ExtractKeepingMessage(int64_t messageID)
{
    const Edit<UserMessageData> mail = GetUserMessageData(messageID);
    if (!mail)
        return;
    mail->m_MessageKeepFlag = MessageKeepFlag::Keep;
    m_KeepingMessageDataDict.Add(messageID, mail, ADD_KEPT);
    RemoveUserMessageData(messageID);
    UserMessageListUpdatedCallBack.Raise();
}

void UserInfoData::ExtractUserMessageGiftReceive(int64_t messageID)
{
    const Edit<UserMessageData> mail = FindMessage(messageID);
    if (!mail)
        return;
    ExtractCommonRewardData(mail->GetCommonRewardDataList());
    mail->SetGiftReceived();
}

// ---- Bans from chat and mail

void UserInfoData::ExtractChatMessageBlock(const Json& reply)
{
    const DateTime chatting = GetTime(reply, "ChattingEndTime");
    const DateTime message = GetTime(reply, "MessageEndTime");
    if (chatting == m_ChattingEndTime && message == m_MessageEndTime)
        return;
    m_ChattingEndTime = chatting;
    m_MessageEndTime = message;
    ChatAndMessageBlockUpdateCallBack.Raise();
}

bool UserInfoData::CanChatting() const
{
    return m_ChattingEndTime <= TimeMgr().ServerTime();
}

bool UserInfoData::CanMessage() const
{
    return m_MessageEndTime <= TimeMgr().ServerTime();
}
