#include "Project/Popup/Shrines/HellgateInfoPopup/HellgateQuestListUI.h"

#include "Project/Data/Current.h"
#include "Project/Data/GLEnum/StringIDs.h"
#include "Project/Data/UserInfoData.h"
#include "Project/Global/Managers/Network/HttpNetworkManager.h"
#include "Project/Global/Reply.h"
#include "Project/Popup/Common/EachNewDay.h"
#include "Project/Popup/List/PlainListUI.h"
#include "Project/Popup/Quests/QuestListItemUI.h"

void HellgateQuestListUI::OnCreate()
{
    m_List = PlainListUI::On(Node().Find("ListUI"), Message::NoInfoQuestListMessage);
    User().ShrineQuestListUpdatedCallBack.Add(HANDLER(SetShrineQuestListItem));
    User().ShrineQuestDataUpdatedCallBack.Add(HANDLER(ShowRows));
    StartRoutine(EachNewDay(HANDLER(AskForNewDay)));
}

void HellgateQuestListUI::OnEnable()
{
    m_List->Clear();
    HttpNetMgr().ShrineQuestList(Reply());
}

// Loads the quests of the new day, since the server refuses yesterday's.
void HellgateQuestListUI::AskForNewDay()
{
    if (IsActive())
        HttpNetMgr().ShrineQuestList(Reply().Unasked(HANDLER(AskForNewDay)));
}

void HellgateQuestListUI::SetShrineQuestListItem()
{
    m_Quests = User().GetShrineQuestDataList();
    ShowRows();
}

void HellgateQuestListUI::ShowRows()
{
    m_List->Show<QuestListItemUI>("QuestItemUI", m_Quests);
}
