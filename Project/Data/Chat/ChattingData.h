#pragma once
// The chat server's channels, and the messages in them.

#include "Engine/Core/DateTime.h"
#include "Project/Data/GLEnum/Community.h"

class Json;

namespace ChattingData
{
GLEnum::ChattingChannel MsgTypeToChannel(GLEnum::ChattingMessageType type);
GLEnum::ChattingMessageType ChannelToMsgType(GLEnum::ChattingChannel channel);
// Makes a channel's name, such as "G_17": the letter of its type, and the ID of the kingdom, the guild, the country or
// the player. The common channel is "C_0".
std::string MakeChannel(GLEnum::ChattingMessageType msgType, int64_t channelNum);
// The type of a channel, from the first letter of its name. For an unknown letter, returns `None` and logs a warning.
GLEnum::ChattingChannel GroupToChattingGroup(std::string_view groupStr);

struct Message
{
    Message() = default;
    explicit Message(const Json& row);

    // The text of the message. If the message has a format ID, the text is made from that format.
    std::string MessageContents() const;
    std::string PositionGradeName() const;

    // A newer message in the same channel has a higher ID.
    int64_t m_MessageID = 0;
    std::string m_UserNickName;
    std::string m_Country;
    GLEnum::ChattingMessageClass m_MessageClass{};
    int64_t m_ContentsFmID = 0;
    std::string m_MessageContents;
    DateTime m_CreatedTime;
    // The sender's rank, or -1 if there is none.
    int m_PositionGrade = 0;
    std::string m_PositionGradeFmID;
};
} // namespace ChattingData

// A request for the new messages of one channel.
struct ChattingReqData
{
    std::string MessageChannel;
    // -1 if the client has no messages of this channel.
    int64_t LastMessageID = -1;
};
