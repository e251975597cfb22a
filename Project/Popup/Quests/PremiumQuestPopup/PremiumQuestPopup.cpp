#include "Project/Popup/Quests/PremiumQuestPopup/PremiumQuestPopup.h"

#include "Project/Data/Quest/UserQuestData.h"
#include "Project/Network/Http/Protocol/Quests.h"
#include "Project/Popup/Common/Portraits/PopupCommonQuestProfileUI.h"
#include "Project/Popup/Common/QuestRewardsUI.h"
#include "Project/Popup/Screen.h"

using enum Message;

void PremiumQuestPopup::InitScripts()
{
    const View view = Contents();
    const UserQuestData& quest = *m_UserQuestData;
    const Ref<PopupCommonQuestProfileUI> portrait = view.Get<PopupCommonQuestProfileUI>("ProfileUI");
    portrait->SetData(m_UserQuestData);
    portrait->m_ProgressTimerEndCallBack = HANDLER(ClosePopup);
    if (const Ptr<QuestMissionData> mission = quest.MissionData())
    {
        const std::string title = quest.m_QuestData->Title();
        view.SetText("TitleLabel", title);
        view.SetText("DescLabel", StringUtil::GetQuestEndConditionString(quest));
        view.SetText("MessageLabel", Words(PremiumQuestMessage, title));
        view.Get<QuestRewardsUI>("RewardUI")->SetData(*quest.m_QuestData, *mission);
    }

    view.OnTap("OK", HANDLER(ClosePopup));
    view.OnTap("Cancel",
               {this, [this]
                { Confirm(PremiumQuestAbandonConfirmTitle, PremiumQuestAbandonConfirmMessage, HANDLER(Abandon)); }});
    if (m_ViewMode == ViewMode::ViewOnly)
    {
        view.Show("Cancel", false);
        view["OK"]->SetX(0);
    }
    MiniFramePopupBase::InitScripts();
}

void PremiumQuestPopup::SetCommonFrameUIData()
{
    m_CommonFrameUI->SetTitle(m_PoupTitle.empty()
                                  ? LocalStringMgr().GetPopupTitle(GLEnum::PopupType::PremiumQuestConfirmPopup)
                                  : m_PoupTitle);
}

void PremiumQuestPopup::Abandon()
{
    using Result = QuestProgressOrderCBData;
    HttpNetMgr().QuestProgressOrder(m_UserQuestData->m_OrderedID, GLEnum::QuestProgressType::Abandon,
                                    Reply(&Result::QuestResCode)
                                        .Then({this,
                                               [this]
                                               {
                                                   UserInfoData::UpdateQuestCount();
                                                   ClosePopup();
                                               }})
                                        .Invalid({Result::QUEST_ORDER_FAIL_INVALID}, HANDLER(ClosePopup)));
}
