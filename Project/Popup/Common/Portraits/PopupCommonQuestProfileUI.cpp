#include "Project/Popup/Common/Portraits/PopupCommonQuestProfileUI.h"

#include "Engine/Interface/Label.h"
#include "Engine/Interface/Sprite.h"
#include "Engine/Scene/Templates.h"
#include "Project/Data/GLEnum/StringIDs.h"
#include "Project/Data/Quest/QuestData.h"
#include "Project/Data/Quest/QuestMissionData.h"
#include "Project/Data/Quest/UserQuestData.h"
#include "Project/Global/CLConst.h"
#include "Project/Global/GL.h"
#include "Project/Global/Managers/PopupManager/PopupManager.h"
#include "Project/Global/Managers/Time/TimeManager.h"
#include "Project/Global/SNConst.h"
#include "Project/Popup/Common/CountdownUI.h"
#include "Project/Popup/Quests/QuestProfilePopup/QuestProfilePopup.h"

REGISTER_COMPONENT_AND_ATTRIBUTE(PopupCommonQuestProfileUI, "quest-portrait");

namespace
{
DisplayText CaptionOf(GLEnum::QuestType type)
{
    using enum GLEnum::QuestType;
    switch (type)
    {
    case Main: return Caption::QuestMain;
    case Daily: return Caption::QuestDaily;
    case CondSocial: return Caption::QuestCondSocial;
    case CondCheck: return Caption::QuestCondCheck;
    case Premium: return Caption::QuestCondPremium;
    case Shrine:
    case None: return {};
    default: return Caption::QuestCondNormal;
    }
}
} // namespace

void PopupCommonQuestProfileUI::FindObjects()
{
    m_RibbonSprite = Node().Find<Sprite>("RibbonSprite");
    m_MovieIcon = Node().Find("MovieIconSprite");
    m_Countdown = Node().Find<CountdownUI>("Time");
}

void PopupCommonQuestProfileUI::SetData(const Ptr<UserQuestData>& quest)
{
    m_UserQuestData = quest && quest->m_QuestData ? quest : nullptr;
    if (!ShowIf(bool(m_UserQuestData)))
        return;
    const QuestData& kind = *quest->m_QuestData;
    const GL::AtlasPtr atlas = GL::Inst().LoadResMgrQuestNBoardProfileAtlas();
    SetPicture(atlas, GL::HasAtlasSprite(atlas, kind.m_ProfileSprite) ? kind.m_ProfileSprite : SNConst::QUEST_DISABLE);

    const DisplayText caption = CaptionOf(kind.m_QuestType);
    SetCaption(caption);
    m_CaptionLabel->SetEffectColor(CLConst::GetQuestTypeStringOutlineColor(kind.m_QuestType));
    m_RibbonSprite->SetSpriteName(SNConst::GetQuestProfileRibbonSpriteName(kind.m_QuestType));
    m_RibbonSprite->Node().SetActive(!caption.empty());
    DrawState();
}

bool PopupCommonQuestProfileUI::RunsAgainstClock() const
{
    return (m_UserQuestData->IsOrdered() || m_UserQuestData->IsReward()) && m_UserQuestData->IsTimeProgressive();
}

void PopupCommonQuestProfileUI::DrawState()
{
    const UserQuestData& quest = *m_UserQuestData;
    const Ptr<QuestMissionData> mission = quest.MissionData();
    SetName(mission ? mission->Title() : "");
    m_MovieIcon->SetActive(quest.m_QuestData->m_QuestType != GLEnum::QuestType::Daily && quest.IsOrdered() && mission &&
                           mission->HasVisualNovel());

    m_IsRunning = RunsAgainstClock();
    m_Countdown->Node().SetActive(m_IsRunning);
    if (m_IsRunning)
        m_Countdown->Until(TimeMgr().GetCompleteDateTime(quest.RemainingSeconds()));
}

void PopupCommonQuestProfileUI::OnUpdate()
{
    if (!m_UserQuestData || RunsAgainstClock() == m_IsRunning)
        return;
    DrawState();
    if (!m_IsRunning)
        m_ProgressTimerEndCallBack.CallIfAlive();
}

void PopupCommonQuestProfileUI::ShowProfilePopup()
{
    const Ref<QuestProfilePopup> popup = PopupMgr().ShowPopup<QuestProfilePopup>();
    popup->m_UserQuestData = m_UserQuestData;
    popup->m_ProfileEndingCallBack = m_ProfileEndingCallBack;
}
