#pragma once

#include "Engine/Core/Ptr.h"
#include "Engine/Scene/SceneObject.h"

class PlainListUI;
struct UserQuestData;

// The quests of the current shrine, in its object's "ListUI". It asks for them each time it is shown, and on a new day.
class HellgateQuestListUI : public Component
{
private:
    void OnCreate() override;
    void OnEnable() override;
    void AskForNewDay();
    void SetShrineQuestListItem();
    void ShowRows();

    Ref<PlainListUI> m_List;
    // In the order in which they came: a quest that moves on keeps its row until the next list.
    std::vector<Ptr<UserQuestData>> m_Quests;
};
