#include "Project/Global/Managers/Chatting/ChattingManager.h"

#include "Engine/Core/Format.h"
#include "Engine/Core/Log.h"
#include "Project/Data/Chat/ChattingMessageData.h"
#include "Project/Data/ConfigData.h"
#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Data/Guild/GuildData.h"
#include "Project/Data/Guild/MyGuildData.h"
#include "Project/Data/Territory/TerritoryData.h"
#include "Project/Data/UserInfoData.h"
#include "Project/Global/Build.h"
#include "Project/Global/CLConst.h"
#include "Project/Global/ISO3166Util.h"
#include "Project/Global/Managers/LocalString/StringUtil.h"
#include "Project/Global/Managers/LocalString/Words.h"
#include "Project/Global/Managers/Manager.h"
#include "Project/Global/Managers/Network/HttpNetworkManager.h"

using enum GLEnum::ChattingMessageType;

namespace
{
constexpr int64_t NO_CHANNEL = -1;

const ConfigData& Settings()
{
    return DM::Inst().ConfigData();
}

// The fourth channel, for players from the same country, doesn't count here.
bool IsAMainChannelOn()
{
    return Settings().ChatCommonOn() || Settings().ChatKingdomOn() || Settings().ChatGuildOn();
}

int64_t GetCurrKingdomIDForChatData()
{
    const Ptr<TerritoryData> holding = CurrTerritory();
    return holding ? holding->m_KingdomID : NO_CHANNEL;
}

int64_t GetCurrGuildIDForChatData()
{
    const GuildData& guilds = Guilds();
    return guilds.HasJoinedGuild() ? guilds.MyGuild()->m_GuildID : NO_CHANNEL;
}
} // namespace

struct ChattingManager::Batch
{
    Batch(std::string name, const Json& entry) : channel(std::move(name))
    {
        isKnown = ChattingData::GroupToChattingGroup(channel) != GLEnum::ChattingChannel::None;
        if (isKnown)
            for (const Json& row : entry.GetList("MessageList"))
                messages.emplace_back(row);
    }

    std::string channel;
    bool isKnown;
    std::vector<ChattingData::Message> messages;
};

void ChattingManager::Init()
{
    m_UserCountryInfo = Build::DeviceCountryCode();
    LoadBlackListData();
    Guilds().MyGuildDataResetCallBack.Add(HANDLER(OnGuildChanged));
    Guilds().MyGuildDataChangeCallBack.Add(HANDLER(OnGuildChanged));
}

// ---- Polling the chat server

void ChattingManager::SettingComplete(const Configuration& config)
{
    m_Config = config;
    m_Polling.Stop();
    m_Polling = StartRoutine(CheckChatting());
}

void ChattingManager::SetIsLoggedInToChatServer(bool loggedIn)
{
    m_IsLoggedInToChatServer = loggedIn;
    m_Polling.Stop();
    m_ChatMsgDict.clear();
    m_LastMessageType = None;
}

bool ChattingManager::IsConnected() const
{
    return m_Config.IsChatServerAvailable && m_IsLoggedInToChatServer;
}

bool ChattingManager::IsChattingAvailable() const
{
    return IsConnected() && IsAMainChannelOn();
}

float ChattingManager::UpdateInterval() const
{
    return std::min(m_UpdateInterval, m_IsChatPopupOpened ? m_Config.ChatUpdateInterval : m_Config.PrevUpdateInterval);
}

Routine ChattingManager::CheckChatting()
{
    while (IsConnected())
    {
        if (!m_IsMessageListUpdating && m_UpdateTimer > UpdateInterval())
        {
            m_IsMessageListUpdating = true;
            m_UpdateTimer = 0;
            RequestMessageList();
        }
        co_await Seconds(1);
        ++m_UpdateTimer;
    }
}

// ---- Chat channels

std::vector<GLEnum::ChattingMessageType> ChattingManager::ChannelsOn()
{
    std::vector<MessageType> channels;
    for (const auto& [channel, isOn] : {std::pair(Common, Settings().ChatCommonOn()),
                                        {Kingdom, Settings().ChatKingdomOn()},
                                        {Guild, Settings().ChatGuildOn()},
                                        {Country, Settings().ChatCountryOn()}})
        if (isOn)
            channels.push_back(channel);
    return channels;
}

