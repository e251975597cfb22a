#include "Project/Data/Chat/ChattingData.h"

#include "Engine/Core/Format.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/Text.h"
#include "Project/Data/Common/ReplyReading.h"
#include "Project/Data/GLEnum/StringIDs.h"
#include "Project/Global/Managers/LocalString/LocalStringManager.h"

using GLEnum::ChattingChannel;
using GLEnum::ChattingMessageType;

namespace
{
// Message types and channels have the same numbers, except that 3 and 4 are swapped.
int Counterpart(int number)
{
    constexpr int COUNTERPARTS[] = {0, 1, 2, 4, 3};
    return size_t(number) < std::size(COUNTERPARTS) ? COUNTERPARTS[number] : -1;
}
} // namespace

namespace ChattingData
{
ChattingChannel MsgTypeToChannel(ChattingMessageType type)
{
    return ChattingChannel(Counterpart(int(type)));
}

ChattingMessageType ChannelToMsgType(ChattingChannel channel)
{
    return ChattingMessageType(Counterpart(int(channel)));
}

std::string MakeChannel(ChattingMessageType msgType, int64_t channelNum)
{
    return Format("{0}_{1}", NameOf(MsgTypeToChannel(msgType)), channelNum);
}

ChattingChannel GroupToChattingGroup(std::string_view groupStr)
{
    const std::string letter = Text::ToUpper(Text::Left(groupStr, 1));
    for (const ChattingChannel channel : MembersOf<ChattingChannel>())
        if (NameOf(channel) == letter)
            return channel;
    Log::Warning(groupStr.empty() ? "groupStr is NULL or Empty."
                                  : Format("'{0}' is not a member of the ChattingGroup enumeration.", groupStr));
    return ChattingChannel::None;
}

Message::Message(const Json& row)
    : m_MessageID(row.GetLong("MessageID")), m_UserNickName(row.GetString("NickName")),
      m_Country(row.GetString("Country")),
      m_MessageClass(row.GetEnum("MessageClass", GLEnum::ChattingMessageClass::User)),
      m_ContentsFmID(row.GetLong("ContentsFmID")), m_MessageContents(row.GetString("Contents")),
      m_CreatedTime(GetTime(row, "CreatedTime")), m_PositionGrade(row.GetInt("PositionGrade", -1)),
      m_PositionGradeFmID(row.GetString("PositionGradeFmID"))
{
}

std::string Message::MessageContents() const
{
    return LocalStringMgr().FormatCode().GetFormatContents(m_ContentsFmID, m_MessageContents);
}

std::string Message::PositionGradeName() const
{
    return FormatText(m_PositionGradeFmID);
}
} // namespace ChattingData
