#pragma once

#include "Project/Popup/Common/Portraits/PortraitUI.h"

class CountdownUI;
struct UserQuestData;

namespace GLEnum
{
enum class QuestProgressType : int;
}

// A quest of the player, "Popup/Common/CommonQuestProfileUI": its picture, the ribbon and caption of its kind, the
// mission's title, a mark when a story plays, and the time while it runs against the clock. See PortraitUI.h.
class PopupCommonQuestProfileUI : public PortraitUI
{
public:
    void SetData(const Ptr<UserQuestData>& quest);
    void ShowProfilePopup() override;

    // For its profile popup, which tells what the player has done there.
    Handler<Ptr<UserQuestData>, GLEnum::QuestProgressType> m_ProfileEndingCallBack;
    // Once, when the quest stops running against the clock.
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
