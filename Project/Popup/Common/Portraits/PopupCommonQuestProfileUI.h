#pragma once

#include "Project/Popup/Common/Portraits/PortraitUI.h"

class CountdownUI;
struct UserQuestData;

namespace GLEnum
{
enum class QuestProgressType : int;
}

// The portrait of one of the player's quests. The template is "Popup/Common/CommonQuestProfileUI". PortraitUI.h shows
// how to use a portrait.
class PopupCommonQuestProfileUI : public PortraitUI
{
public:
    void SetData(const Ptr<UserQuestData>& quest);
    void ShowProfilePopup() override;

    // Called after the quest's profile popup has closed. The arguments are the quest and the player's choice in that
    // popup.
    Handler<Ptr<UserQuestData>, GLEnum::QuestProgressType> m_ProfileEndingCallBack;
    Handler<> m_ProgressTimerEndCallBack;

private:
    void FindObjects() override;
    void OnUpdate() override;
    bool RunsAgainstClock() const;
    void DrawState();

    Ptr<UserQuestData> m_UserQuestData;
    bool m_IsRunning = false;
    Ref<Sprite> m_RibbonSprite;
    Ref<SceneObject> m_MovieIcon;
    Ref<CountdownUI> m_Countdown;
};
