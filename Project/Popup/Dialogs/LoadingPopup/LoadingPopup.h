#pragma once

#include "Project/Popup/Dialogs/LoadingPopup/LoadingCover.h"

// Shows that the game is waiting, and blocks taps meanwhile. Features open it through GL::ShowLoadingPopup.
class LoadingPopup : public LoadingCover<LoadingPopupBase>
{
protected:
    void FindObjects() override;
    // Only the icon grows, not the whole popup.
    void SetPopupScale(float scale) override { m_IconParentObj->SetScale(scale); }
};
