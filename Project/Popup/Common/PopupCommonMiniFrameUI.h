#pragma once

#include "Project/Popup/Common/PopupCommonFrameUI.h"

// The frames of a given size in the middle of the screen: Mini, Mini2, MiniNoTitle, MiniTab and MiniTab4. The size
// includes the title, the tabs and the close button. The paper behind the contents begins 58 below the top of the frame
// (Mini2: 72).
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