GLEnum::ChattingMessageType ChattingManager::FirstChannel() const
{
    if (!IsAMainChannelOn())
        return None;
    const std::vector<MessageType> channels = ChannelsOn();
    const auto own = std::ranges::find_if(channels, [this](MessageType type) { return HasChannel(type); });
    return own != channels.end() ? *own : Settings().ChatCurrentType();
}

void ChattingManager::UpdateChattingStateFromConfig()
{
    if (!IsAMainChannelOn())
        m_ChatMsgDict.clear();
    SetCurrentMessageType(FirstChannel());
    TellMessagesChanged();
}

void ChattingManager::SetCurrentMessageType(MessageType type)
{
    m_LastMessageType = type;
    UpdateMessageList();
}

void ChattingManager::UpdateMessageList()
{
    if (m_LastMessageType != None)
        RequestMessageList();
}

void ChattingManager::OnHoldingChanged()
{
    if (m_LastMessageType == Kingdom)
        RequestMessageList();
}

// If the player has left the guild whose chat is the current channel, switches to `FirstChannel`.
void ChattingManager::OnGuildChanged()
{
    if (m_LastMessageType != Guild || HasChannel(Guild))
        return;
    SetCurrentMessageType(FirstChannel());
    TellMessagesChanged();
}

// ---- The player's new name in older messages

// After the player has changed their name, puts the new name on their older messages.
void ChattingManager::RenameOwnLines()
{
    const std::string former = std::exchange(m_PlayerName, User().m_NickName);
    // Notices have no sender, so an empty name would match them.
    if (former.empty() || former == m_PlayerName)
        return;
    for (auto& [channel, messages] : m_ChatMsgDict)
        for (auto& [id, message] : messages)
            if (message.m_UserNickName == former)
                message.m_UserNickName = m_PlayerName;
}

// ---- Requesting new messages

void ChattingManager::RequestMessageList()
{
    if (User().m_UserID == 0)
        return ChatMessageListCallBack();
    RenameOwnLines();
    std::vector<ChattingReqData> channels;
    // The personal channel is read even if the player has switched the chat off, since it reports changes to marches.
    for (const MessageType type : {Common, Kingdom, Guild, Country, Personal})
        if (HasChannel(type) && (IsAMainChannelOn() || type == Personal))
            channels.push_back({GetChannel(type), GetLastMsgID(type)});
    HttpNetMgr().ChatMessageList(channels, HANDLER(ChatMessageListCallBack));
}

// ---- Reading messages from server replies

void ChattingManager::ExtractMessageData(const Json& reply)
{
    std::vector<Batch> batches;
    for (const Json& entry : reply.GetList("ChattingDataList"))
        batches.emplace_back(entry.GetString("ChattingChannel"), entry);
    TakeBatches(batches, GetChannel(m_LastMessageType));
}

void ChattingManager::ExtractMessageData(const std::string& channel, const Json& reply)
{
    TakeBatches({Batch(channel, reply)}, channel);
}

void ChattingManager::TakeBatches(const std::vector<Batch>& batches, const std::string& seenChannel)
{
    bool hasNews = false;
    for (const Batch& batch : batches)
    {
        if (batch.isKnown)
            StoreBatch(batch);
        hasNews |= !batch.messages.empty();
    }
    m_UpdateInterval = hasNews ? UPDATE_MIN_INTERVAL : m_UpdateInterval + UPDATE_GAP_INTERVAL;
    SetSeen(seenChannel);
    TellMessagesChanged();
}

// The ID of the newest message is kept in the settings, because after a restart the server sends some messages again.
// Their actions (`RegAction`) must not run a second time.
void ChattingManager::StoreBatch(const Batch& batch)
{
    const ConfigData::Long lastTaken = Settings().ChatLastID(batch.channel);
    std::set<MessageClass> newClasses;
    for (const ChattingData::Message& message : batch.messages)
    {
        if (!m_ChatMsgDict[batch.channel].emplace(message.m_MessageID, message).second)
            Log::Warning(Format("ChattingManager::ExtractMessageData already MessageID : {0}", message.m_MessageID));
        else if (message.m_MessageID > lastTaken())
            newClasses.insert(message.m_MessageClass);
    }
    for (const MessageClass messageClass : newClasses)
        if (const auto actions = m_Actions.find(messageClass); actions != m_Actions.end())
            actions->second.Raise();
    lastTaken.Set(GetLastMsgID(batch.channel));
}

