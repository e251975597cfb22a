#include "Project/Popup/Community/ChattingPopup/ChattingMessageListUI.h"

#include "Engine/Input/Input.h"
#include "Engine/Interface/Button.h"
#include "Engine/Interface/Label.h"
#include "Engine/Interface/ScrollView.h"
#include "Engine/Scene/Application.h"
#include "Project/Data/Chat/ChattingMessageData.h"
#include "Project/Global/GL.h"
#include "Project/Global/Managers/Chatting/ChattingManager.h"
#include "Project/Global/Managers/Time/TimeManager.h"
#include "Project/Global/SNConst.h"
#include "Project/Popup/Common/View.h"
#include "Project/Popup/Community/ChattingUserMngPopup/ChattingUserMngPopup.h"
#include "Project/Popup/Community/CountryFlag.h"

using GLEnum::ChattingMessageClass;

namespace
{
constexpr float DATE_ROW_HEIGHT = 44;
constexpr float ROW_PADDING = 18;
constexpr float TEXT_MARGIN = 16;
// If the list is scrolled further down than this (0: start, 1: end), the player counts as reading its end.
constexpr float AT_THE_END = 0.95f;

// Shows the country flag and the grade of the player who wrote the message. A message without a flag, such as a
// whisper, shows an icon instead.
void ShowMarks(const View& row, const ChattingMessageData& message)
{
    const bool hasCountry =
        !message.IsPrivate() && message.m_MessageClass == ChattingMessageClass::User && !message.m_Country.empty();
    row.Show("IconSprite", !ShowCountryFlag(row.At("CountrySprite"), hasCountry ? message.m_Country : ""));
    row.SetSprite("IconSprite", message.IsPrivate() ? SNConst::GetChatPrivateIconName()
                                                    : SNConst::GetChatIconName(message.m_MessageClass));
    row.Show("RankSprite", hasCountry && message.m_PositionGrade != -1);
    if (hasCountry && message.m_PositionGrade != -1)
        row.SetSprite("RankSprite", SNConst::GetRankSpriteName(message.m_PositionGrade));
}

std::string TextOf(const ChattingMessageData& message)
{
    return message.IsPrivate() ? message.GetPrivateMessageContentsForUI(message.IsMine(), message.m_MessageType)
                               : message.GetMessageContentsForUI(message.IsMine(), message.m_MessageType);
}

void OnMessageClick(const ChattingMessageData& message, Label& label)
{
    if (message.m_MessageClass == ChattingMessageClass::User)
        ChattingUserMngPopup::ShowSenderOf(message);
    else if (message.m_MessageClass == ChattingMessageClass::Notice)
        if (const auto link = label.LinkAt(App().Single<Input>().LastTouchSeenBy(label.Node())))
            GL::Inst().OpenCustomURL(*link, LinkSource::Player);
}
} // namespace

void ChattingMessageListUI::OnCreate()
{
    m_ScrollView = View(Node()).Get<ScrollView>("ItemPanel");
    m_ScrollView->OnScroll.Add(HANDLER(ShowRowsInWindow));
}

void ChattingMessageListUI::ShowChannel(GLEnum::ChattingMessageType channel)
{
    while (!m_Rows.empty())
        DropOldest();
    m_Channel = channel;
    m_LastMsgID = -1;
    m_BeforeDateTime.reset();
    SetMessageListItem();
}

void ChattingMessageListUI::ResetMessageListItem()
{
    if (IsAtEnd())
        return ShowChannel(m_Channel);
    const float top = WindowTop();
    const auto isSeen = [=](const Row& row) { return row.messageID && row.top + row.height > top; };
    const Row seen = *std::ranges::find_if(m_Rows, isSeen);
    ShowChannel(m_Channel);
    const auto same = std::ranges::find_if(m_Rows, [&](const Row& row) { return row.messageID >= seen.messageID; });
    if (same == m_Rows.end())
        return;
    m_ScrollView->MoveBy({0, same->top - seen.top + top - WindowTop()});
    m_ScrollView->KeepInBounds();
}

