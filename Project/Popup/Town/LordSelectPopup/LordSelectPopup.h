#pragma once

#include "Project/Popup/Base/FramePopupBase.h"

// Shows the lord of the current holding, and below it the heroes who could take this post.
class LordSelectPopup : public MainFramePopupBase
{
private:
    void SetCommonFrameUIData() override;
};
