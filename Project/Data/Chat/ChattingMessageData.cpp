#include "Project/Data/Chat/ChattingMessageData.h"

#include "Engine/Core/Format.h"
#include "Engine/Draw/Marks.h"
#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Data/GLEnum/StringIDs.h"
#include "Project/Data/UserInfoData.h"
#include "Project/Global/CLConst.h"
#include "Project/Global/Managers/LocalString/LocalStringManager.h"
#include "Project/Global/Managers/LocalString/StringUtil.h"
#include "Project/Global/Managers/Time/TimeManager.h"

using enum Caption;
using GLEnum::ChattingMessageType;
using StringUtil::WidgetColorEndSimbol;
using StringUtil::WidgetColorStartSimbol;

namespace
{
Caption FormatOf(ChattingMessageType list, Caption kingdom, Caption guild, Caption other)
{
    return list == ChattingMessageType::Kingdom ? kingdom : list == ChattingMessageType::Guild ? guild : other;
}
} // namespace

ChattingMessageData::ChattingMessageData(const ChattingData::Message& message) : Message(message)
{
    m_MessageContents = message.MessageContents();
    m_ContentsFmID = -1;
}

bool ChattingMessageData::IsMine() const
{
    return m_UserID == User().m_UserID;
}

int ChattingMessageData::CompareTo(const ChattingMessageData& other) const
{
    return Compare(std::pair(m_CreatedTime, m_MessageID), std::pair(other.m_CreatedTime, other.m_MessageID));
}

std::string ChattingMessageData::GetMessageContentsForUI(bool isMine, ChattingMessageType chatMsgtype) const
{
    return Line(isMine, FormatOf(chatMsgtype, ChatMessageKingdomFormat, ChatMessageGuildFormat, ChatMessageFormat));
}

std::string ChattingMessageData::GetMessageContentsForPreviewUI(bool isMine) const
{
    return Line(isMine, ChatMessagePreviewFormat);
}

std::string ChattingMessageData::GetPrivateMessageContentsForUI(bool isMine, ChattingMessageType chatMsgtype) const
{
    return PrivateLine(isMine, FormatOf(chatMsgtype, ChatPrivateMessageKingdomFormat, ChatPrivateMessageGuildFormat,
                                        ChatPrivateMessageFormat));
}

std::string ChattingMessageData::GetPrivateMessageContentsForPreviewUI(bool isMine) const
{
    return PrivateLine(isMine, ChatPrivateMessagePreviewFormat);
}

std::string ChattingMessageData::GetMessageRawText() const
{
    return WithSender(m_UserNickName, Format("{0} - {1}", MessageContents(), TimeText()));
}

std::string ChattingMessageData::TimeText() const
{
    return m_MessageType == ChattingMessageType::Common ? TimeMgr().TimeString(m_CreatedTime)
                                                        : TimeMgr().DateTimeShortString(m_CreatedTime);
}

std::string ChattingMessageData::WithSender(const std::string& nickName, const std::string& body) const
{
    return IsFromPlayer() ? Format("[ {0} ] {1}", nickName, body) : body;
}

// Only messages from the server keep their markup, since a notice may contain a link.
std::string ChattingMessageData::Line(bool isMine, Caption format) const
{
    const Color color = !IsFromPlayer() ? CLConst::CHATTING_TEXT_COLOR_NOTICE
                        : isMine        ? CLConst::CHATTING_TEXT_COLOR_MINE
                                        : CLConst::CHATTING_TEXT_COLOR;
    const std::string contents = IsFromPlayer() ? Literal(MessageContents()) : MessageContents();
    return WithSender(Literal(m_UserNickName),
                      LocalStringMgr().GetButtonString(format, WidgetColorStartSimbol(color), contents,
                                                       WidgetColorEndSimbol(),
                                                       WidgetColorStartSimbol(CLConst::CHATTING_TEXT_TIME_COLOR),
                                                       TimeText(), WidgetColorEndSimbol()));
}

std::string ChattingMessageData::PrivateLine(bool isSender, Caption format) const
{
    const LocalStringManager& texts = LocalStringMgr();
    const std::string direction =
        Format("[{0} {1}]", texts.GetButtonString(isSender ? ChattingPrivateTo : ChattingPrivateFrom),
               Literal(isSender ? m_TargetNickName : m_UserNickName));
    return texts.GetButtonString(format, WidgetColorStartSimbol(CLConst::CHATTING_TEXT_COLOR_PRIVATE), direction,
                                 Literal(MessageContents()), WidgetColorEndSimbol(),
                                 WidgetColorStartSimbol(CLConst::CHATTING_TEXT_TIME_COLOR),
                                 TimeMgr().TimeString(m_CreatedTime), WidgetColorEndSimbol());
}
