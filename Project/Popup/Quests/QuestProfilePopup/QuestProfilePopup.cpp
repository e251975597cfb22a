#include "Project/Popup/Quests/QuestProfilePopup/QuestProfilePopup.h"

#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Data/GLEnum/PopupType.h"
#include "Project/Data/Quest/UserQuestData.h"
#include "Project/Data/UserInfoData.h"
#include "Project/Global/Managers/LocalString/LocalStringManager.h"
#include "Project/Popup/Common/Portraits/PopupCommonQuestProfileUI.h"
#include "Project/Popup/Common/View.h"

using Step = GLEnum::QuestProgressType;

void QuestProfilePopup::InitScripts()
{
    const View view = Contents();
    view.Get<PopupCommonQuestProfileUI>("ProfileUI")->m_ProgressTimerEndCallBack = HANDLER(ShowState);
    for (const auto& [button, chosen] :
         {std::pair("Accept", Step::Ordered), {"Reward", Step::Reward}, {"Again", Step::Again}, {"Close", Step::None}})
        view.OnTap(button, {this, [this, step = chosen]
                            {
                                m_Step = step;
                                HidePopup();
                            }});
    User().UserQuestDataUpdatedCallBack.Add(HANDLER(ShowState));
    User().ShrineQuestDataUpdatedCallBack.Add(HANDLER(ShowState));
    User().UserQuestListUpdatedCallBack.Add(HANDLER(FollowList));
    User().ShrineQuestListUpdatedCallBack.Add(HANDLER(FollowList));
    ShowState();
    MiniFramePopupBase::InitScripts();
}

void QuestProfilePopup::SetCommonFrameUIData()
{
    m_CommonFrameUI->SetTitle(LocalStringMgr().GetPopupTitle(GLEnum::PopupType::QuestProfilePopup));
}

// Called when the quests have been read again, which creates new records for them. Closes the popup if this quest is no
// longer listed.
void QuestProfilePopup::FollowList()
{
    const bool isOfShrine = m_UserQuestData->m_QuestData->m_QuestType == GLEnum::QuestType::Shrine;
    const int64_t orderedID = m_UserQuestData->m_OrderedID;
    const Ptr<UserQuestData> listed =
        isOfShrine ? User().GetShrineQuestData(orderedID) : User().GetUserQuestData(orderedID);
    if (!listed)
        return ClosePopup();
    m_UserQuestData = listed;
    ShowState();
}

void QuestProfilePopup::ShowState()
{
    const View view = Contents();
    const UserQuestData& quest = *m_UserQuestData;
    view.SetText("TitleLabel", quest.m_QuestData->Title());
    const std::string hint = quest.MissionData()->Message();
    view.SetText("DescLabel", hint.empty() ? quest.m_QuestData->Description() : hint);
    view.Get<PopupCommonQuestProfileUI>("ProfileUI")->SetData(m_UserQuestData);
    view.Show("ProfileUI/NameLabel", quest.MissionData()->Title() != quest.m_QuestData->Title());

    const bool hasSteps = quest.m_QuestData->m_QuestType != GLEnum::QuestType::Daily;
    const bool hasStory = quest.IsOrdered() && quest.MissionData()->HasVisualNovel();
    view.Show("Accept", hasSteps && quest.IsNew());
    view.Show("Reward", hasSteps && quest.IsReward());
    view.Show("Again", hasSteps && hasStory);
    view["Close"]->SetX(hasSteps && (quest.IsNew() || quest.IsReward() || hasStory) ? -view["Accept"]->Position().x
                                                                                    : 0);
}

void QuestProfilePopup::DestroyPopup()
{
    Report(m_ProfileEndingCallBack, m_UserQuestData, m_Step);
    MiniFramePopupBase::DestroyPopup();
}
