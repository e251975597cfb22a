#pragma once

#include "Project/Popup/Base/FramePopupBase.h"

// The own guild's stock, and the way to add to it.
class GuildResourcePopup : public MiniFramePopupBase
{
    void InitDefaults() override { SetPopupSize(760, 560); }
    void SetCommonFrameUIData() override;
    void UpdateUIData();
};
