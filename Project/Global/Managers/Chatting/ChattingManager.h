#pragma once

#include "Engine/Core/Event.h"
#include "Engine/Data/JsonRecord.h"
#include "Engine/Scene/Component.h"
#include "Project/Data/Chat/ChattingData.h"
#include "Project/Global/DisplayText.h"
#include "Project/Network/Http/CommonCBData.h"

#include <map>
#include <set>

struct ChattingMessageData;

// The chat client, ChattingMgr(). It asks for the news of all channels in one request: soon after news, and ever more
// rarely while all is quiet. The personal channel is never shown; through it the server tells that marches have
// changed, also while the player has switched the others off.
class ChattingManager : public Component
{
public:
    using MessageType = GLEnum::ChattingMessageType;
    using MessageClass = GLEnum::ChattingMessageClass;

    static constexpr float UPDATE_MIN_INTERVAL = 5;
    static constexpr float UPDATE_GAP_INTERVAL = 2;

    // What the game server has set. The intervals are seconds.
    struct Configuration
    {
        bool IsChatServerAvailable = false;
        // Between two polls, while the chat popup is closed and while it is open.
        float PrevUpdateInterval = 0;
        float ChatUpdateInterval = 0;
        float ChatSendMessageInterval = 0;
        int MaxListItemCount = 0;
        int MaxMessageCharCount = 0;
    };

    struct ChattingBlockData
    {
        std::string m_BlockUserNickName;
        // The day, as it is shown.
        std::string m_BlockDate;
        JSON_FIELDS(m_BlockUserNickName, m_BlockDate)
    };

    void Init();

    Event<> ChatMessageListUpdatedCallBack;
    // The new marks may have changed.
    Event<> ChatMessageCountUpdatedCallBack;
    Event<> ChatBlackListUpdatedCallBack;
    // For whoever learns of the server's notices; by channel. Polling doesn't raise it.
    Event<const std::set<MessageType>&> ChatNoticeMessageCallBack;
    bool m_IsChatPopupOpened = false;

    // ---- Polling

    const Configuration& Config() const { return m_Config; }
    // Polls from now on, until the player has left the chat server.
    void SettingComplete(const Configuration& config);
    bool IsLoggedInToChatServer() const { return m_IsLoggedInToChatServer; }
    // Either way the messages go, and no channel is current.
    void SetIsLoggedInToChatServer(bool loggedIn);
    bool IsChattingAvailable() const;
    float UpdateInterval() const;
    // Those that are switched on in the options, in the order of the chat's tabs.
    static std::vector<MessageType> ChannelsOn();
    // Of those, the first that the player has: without a guild there is no chat of it. None when the chat is off.
    MessageType FirstChannel() const;
    // A channel was switched on or off in the options.
    void UpdateChattingStateFromConfig();

    // The current channel is the one that is previewed, counts as read, and is sent to.
    MessageType GetCurrentMessageType() const { return m_LastMessageType; }
    // Polls at once, unless it is None.
    void SetCurrentMessageType(MessageType type);
    void SetCurrentMessageTypeQuietly(MessageType type) { m_LastMessageType = type; }
    void UpdateMessageList();
    // Another holding is the current one: if the kingdom's chat is shown, that of its kingdom is fetched.
    void OnHoldingChanged();

    // The replies to a poll, and to a message sent to this channel.
    void ExtractMessageData(const Json& reply);
    void ExtractMessageData(const std::string& channel, const Json& reply);

    // ---- Messages

    std::string GetChannel(MessageType msgType) const;
    // Of a channel's name.
    static MessageType ChannelToMsgType(std::string_view channel)
    {
        return ChattingData::ChannelToMsgType(ChattingData::GroupToChattingGroup(channel));
    }
    // -1 when there is none.
    int64_t GetLastMsgID(MessageType msgType) const { return GetLastMsgID(GetChannel(msgType)); }
    int64_t GetLastMsgID(const std::string& channel) const;
    // Of the current channel; without one, the first becomes it.
    Ptr<ChattingMessageData> GetLastMessageData();
    Ptr<ChattingMessageData> GetLastMessageData(MessageType messageType) const;
    // Those after this ID, the oldest first, and none from the black list but the player's own.
    std::vector<Ptr<ChattingMessageData>> GetMessageDataList(MessageType messageType, int64_t afterID = -1) const;
    bool IsNewMessage(MessageType messageType) const;
    // All that it holds by now.
    void SetSeen(MessageType messageType) const { SetSeen(GetChannel(messageType)); }
    void SetSeen(const std::string& channel) const;
    // "[Guild]" or "<Notice>", in its colour.
    static std::string GetTitleString(MessageType messageType, MessageClass messageClass);
    static Caption GetTitleStringType(MessageType messageType, MessageClass messageClass);

    // The action runs once for each channel's batch of messages of this class that this device has never seen.
    void RegAction(MessageClass msgClass, const Handler<>& action) { m_Actions[msgClass].Add(action); }
    void UnregAction(MessageClass msgClass, const Handler<>& action) { m_Actions[msgClass].Remove(action); }

    // ---- Sending (ChattingManager.Speaking.cpp, with the black list)

    // Without line feeds and colours, and no longer than allowed.
    std::string CheckChatMessage(std::string_view text) const;
    // Whether it holds no forbidden word.
    static bool CheckChatMessageFilter(std::string_view text);
    // To the current channel; without one it fails. The callback always comes.
    void RequestSendMessage(const std::string& message, NetCallBack callBack);

    // ---- The black list. It lives on this device only.

    // In the order in which they were blocked.
    const std::vector<ChattingBlockData>& GetChattingBlockDataList() const { return m_BlackList; }
    bool IsBlocked(std::string_view nickName) const;
    void AddChattingBlockData(const std::string& nickName);
    void RemoveChattingBlockDataList(const std::vector<std::string>& userNicknameList);

private:
    // What a reply brings for one channel.
    struct Batch;

    bool IsConnected() const;
    Routine CheckChatting();
    void OnGuildChanged();
    void RenameOwnLines();
    void RequestMessageList();
    void ChatMessageListCallBack() { m_IsMessageListUpdating = false; }
    int64_t GetChannelNumber(MessageType msgType) const;
    bool HasChannel(MessageType msgType) const;
    void TakeBatches(const std::vector<Batch>& batches, const std::string& seenChannel);
    void StoreBatch(const Batch& batch);
    void TellMessagesChanged() const;
    void LoadBlackListData();
    void SaveBlackListData() const;

    Configuration m_Config;
    std::string m_UserCountryInfo;
    // As his lines bear it.
    std::string m_PlayerName;
    bool m_IsLoggedInToChatServer = false;
    MessageType m_LastMessageType = MessageType::None;
    // By channel and ID. No channel is empty.
    std::map<std::string, std::map<int64_t, ChattingData::Message>> m_ChatMsgDict;
    std::map<MessageClass, Event<>> m_Actions;
    std::vector<ChattingBlockData> m_BlackList;

    RoutineHandle m_Polling;
    // So long at first that the configured interval holds until there is news.
    float m_UpdateInterval = 9999;
    float m_UpdateTimer = 0;
    bool m_IsMessageListUpdating = false;
};

ChattingManager& ChattingMgr();
