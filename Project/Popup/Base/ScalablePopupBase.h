#pragma once

#include "Project/Popup/Base/MovablePopupBase.h"

// A dialog that grows into view over a dimmed screen. A tap beside it closes it.
class ScalablePopupBase : public MovablePopupBase
{
public:
    static constexpr float DEFAULT_POPUP_SHOW_DURATION = 0.3f;
    static constexpr float DEFAULT_POPUP_HIDE_DURATION = 0.2f;
    static constexpr float POPUP_BGPLANE_ALPHA_MAX = 0.7f;
    static constexpr float POPUP_SCALE_FROM = 0.7f;

protected:
    void InitVariables() override;
    void SetPopupInitPos() override;
    void DoShowing(float elapsedTime) override;
    void DoHiding(float elapsedTime) override;
    void OnBGClick() override;

    // Called in each frame of the animation. `share`: how far the popup has faded in, from 0 to 1. `scale`: the popup's
    // size, where 1 is its full size.
    virtual void SetPopupFade(float share);
    virtual void SetPopupScale(float scale);
};
