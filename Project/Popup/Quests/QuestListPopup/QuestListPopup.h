#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Popup/Base/FramePopupBase.h"

class PlainListUI;
struct UserQuestData;

// The journal of open quests, with the tabs of QuestListType. The event tab appears once there is an event quest.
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
    // The quests in the list. A finished quest stays in the list until the list is built again.
    std::vector<Ptr<UserQuestData>> m_Quests;
    bool m_HasQuests = false;
    bool m_HasEventTab = false;
};
