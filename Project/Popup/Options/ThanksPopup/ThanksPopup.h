#pragma once

#include "Project/Popup/Base/ScalablePopupBase.h"

// The credits, which stand in its template.
class ThanksPopup : public ScalablePopupBase
{
private:
    void InitScripts() override;
};
