#pragma once

#include "Project/Popup/Common/Portraits/PortraitUI.h"

class CountdownUI;
struct UserQuestData;

namespace GLEnum
{
enum class QuestProgressType : int;
}

// One of the player's quests, "Popup/Common/CommonQuestProfileUI": its picture, a ribbon and a caption for its type,
// the mission's title, a mark if the mission has a story scene, and the remaining time if there is a time limit. See
// PortraitUI.h.
class PopupCommonQuestProfileUI : public PortraitUI
{
public:
    void SetData(const Ptr<UserQuestData>& quest);
    void ShowProfilePopup() override;

    // Passed on to the quest's profile popup, which calls it with what the player has done there.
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
