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

// The chat client, ChattingMgr(). One request asks for the new messages of all channels. It's repeated soon after new
// messages, and at growing intervals while there are none. The personal channel is never shown: through it the server
// reports that marches have changed, even if the player has switched the other channels off.
class ChattingManager : public Component
{
public:
    using MessageType = GLEnum::ChattingMessageType;
    using MessageClass = GLEnum::ChattingMessageClass;

    static constexpr float UPDATE_MIN_INTERVAL = 5;
    static constexpr float UPDATE_GAP_INTERVAL = 2;

    // The settings from the game server. The intervals are in seconds.
    struct Configuration
    {
        bool IsChatServerAvailable = false;
        // The longest time between two requests while the chat popup is closed.
        float PrevUpdateInterval = 0;
        // The longest time between two requests while the chat popup is open.
        float ChatUpdateInterval = 0;
        float ChatSendMessageInterval = 0;
        int MaxListItemCount = 0;
        int MaxMessageCharCount = 0;
    };

    struct ChattingBlockData
    {
        std::string m_BlockUserNickName;
        // The day when the player was blocked, as text for the display.
        std::string m_BlockDate;
        JSON_FIELDS(m_BlockUserNickName, m_BlockDate)
    };

    void Init();

    Event<> ChatMessageListUpdatedCallBack;
    // Raised when the marks for new messages may have changed.
    Event<> ChatMessageCountUpdatedCallBack;
    Event<> ChatBlackListUpdatedCallBack;
    // Handlers receive the channels that have a new notice. Only tests raise this event.
    Event<const std::set<MessageType>&> ChatNoticeMessageCallBack;
    bool m_IsChatPopupOpened = false;

    // ---- Polling the chat server

    const Configuration& Config() const { return m_Config; }
    // Starts polling, which goes on until the player leaves the chat server.
    void SettingComplete(const Configuration& config);
    bool IsLoggedInToChatServer() const { return m_IsLoggedInToChatServer; }
    // Called when the player has joined or left the chat server. In both cases polling ends, all messages are deleted,
    // and there is no current channel any more.
    void SetIsLoggedInToChatServer(bool loggedIn);
    bool IsChattingAvailable() const;
    float UpdateInterval() const;

    // ---- Chat channels

    // The channels that are switched on in the options, in the order of the chat's tabs.
    static std::vector<MessageType> ChannelsOn();
    // The first of `ChannelsOn` that the player has; for instance, there is no guild channel without a guild.
    // `MessageType::None` if the chat is off.
    MessageType FirstChannel() const;
    // Called when a channel was switched on or off in the options.
    void UpdateChattingStateFromConfig();

    // The current channel is shown in the preview, counts as read, and receives the messages that the player sends.
    MessageType GetCurrentMessageType() const { return m_LastMessageType; }
    // Asks for new messages at once, unless the type is `MessageType::None`.
    void SetCurrentMessageType(MessageType type);
    void SetCurrentMessageTypeQuietly(MessageType type) { m_LastMessageType = type; }
    void UpdateMessageList();
    // Called when another holding becomes the current one. If the kingdom's chat is shown, asks for the chat of the new
    // kingdom.
    void OnHoldingChanged();

    // ---- Reading messages from server replies

    // Both store new messages: the first from the reply to a poll, the second from the reply after the player has sent
    // a message to `channel`.
    void ExtractMessageData(const Json& reply);
    void ExtractMessageData(const std::string& channel, const Json& reply);

    // ---- Channel names on the chat server

    std::string GetChannel(MessageType msgType) const;
    static MessageType ChannelToMsgType(std::string_view channel)
    {
        return ChattingData::ChannelToMsgType(ChattingData::GroupToChattingGroup(channel));
    }

    // ---- Loaded messages of each channel

    // -1 if there are no messages.
    int64_t GetLastMsgID(MessageType msgType) const { return GetLastMsgID(GetChannel(msgType)); }
    int64_t GetLastMsgID(const std::string& channel) const;
    // The last message of the current channel. If no channel is current, the first one becomes the current one.
    Ptr<ChattingMessageData> GetLastMessageData();
    Ptr<ChattingMessageData> GetLastMessageData(MessageType messageType) const;
    // The messages after this ID, the oldest first. Messages of blocked players are left out.
    std::vector<Ptr<ChattingMessageData>> GetMessageDataList(MessageType messageType, int64_t afterID = -1) const;
    bool IsNewMessage(MessageType messageType) const;
    // Marks the channel's messages as read.
    void SetSeen(MessageType messageType) const { SetSeen(GetChannel(messageType)); }
    void SetSeen(const std::string& channel) const;
    // "[Guild]" or "<Notice>", with colour marks.
    static std::string GetTitleString(MessageType messageType, MessageClass messageClass);
    static Caption GetTitleStringType(MessageType messageType, MessageClass messageClass);

    // ---- Actions that run when new messages arrive

    // The action runs when a reply contains new messages of this class, once for each channel. It doesn't run again for
    // messages that this device has already received.
    void RegAction(MessageClass msgClass, const Handler<>& action) { m_Actions[msgClass].Add(action); }
    void UnregAction(MessageClass msgClass, const Handler<>& action) { m_Actions[msgClass].Remove(action); }

    // ---- Sending messages (ChattingManager.Speaking.cpp)

    // The text without line breaks and colour tags, cut to the allowed length.
    std::string CheckChatMessage(std::string_view text) const;
    // Whether the text contains no forbidden word.
    static bool CheckChatMessageFilter(std::string_view text);
    // Sends the message to the current channel; fails if there is none. The callback is always called.
    void RequestSendMessage(const std::string& message, NetCallBack callBack);

    // ---- Blocked players (ChattingManager.Speaking.cpp)
    // They are stored only on this device.

    // The blocked players, in the order in which they were blocked.
    const std::vector<ChattingBlockData>& GetChattingBlockDataList() const { return m_BlackList; }
    bool IsBlocked(std::string_view nickName) const;
    void AddChattingBlockData(const std::string& nickName);
    void RemoveChattingBlockDataList(const std::vector<std::string>& userNicknameList);

private:
    // The messages of one channel in a reply.
    struct Batch;

    bool IsConnected() const;
    Routine CheckChatting();
    Ptr<CommonCBData> LeaveForAWhile();
    Routine ReturnLater();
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
    // The player's name when `RenameOwnLines` last ran.
    std::string m_PlayerName;
    bool m_IsLoggedInToChatServer = false;
    MessageType m_LastMessageType = MessageType::None;
    // The messages by channel and ID. Only channels that have messages are in here.
    std::map<std::string, std::map<int64_t, ChattingData::Message>> m_ChatMsgDict;
    std::map<MessageClass, Event<>> m_Actions;
    std::vector<ChattingBlockData> m_BlackList;

    RoutineHandle m_Polling;
    // The seconds between two requests. The value grows while there are no new messages. `UpdateInterval` limits it to
    // the configured interval.
    float m_UpdateInterval = 9999;
    float m_UpdateTimer = 0;
    bool m_IsMessageListUpdating = false;
};

ChattingManager& ChattingMgr();
