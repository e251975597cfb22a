#pragma once

#include "Project/Data/Chat/ChattingData.h"
#include "Project/Global/DisplayText.h"

// A line of chat as the screens show it. In its marked-up texts, nothing that a player typed acts as a mark.
struct ChattingMessageData : ChattingData::Message
{
    ChattingMessageData() = default;
    explicit ChattingMessageData(const ChattingData::Message& message);

    // For the list of this channel, and for the main screen's preview.
    std::string GetMessageContentsForUI(bool isMine, GLEnum::ChattingMessageType chatMsgtype) const;
    std::string GetMessageContentsForPreviewUI(bool isMine) const;
    std::string GetPrivateMessageContentsForUI(bool isMine, GLEnum::ChattingMessageType chatMsgtype) const;
    std::string GetPrivateMessageContentsForPreviewUI(bool isMine) const;
    // Without marks, for copying.
    std::string GetMessageRawText() const;

    bool IsPrivate() const { return m_TargetUserID > 0; }
    bool IsMine() const;
    // The oldest first.
    int CompareTo(const ChattingMessageData& other) const;

    // The chat server tells none of these.
    int64_t m_UserID = 0;
    int64_t m_TargetUserID = 0;
    std::string m_TargetNickName;
    // TimeSplit for the row between two days.
    GLEnum::ChattingMessageType m_MessageType = GLEnum::ChattingMessageType::Common;
    int64_t m_MessageTypeID = 0;

private:
    bool IsFromPlayer() const { return m_MessageClass == GLEnum::ChattingMessageClass::User; }
    std::string TimeText() const;
    std::string WithSender(const std::string& nickName, const std::string& body) const;
    std::string Line(bool isMine, Caption format) const;
    std::string PrivateLine(bool isSender, Caption format) const;
};
