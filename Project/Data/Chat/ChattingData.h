#pragma once
// Chat as the chat server has it: channels, and the messages in them.

#include "Engine/Core/DateTime.h"
#include "Project/Data/GLEnum/Community.h"

class Json;

namespace ChattingData
{
GLEnum::ChattingChannel MsgTypeToChannel(GLEnum::ChattingMessageType type);
GLEnum::ChattingMessageType ChannelToMsgType(GLEnum::ChattingChannel channel);
// "C_0", "G_17": the letter of the type, and the ID of the kingdom, the guild, the country or the player.
std::string MakeChannel(GLEnum::ChattingMessageType msgType, int64_t channelNum);
// The letter of such a name; None, with a warning, when it is no channel's.
GLEnum::ChattingChannel GroupToChattingGroup(std::string_view groupStr);

struct Message
{
    Message() = default;
    explicit Message(const Json& row);

    // Through the format, where it has one.
    std::string MessageContents() const;
    std::string PositionGradeName() const;

    // Rises with time within a channel.
    int64_t m_MessageID = 0;
    std::string m_UserNickName;
    std::string m_Country;
    GLEnum::ChattingMessageClass m_MessageClass{};
    int64_t m_ContentsFmID = 0;
    std::string m_MessageContents;
    DateTime m_CreatedTime;
    // -1 for none.
    int m_PositionGrade = 0;
    std::string m_PositionGradeFmID;
};
} // namespace ChattingData

// Asks for what is new in one channel.
struct ChattingReqData
{
    std::string MessageChannel;
    // -1 when the client holds none.
    int64_t LastMessageID = -1;
};
