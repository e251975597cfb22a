#pragma once

#include "Project/Popup/Dialogs/LoadingPopup/LoadingCover.h"

// Tells that the game waits, and keeps taps away meanwhile. Features reach it through GL::ShowLoadingPopup.
class LoadingPopup : public LoadingCover<LoadingPopupBase>
{
protected:
    void FindObjects() override;
    // Only the icon grows.
    void SetPopupScale(float scale) override { m_IconParentObj->SetScale(scale); }
};
