#pragma once

#include "Project/Popup/Base/FramePopupBase.h"

// The stock of the player's guild, with a button to donate.
class GuildResourcePopup : public MiniFramePopupBase
{
    void InitDefaults() override { SetPopupSize(760, 560); }
    void SetCommonFrameUIData() override;
    void UpdateUIData();
};
