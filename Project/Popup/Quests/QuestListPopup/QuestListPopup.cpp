#include "Project/Popup/Quests/QuestListPopup/QuestListPopup.h"

#include "Engine/Interface/Sprite.h"
#include "Project/Data/ConfigData.h"
#include "Project/Data/Guild/GuildData.h"
#include "Project/Data/Lord/LordNews.h"
#include "Project/Data/Quest/UserQuestData.h"
#include "Project/Global/Managers/LocalString/LocalStringManager.h"
#include "Project/Popup/List/PlainListUI.h"
#include "Project/Popup/Quests/QuestListItemUI.h"
#include "Project/Popup/Screen.h"
#include "Project/Popup/Story/VNReplayListPopup/VNReplayListPopup.h"

using namespace GLEnum;

namespace
{
constexpr float REPLAY_BUTTON_ROOM = 70;

std::vector<QuestType> GetQuestType(QuestListType tab)
{
    switch (tab)
    {
    case QuestListType::Daily: return {QuestType::Daily};
    case QuestListType::Weekly: return {QuestType::Weekly};
    case QuestListType::Event: return {QuestType::Event};
    default:
        return {QuestType::Main, QuestType::CondNormal, QuestType::CondSocial, QuestType::CondCheck,
                QuestType::Premium};
    }
}
} // namespace

void QuestListPopup::InitScripts()
{
    const View view = Contents();
    m_List = PlainListUI::On(view["ListUI"], Message::NoInfoQuestListMessage);
    view.OnTap("ReplayBtn", {this, [] { PopupMgr().ShowPopup<VNReplayListPopup>(); }});
    TabbedFramePopupBase::InitScripts();
}

void QuestListPopup::SetCommonFrameUIData()
{
    m_CommonFrameUI->SetTexts(PopupType::QuestListPopup, int(QuestListType::Event));
    m_CommonFrameUI->SetTipSpace(REPLAY_BUTTON_ROOM);
    User().UserQuestListUpdatedCallBack.Add(HANDLER(RefreshQuestListItem));
    User().UserQuestDataUpdatedCallBack.Add(HANDLER(ShowRows));
    Guilds().MyGuildDataUpdateCallBack.Add(HANDLER(ShowRows));
    // When the server sends new counts of quests, the list may be out of date.
    User().UserQuestCountUpdatedCallBack.Add({this, [] { HttpNetMgr().QuestList({}); }});
    HttpNetMgr().QuestList(Reply().Failed(HANDLER(ClosePopup)));
}

void QuestListPopup::OnTabShown(int tabIndex)
{
    m_CommonFrameUI->SetTip(LocalStringMgr().GetPopupTipString(PopupType::QuestListPopup, tabIndex));
    m_List->Clear();
    if (m_HasQuests)
        RefreshQuestListItem();
}

void QuestListPopup::RefreshQuestListItem()
{
    const auto tab = QuestListType(ActiveTab());
    m_HasQuests = true;
    m_Quests = User().GetUserQuestValidList(GetQuestType(tab));
    if (tab == QuestListType::Event)
    {
        std::ranges::sort(m_Quests, {},
                          [](const Ptr<UserQuestData>& quest)
                          { return std::tuple(quest->m_QuestData->m_ID, quest->m_MissionID, quest->m_OrderedID); });
        Config().SetEventQuestCheck();
        LordNews::Inst().Seen.Raise(LordNews::Novelty::EventQuest);
    }
    ShowRows();
}

void QuestListPopup::ShowRows()
{
    if (!m_HasQuests)
        return;
    UpdateTabs();
    m_List->Show<QuestListItemUI>("QuestItemUI", m_Quests);
}

void QuestListPopup::UpdateTabs()
{
    if (!m_HasEventTab && !User().GetUserQuestValidList(QuestType::Event).empty())
    {
        m_HasEventTab = true;
        m_CommonFrameUI->SetTexts(PopupType::QuestListPopup, int(QuestListType::Count));
        m_CommonFrameUI->SetActiveTab(ActiveTab());
        m_CommonFrameUI->SetTip(LocalStringMgr().GetPopupTipString(PopupType::QuestListPopup, ActiveTab()));
    }
    for (int tab = 0; tab < int(m_HasEventTab ? QuestListType::Count : QuestListType::Event); ++tab)
    {
        const std::vector<QuestType> types = GetQuestType(QuestListType(tab));
        const bool hasReward = User().IsUserQuest(QuestProgressType::Reward, types);
        const bool isNew =
            QuestListType(tab) == QuestListType::Event && User().IsUserQuest(QuestProgressType::New, types);
        ActivateNewMark(tab, hasReward || isNew);
        GetActivateNewMarkSprite(tab)->SetSpriteName(
            SNConst::GetQuestEventBtnNewMarkSpriteName(hasReward ? QuestProgressType::Reward : QuestProgressType::New));
    }
}