void ChattingManager::TellMessagesChanged() const
{
    ChatMessageListUpdatedCallBack.Raise();
    ChatMessageCountUpdatedCallBack.Raise();
}

// ---- Channel names on the chat server

int64_t ChattingManager::GetChannelNumber(MessageType msgType) const
{
    switch (msgType)
    {
    case Kingdom: return GetCurrKingdomIDForChatData();
    case Guild: return GetCurrGuildIDForChatData();
    case Country: return ISO3166Util::NumericIsoCode(m_UserCountryInfo);
    case Personal: return User().m_UserID;
    default: return 0;
    }
}

bool ChattingManager::HasChannel(MessageType msgType) const
{
    return GetChannelNumber(msgType) != NO_CHANNEL;
}

std::string ChattingManager::GetChannel(MessageType msgType) const
{
    return ChattingData::MakeChannel(msgType, GetChannelNumber(msgType));
}

// ---- Loaded messages of each channel

int64_t ChattingManager::GetLastMsgID(const std::string& channel) const
{
    const auto messages = m_ChatMsgDict.find(channel);
    return messages != m_ChatMsgDict.end() ? messages->second.rbegin()->first : -1;
}

Ptr<ChattingMessageData> ChattingManager::GetLastMessageData()
{
    if (m_LastMessageType == None)
        m_LastMessageType = FirstChannel();
    return GetLastMessageData(m_LastMessageType);
}

Ptr<ChattingMessageData> ChattingManager::GetLastMessageData(MessageType messageType) const
{
    const auto messages = m_ChatMsgDict.find(GetChannel(messageType));
    if (messages == m_ChatMsgDict.end())
        return nullptr;
    return MakePtr<ChattingMessageData>(messages->second.rbegin()->second);
}

std::vector<Ptr<ChattingMessageData>> ChattingManager::GetMessageDataList(MessageType messageType,
                                                                          int64_t afterID) const
{
    std::vector<Ptr<ChattingMessageData>> list;
    if (const auto messages = m_ChatMsgDict.find(GetChannel(messageType)); messages != m_ChatMsgDict.end())
        for (auto entry = messages->second.upper_bound(afterID); entry != messages->second.end(); ++entry)
            // Always show the player's own messages. The player's name may be on the black list, since all players who
            // use this device share one list.
            if (const std::string& speaker = entry->second.m_UserNickName;
                speaker == User().m_NickName || !IsBlocked(speaker))
                list.push_back(MakePtr<ChattingMessageData>(entry->second));
    return list;
}

bool ChattingManager::IsNewMessage(MessageType messageType) const
{
    const std::string channel = GetChannel(messageType);
    const int64_t newest = GetLastMsgID(channel);
    return newest > 0 && newest != Settings().ChatNewFlagLastID(channel).Get();
}

void ChattingManager::SetSeen(const std::string& channel) const
{
    // If none of the channel's messages are loaded, keep the ID that is already in the settings.
    if (const int64_t newest = GetLastMsgID(channel); newest > 0)
        Settings().ChatNewFlagLastID(channel).Set(newest);
}

Caption ChattingManager::GetTitleStringType(MessageType messageType, MessageClass messageClass)
{
    if (messageClass != MessageClass::User)
        return Caption::ChatNotice;
    switch (messageType)
    {
    case Kingdom: return Caption::ChatKingdom;
    case Guild: return Caption::ChatGuild;
    case Country: return Caption::ChatCountry;
    default: return Caption::ChatCommon;
    }
}

std::string ChattingManager::GetTitleString(MessageType messageType, MessageClass messageClass)
{
    const std::string title = Words(GetTitleStringType(messageType, messageClass));
    return StringUtil::Colored(CLConst::GetChattingTitleColor(messageType, messageClass),
                               Format(messageClass == MessageClass::User ? "[{0}]" : "<{0}>", title));
}

ChattingManager& ChattingMgr()
{
    return Manager<ChattingManager>();
}
