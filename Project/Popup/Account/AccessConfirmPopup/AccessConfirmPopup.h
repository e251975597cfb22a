#pragma once

#include "Project/Popup/Base/ScalablePopupBase.h"

// Explains which permissions the game needs, and why, before the system asks for them. The explanations are always in
// Korean.
class AccessConfirmPopup : public ScalablePopupBase
{
private:
    void InitScripts() override;
    void OnCloseBtnClick();
};
