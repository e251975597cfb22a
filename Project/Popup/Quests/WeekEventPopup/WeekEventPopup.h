#pragma once

#include "Project/Popup/Base/FramePopupBase.h"

// The weeks of the season, each with its events. The weeks that are not in progress are dimmed.
class WeekEventPopup : public WithFrame<MiniFramePopupBase, FrameKind::MiniNoTitle>
{
private:
    void InitDefaults() override { SetPopupSize(1000, 690); }
    void SetCommonFrameUIData() override;
};
