#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Popup/Base/FramePopupBase.h"

class PlainListUI;
struct UserQuestData;

// The journal of open quests; its tabs are a QuestListType. That of the events appears once there is an event quest.
class QuestListPopup : public TabbedFramePopupBase
{
private:
    void InitScripts() override;
    void SetCommonFrameUIData() override;
    void OnTabShown(int tabIndex) override;

    void RefreshQuestListItem();
    void UpdateTabs();
    void ShowRows();

    Ref<PlainListUI> m_List;
    // As they were when the list was last built: a quest that has just been finished keeps its row until the next.
    std::vector<Ptr<UserQuestData>> m_Quests;
    bool m_HasQuests = false;
    bool m_HasEventTab = false;
};
