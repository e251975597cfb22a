#pragma once

#include "Project/Popup/Base/FramePopupBase.h"

// The settings of this device, and the account. The tabs are those of GameOptionType; the last two only open the editor
// of the menu and the support form.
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

    // The settings when the popup was opened.
    std::array<bool, 3> m_NotifySettings{};
};
