#pragma once

#include "Project/Popup/Base/FramePopupBase.h"

// Shows the lord of the current holding, and the heroes who could take the lord's place.
class LordSelectPopup : public MainFramePopupBase
{
private:
    void SetCommonFrameUIData() override;
};
