#pragma once

#include "Project/Popup/Base/FramePopupBase.h"

// The weeks of the season, each with its events; those that are not in progress lie under a veil.
class WeekEventPopup : public WithFrame<MiniFramePopupBase, FrameKind::MiniNoTitle>
{
private:
    void InitDefaults() override { SetPopupSize(1000, 690); }
    void SetCommonFrameUIData() override;
};
