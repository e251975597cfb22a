#pragma once

#include "Project/Data/Chat/ChattingData.h"
#include "Project/Global/DisplayText.h"

// A chat message as the screens show it. Markup that a player typed is shown as plain text and has no effect.
struct ChattingMessageData : ChattingData::Message
{
    ChattingMessageData() = default;
    explicit ChattingMessageData(const ChattingData::Message& message);

    // The message as text with colours. `...ForUI` is for the chat itself, and `...ForPreviewUI` for the main screen.
    std::string GetMessageContentsForUI(bool isMine, GLEnum::ChattingMessageType chatMsgtype) const;
    std::string GetMessageContentsForPreviewUI(bool isMine) const;
    std::string GetPrivateMessageContentsForUI(bool isMine, GLEnum::ChattingMessageType chatMsgtype) const;
    std::string GetPrivateMessageContentsForPreviewUI(bool isMine) const;
    // The message as plain text, for copying.
    std::string GetMessageRawText() const;

    bool IsPrivate() const { return m_TargetUserID > 0; }
    bool IsMine() const;
    // Sorts the oldest message first.
    int CompareTo(const ChattingMessageData& other) const;

    // These five fields always have their default values, since the chat server doesn't send them.
    int64_t m_UserID = 0;
    int64_t m_TargetUserID = 0;
    std::string m_TargetNickName;
    GLEnum::ChattingMessageType m_MessageType = GLEnum::ChattingMessageType::Common;
    int64_t m_MessageTypeID = 0;

private:
    bool IsFromPlayer() const { return m_MessageClass == GLEnum::ChattingMessageClass::User; }
    std::string TimeText() const;
    std::string WithSender(const std::string& nickName, const std::string& body) const;
    std::string Line(bool isMine, Caption format) const;
    std::string PrivateLine(bool isSender, Caption format) const;
};
