#pragma once

#include "Project/Popup/Dialogs/LoadingPopup/LoadingCover.h"

// Blocks taps while the game is waiting, but doesn't show short waits: the screen dims after one second, and the icon
// appears after two. Features open it through GL::ShowQLoadingPopup.
class QLoadingPopup : public LoadingCover<QuickPopupBase>
{
public:
    static constexpr float DEFAULT_LOADIND_DELAY = 1;

    // The icon appears this many seconds after the screen dims. The minimum is 1.
    void SetDelayTime(float seconds);

    void UpdatePopup() override;

protected:
    void FindObjects() override;

private:
    float m_delayTime = DEFAULT_POPUP_BGPLANE_ALPHA_DELAY + DEFAULT_LOADIND_DELAY;
    std::optional<double> m_FirstUpdateTime;
};
