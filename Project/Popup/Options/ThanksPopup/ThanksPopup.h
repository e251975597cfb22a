#pragma once

#include "Project/Popup/Base/ScalablePopupBase.h"

// The credits. Their text is in the template.
class ThanksPopup : public ScalablePopupBase
{
private:
    void InitScripts() override;
};
