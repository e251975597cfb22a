#pragma once

#include "Project/Popup/Base/ScalablePopupBase.h"

// Fetches the server's notice and shows it. The player may close it for now, or hide it for seven days.
class NotifyPopup : public ScalablePopupBase
{
public:
    void DestroyPopup() override;

    // Called when the popup is gone, however it was closed.
    Handler<> m_CloseCallBack;

private:
    void InitScripts() override;
};
