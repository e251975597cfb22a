#pragma once

#include "Project/Popup/Base/ScalablePopupBase.h"

// Tells which rights the game needs, and why, before the system asks for them. Its texts are the same in every
// language. However it is closed, its destroy callback goes on.
class AccessConfirmPopup : public ScalablePopupBase
{
private:
    void InitScripts() override;
    void OnCloseBtnClick();
};
