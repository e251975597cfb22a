#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Popup/Base/ScalablePopupBase.h"

struct CommonCBData;

// Shown while an earthquake has closed the game's world for everybody. Counts down to its end, keeps asking the server,
// and restarts the game when the earthquake is over. Until then the player can only wait or quit.
class CrackInfoPopup : public ScalablePopupBase
{
public:
    void ClosePopup() override;

    // The server's reply that reported the earthquake.
    Ptr<CommonCBData> m_CommonCBData;

private:
    void InitScripts() override;
    void OnBGClick() override {}
};
