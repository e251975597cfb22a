#pragma once

#include "Project/Data/Event/EventData.h"
#include "Project/Popup/Base/FramePopupBase.h"

// Shows up to three events of a week, with their descriptions.
class WeekEventDetailPopup : public MiniFramePopupBase
{
public:
    Ptr<EventData::Weekly> m_Weekly;

private:
    void InitDefaults() override { SetPopupSize(760, 520); }
    void InitScripts() override;
    void SetCommonFrameUIData() override;
};
