#pragma once

#include "Project/Popup/Base/FramePopupBase.h"

// The wounded of the current holding, who are healed at once for resources.
class ArmHealingPopup : public TabbedFramePopupBase
{
private:
    void InitScripts() override;
    void SetCommonFrameUIData() override;
};
