#pragma once

#include "Project/Popup/Base/ScalablePopupBase.h"

// A popup that fades in over a lightly dimmed screen, without growing.
class LoadingPopupBase : public ScalablePopupBase
{
public:
    static constexpr float POPUP_BGPLANE_ALPHA_MAX = 0.2f;

protected:
    void SetPopupFade(float share) override;
    void SetPopupScale(float) override {}

private:
    // How far the popup has faded in, from 0 to 1.
    float m_Share = 0;
};
