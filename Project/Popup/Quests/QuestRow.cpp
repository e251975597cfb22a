#include "Project/Popup/Quests/QuestRow.h"

#include "Project/Data/Quest/UserQuestData.h"
#include "Project/Popup/Common/QuestRewardsUI.h"
#include "Project/Popup/Common/View.h"
#include "Project/Popup/Quests/QuestActions.h"

void QuestRow::ShowStateButton()
{
    const View view(Node());
    view.Show("Accept", m_Data->IsNew());
    view.Show("Progress", m_Data->IsOrdered());
    // `IsInvalid` is also true for a finished quest whose time is over.
    view.Show("Invalid", m_Data->IsInvalid() && !m_Data->IsFinish());
    view.Show("Reward", m_Data->IsReward());
    view.Show("Rewarded", m_Data->IsFinish());
}

void QuestRow::TakeReward(const Ptr<UserQuestData>& quest)
{
    QuestActions::TakeReward(quest, {this, [this, quest]
                                     {
                                         if (m_Data->m_OrderedID == quest->m_OrderedID)
                                             ShowRewardEffect();
                                     }});
}

void QuestRow::ShowRewardEffect()
{
    View(Node()).Get<QuestRewardsUI>("RewardUI")->ShowRewardEffect();
}
