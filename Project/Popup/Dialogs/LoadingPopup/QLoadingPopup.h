#pragma once

#include "Project/Popup/Dialogs/LoadingPopup/LoadingCover.h"

// Keeps taps away while the game waits, but lets a short wait pass unseen: the screen dims after a second, and the
// icon comes after two. Features reach it through GL::ShowQLoadingPopup.
class QLoadingPopup : public LoadingCover<QuickPopupBase>
{
public:
    static constexpr float DEFAULT_LOADIND_DELAY = 1;

    // Real seconds from the dimming to the icon, one at least.
    void SetDelayTime(float seconds);

    void UpdatePopup() override;

protected:
    void FindObjects() override;

private:
    float m_delayTime = DEFAULT_POPUP_BGPLANE_ALPHA_DELAY + DEFAULT_LOADIND_DELAY;
    std::optional<double> m_FirstUpdateTime;
};
