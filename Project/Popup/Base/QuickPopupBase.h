#pragma once

#include "Project/Popup/Base/PanelPopupBase.h"

// A popup that appears and disappears without an animation. The screen behind it dims only if the popup stays longer
// than a second.
class QuickPopupBase : public PanelPopupBase
{
public:
    static constexpr float DEFAULT_POPUP_BGPLANE_ALPHA = 0.15f;
    static constexpr float DEFAULT_POPUP_BGPLANE_ALPHA_ANI_TIME = 0.5f;
    static constexpr float DEFAULT_POPUP_BGPLANE_ALPHA_DELAY = 1;

protected:
    void SetPopupInitPos() override;
    void BeginMotion() override;
};
