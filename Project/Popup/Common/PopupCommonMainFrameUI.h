#pragma once

#include "Project/Popup/Common/PopupCommonFrameUI.h"

// The frames as wide as the screen: Main, Main2, Main3, Tabbed and ShiftTabbed.
class PopupCommonMainFrameUI : public PopupCommonFrameUI
{
public:
    static constexpr FrameKind DEFAULT_KIND = FrameKind::Main;

    // How far the tabs and the tip bar are shifted to the right. Must be set before OnStart.
    float m_TabShiftOffset = 0;

private:
    void OnCreate() override;
    void DoStretch() override;
};
