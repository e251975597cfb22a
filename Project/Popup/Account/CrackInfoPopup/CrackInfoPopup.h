#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Popup/Base/ScalablePopupBase.h"

struct CommonCBData;

// The earthquake has closed the world. This counts down to its end, keeps asking the server, and starts the game anew
// when it is over. Until then the player can only wait or leave.
class CrackInfoPopup : public ScalablePopupBase
{
public:
    void ClosePopup() override;

    // The refusal that told of the earthquake.
    Ptr<CommonCBData> m_CommonCBData;

private:
    void InitScripts() override;
    void OnBGClick() override {}
};
