#pragma once

#include "Project/Popup/Base/FramePopupBase.h"

// The army of the current holding. Its tabs are those of MilitaryType: the units in the pool, the idle heroes, the
// corps and the marches.
class MilitaryPopup : public TabbedFramePopupBase
{
private:
    class ContentsUI;

    void InitScripts() override;
    void SetCommonFrameUIData() override;
    void OnTabShown(int tabIndex) override;

    Ref<ContentsUI> m_ContentsUI;
};
