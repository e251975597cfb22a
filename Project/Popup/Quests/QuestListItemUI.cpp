#include "Project/Popup/Quests/QuestListItemUI.h"

#include "Engine/Device/Analytics.h"
#include "Engine/Scene/Application.h"
#include "Project/Data/GLEnum/QuestEndType.h"
#include "Project/Data/GLEnum/StringIDs.h"
#include "Project/Global/Managers/LocalString/StringUtil.h"
#include "Project/Global/Reply.h"
#include "Project/Popup/Common/Portraits/PopupCommonQuestProfileUI.h"
#include "Project/Popup/Common/QuestRewardsUI.h"
#include "Project/Popup/Common/View.h"
#include "Project/Popup/Quests/QuestActions.h"

using namespace GLEnum;

namespace
{
// If a quest has several missions, the title also names the current one.
std::string TitleOf(const UserQuestData& quest)
{
    const std::string title = quest.m_QuestData->Title();
    const std::string mission = quest.MissionData()->Title();
    return mission.empty() ? title : mission.starts_with(title) ? mission : title + " · " + mission;
}
} // namespace

void QuestListItemUI::FindObjects()
{
    QuestRow::FindObjects();
    const View view(Node());
    m_Portrait = view.Get<PopupCommonQuestProfileUI>("ProfileUI");
    m_Portrait->OpenProfileOnTap();
    m_Portrait->m_ProfileEndingCallBack = HANDLER(OnQuestProfileEnding);
    m_Portrait->m_ProgressTimerEndCallBack = HANDLER(SetUIData);
    view.OnTap("Accept", HANDLER(OnAcceptBtnClick));
    view.OnTap("Progress", HANDLER(OnProgressBtnClick));
    view.OnTap("Invalid", HANDLER(OnProgressBtnClick));
    view.OnTap("Reward", HANDLER(OnRewardBtnClick));
}

void QuestListItemUI::SetUIData()
{
    const View view(Node());
    m_Portrait->SetData(m_Data);
    view.SetText("TitleLabel", TitleOf(*m_Data));
    // A finished quest shows no conditions. A condition such as "have 100 wood" may look unfulfilled now, since the
    // player has paid the price.
    view.SetText("DescLabel", m_Data->IsFinish()
                                  ? m_Data->m_QuestData->Description()
                                  : StringUtil::ProcessWidgetText(StringUtil::GetQuestEndConditionString(*m_Data)));
    view.Get<QuestRewardsUI>("RewardUI")->SetData(*m_Data->m_QuestData, *m_Data->MissionData());
    ShowStateButton();
}

bool QuestListItemUI::TakesStrayTaps() const
{
    return m_Data->IsReward() && !m_Data->MissionData()->HasPrice();
}

void QuestListItemUI::OnAcceptBtnClick()
{
    if (!m_Data->MissionData()->HasEndCondition(QuestEndType::CallHellArmUnit))
        LogTap();
    QuestActions::ConfirmAccept(m_Data);
}

void QuestListItemUI::OnProgressBtnClick()
{
    LogTap();
    m_Portrait->ShowProfilePopup();
}

void QuestListItemUI::OnRewardBtnClick()
{
    LogTap();
    ConfirmReward(m_Data);
}

void QuestListItemUI::OnQuestProfileEnding(Ptr<UserQuestData> quest, QuestProgressType step)
{
    if (step == QuestProgressType::Ordered)
        QuestActions::Accept(quest);
    else if (step == QuestProgressType::Abandon)
        QuestActions::GiveUp(quest);
    else if (step == QuestProgressType::Reward)
        ConfirmReward(quest);
    else if (step == QuestProgressType::Again)
        QuestActions::WatchAgain(quest);
}

void QuestListItemUI::ConfirmReward(const Ptr<UserQuestData>& quest)
{
    if (!quest->MissionData()->HasConsumeDiamonReward())
        return TakeReward(quest);
    Confirm(Message::QuestRewardDiaConfirmTitle, Message::QuestRewardDiaConfirmMessage,
            {this, [this, quest] { TakeReward(quest); }});
}

void QuestListItemUI::LogTap() const
{
    if (m_Data->m_QuestData->m_QuestType == QuestType::Shrine)
        return;
    App().Single<Analytics>().LogEvent("quest", {{"progress", NameOf(m_Data->m_ProgressType)},
                                                 {"id", m_Data->m_QuestData->m_ID},
                                                 {"type", NameOf(m_Data->m_QuestData->m_QuestType)}});
}
