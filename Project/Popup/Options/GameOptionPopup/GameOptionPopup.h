#pragma once

#include "Project/Popup/Base/FramePopupBase.h"

// The settings of this device, and the account; its tabs are a GameOptionType. The last two only open the menu's editor
// and the support form.
class GameOptionPopup : public TabbedFramePopupBase
{
public:
    void DestroyPopup() override;

private:
    void InitDefaults() override { m_NotifySettings = NotifySettings(); }
    void InitScripts() override;
    void SetCommonFrameUIData() override;
    void OnTabBtnClick(int tabIndex) override;
    void OnTabShown(int tabIndex) override;
    static std::array<bool, 3> NotifySettings();

    // As they were at the opening.
    std::array<bool, 3> m_NotifySettings{};
};
