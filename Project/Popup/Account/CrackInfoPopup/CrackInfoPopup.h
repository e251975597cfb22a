#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Popup/Base/ScalablePopupBase.h"

struct CommonCBData;

// Shown while an earthquake moves the cities in the game, since nobody can play then. Counts down to the end of the
// earthquake, and restarts the game when the server is open again.
class CrackInfoPopup : public ScalablePopupBase
{
public:
    void ClosePopup() override;

    // The server's reply that says how long the game is closed.
    Ptr<CommonCBData> m_CommonCBData;

private:
    void InitScripts() override;
    void OnBGClick() override {}
};
