#pragma once

#include "Project/Popup/Common/PopupCommonFrameUI.h"

// The frames Mini, Mini2, MiniNoTitle, MiniTab and MiniTab4. They are in the middle of the screen. The popup sets their
// size, which includes the title, the tabs and the close button.
class PopupCommonMiniFrameUI : public PopupCommonFrameUI
{
public:
    static constexpr FrameKind DEFAULT_KIND = FrameKind::Mini;

    static Vec2 DefaultSize(FrameKind kind);
    void ChangePopupSize(float width, float height);

    // Must be set before OnStart.
    float m_PopupWidth = 0;
    float m_PopupHeight = 0;
    float m_PopupXOffset = 0;

private:
    void OnCreate() override;
    void DoStretch() override;
    void FitTitle() override;
};
