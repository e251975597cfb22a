#include "Project/Scenes/MainUI/EventButtonUI.h"

#include "Project/Data/ConfigData.h"
#include "Project/Data/Event/EventData.h"
#include "Project/Data/Lord/LordNews.h"
#include "Project/Popup/Mail/MessageListPopup/MessageListPopup.h"
#include "Project/Popup/Quests/EventMainPopup/EventMainPopup.h"
#include "Project/Popup/Quests/QuestListPopup/QuestListPopup.h"
#include "Project/Popup/Screen.h"
#include "Project/Scenes/MainUI/CountBadge.h"

using Progress = GLEnum::QuestProgressType;

constexpr int MAX_COUNT = 999;

void EventButtonUI::OnCreate()
{
    const View view(Node());
    view.OnTap("Btn00_Quest", {this, [] { PopupMgr().ShowPopup<QuestListPopup>(); }});
    view.OnTap("Btn01_Mail", {this, [] { MessageListPopup::ShowInbox(); }});
    view.OnTap("Btn02_Event", {this, [] { PopupMgr().ShowPopup<EventMainPopup>(); }});
}

void EventButtonUI::OnHoldingChanged()
{
    if (!m_Holding)
        return ShowNothing();
    Listen(m_User->UserQuestDataUpdatedCallBack, HANDLER(UpdateQuestButtonByList));
    Listen(m_User->UserQuestListUpdatedCallBack, HANDLER(UpdateQuestButtonByList));
    Listen(m_User->UserQuestCountUpdatedCallBack, HANDLER(UpdateQuestButtonByCount));
    Listen(m_User->UserMessageCountUpdatedCallBack, HANDLER(UpdateMessageButton));
    Listen(m_Holding->ItemUsingDataUpdatedCallBack, HANDLER(UpdateEventButton));
    Listen(LordNews::Inst().Seen, HANDLER(UpdateMarks));
    UpdateButtonState();
}

void EventButtonUI::ShowNothing()
{
    View(Node()).SetSprite("Btn01_Mail/Icon", SNConst::GetMailEventBtnSpriteName(false));
    for (const char* button : {"Btn00_Quest", "Btn01_Mail", "Btn02_Event"})
        SetButtonState(button, 0, false);
}

void EventButtonUI::UpdateButtonState()
{
    UpdateMessageButton();
    UpdateQuestButtonByList();
    UpdateEventButton();
}

// Don't count the quests again here, since the list of quests may be out of date.
void EventButtonUI::UpdateMarks()
{
    SetQuestButtonState(m_PlainQuests, m_EventQuests);
    UpdateEventButton();
}

void EventButtonUI::UpdateMessageButton()
{
    using enum GLEnum::MessageState;
    const int unread = m_User->GetMessageCount(New) + m_User->GetMessageCount(Listed);
    View(Node()).SetSprite("Btn01_Mail/Icon", SNConst::GetMailEventBtnSpriteName(unread > 0));
    SetButtonState("Btn01_Mail", unread, m_User->GetMessageCount(GLEnum::MessageGroupType::Important, New) > 0);
}

void EventButtonUI::UpdateQuestButtonByList()
{
    const auto counts = [this](bool isEvent)
    {
        const auto count = [&](Progress type)
        { return int(m_User->GetUserQuestListWithCheckEvent(type, isEvent).size()); };
        return QuestCounts{count(Progress::Ordered), count(Progress::New), count(Progress::Reward)};
    };
    SetQuestButtonState(counts(false), counts(true));
}

void EventButtonUI::UpdateQuestButtonByCount()
{
    const auto counts = [&user = *m_User](int (UserInfoData::*count)(Progress) const)
    {
        return QuestCounts{(user.*count)(Progress::Ordered), (user.*count)(Progress::New),
                           (user.*count)(Progress::Reward)};
    };
    SetQuestButtonState(counts(&UserInfoData::GetQuestCount), counts(&UserInfoData::GetEventQuestCount));
}

void EventButtonUI::SetQuestButtonState(QuestCounts plain, QuestCounts events)
{
    m_PlainQuests = plain;
    m_EventQuests = events;
    const QuestCounts marking = Config().IsEventQuestChecked() ? events : QuestCounts{};
    const bool hasReward = plain.reward + marking.reward > 0;
    View(Node()).SetSprite("Btn00_Quest/NewMark",
                           SNConst::GetQuestEventBtnNewMarkSpriteName(hasReward ? Progress::Reward : Progress::New));
    SetButtonState("Btn00_Quest", plain.ordered + plain.reward + events.ordered + events.reward,
                   hasReward || plain.fresh + marking.fresh > 0);
}

void EventButtonUI::UpdateEventButton()
{
    SetButtonState("Btn02_Event", int(DM::Inst().EventData()->GetEventDataList().size()), Config().ShowEventPopup());
}

void EventButtonUI::SetButtonState(std::string_view button, int count, bool isNew)
{
    const View view = View(Node()).At(button);
    ShowCountBadge(view, count > 0 ? std::to_string(std::min(count, MAX_COUNT)) + (count > MAX_COUNT ? "+" : "") : "");
    view.Show("NewMark", isNew);
}
