#pragma once

#include "Engine/Core/Ptr.h"
#include "Engine/Scene/SceneObject.h"

class PlainListUI;
struct UserQuestData;

// The quests of the current shrine, in the child "ListUI". They are read each time the list is shown, and on a new day.
class HellgateQuestListUI : public Component
{
private:
    void OnCreate() override;
    void OnEnable() override;
    void AskForNewDay();
    void SetShrineQuestListItem();
    void ShowRows();

    Ref<PlainListUI> m_List;
    // Sorted when the server's list arrives. A quest whose state changes keeps its row until the next list.
    std::vector<Ptr<UserQuestData>> m_Quests;
};
