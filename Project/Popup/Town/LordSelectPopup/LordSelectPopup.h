#pragma once

#include "Project/Popup/Base/FramePopupBase.h"

// The lord of the current holding, over those who could take his place.
class LordSelectPopup : public MainFramePopupBase
{
private:
    void SetCommonFrameUIData() override;
};