bool ChattingMessageListUI::IsAtEnd() const
{
    return !m_ScrollView->CanScroll() || m_ScrollView->Amount() > AT_THE_END;
}

void ChattingMessageListUI::SetMessageListItem()
{
    const bool wasEmpty = m_Rows.empty();
    const int most = ChattingMgr().Config().MaxListItemCount;
    const std::vector<Ptr<ChattingMessageData>> news = ChattingMgr().GetMessageDataList(m_Channel, m_LastMsgID);
    // Mark the shown channel as read. Without this, a channel in which the player can't write would stay unread.
    ChattingMgr().SetSeen(m_Channel);
    if (news.empty() && !wasEmpty)
        return;

    const bool follows = wasEmpty || IsAtEnd();
    for (size_t i = news.size() - std::min(news.size(), size_t(most)); i < news.size(); ++i)
        Append(news[i]);
    while (m_MessageCount > most && !m_Rows.empty())
        DropOldest();

    // The scroll view ignores hidden rows. This spacer is as high as all rows, so that the player can scroll to them.
    const Ref<Widget> spacer = m_ScrollView->Node().Find<Widget>("Spacer");
    const float top = m_Rows.empty() ? 0 : m_Rows.front().top;
    spacer->Node().SetY(-top);
    spacer->SetSize(Vec2{1, End() - top});
    follows ? m_ScrollView->SetAmount(1) : m_ScrollView->KeepInBounds();
    ShowRowsInWindow();
}

void ChattingMessageListUI::Append(const Ptr<ChattingMessageData>& message)
{
    const float width = Node().Get<Widget>()->Size().x;
    if (!m_BeforeDateTime || TimeMgr().DateDayDiff(message->m_CreatedTime, *m_BeforeDateTime))
    {
        Row& date = AddRow("DateItemUI");
        date.height = DATE_ROW_HEIGHT;
        date.object->SetX(width / 2);
        View(date.object).SetText("DateLabel", TimeMgr().DateString(message->m_CreatedTime));
    }
    m_BeforeDateTime = message->m_CreatedTime;
    m_LastMsgID = message->m_MessageID;

    Row& row = AddRow("ChattingItemUI", message->m_MessageID);
    const View view(row.object);
    const Ref<Label> label = view.Get<Label>("MessageLabel");
    ShowMarks(view, *message);
    label->SetWidth(int(width - label->Node().Position().x - TEXT_MARGIN));
    label->SetText(TextOf(*message));
    row.height = label->PrintedSize().y + ROW_PADDING;
    GL::StretchUIWidget(*view.Get<Widget>("BGSprite"), Vec2{width, row.height});
    view.On(ButtonTrigger::OnClick, "BGSprite", {this, [message, label] { OnMessageClick(*message, *label); }});
}

ChattingMessageListUI::Row& ChattingMessageListUI::AddRow(std::string_view original, std::optional<int64_t> messageID)
{
    const Ref<SceneObject> object = m_ScrollView->Node().Find(original)->Copy();
    object->SetName(messageID ? "Line" : "Date");
    object->SetY(-End());
    m_MessageCount += messageID.has_value();
    return m_Rows.emplace_back(Row{.object = object, .top = End(), .messageID = messageID});
}

void ChattingMessageListUI::DropOldest()
{
    m_MessageCount -= m_Rows.front().messageID.has_value();
    Destroy(m_Rows.front().object);
    m_Rows.pop_front();
}

float ChattingMessageListUI::WindowTop() const
{
    return m_ScrollView->Node().Position().y;
}

void ChattingMessageListUI::ShowRowsInWindow()
{
    const float top = WindowTop();
    const float bottom = top + Node().Get<Widget>()->Size().y;
    for (const Row& row : m_Rows)
        row.object->SetActive(row.top < bottom && row.top + row.height > top);
}
