#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Popup/Base/FramePopupBase.h"

class TerritoryData;
struct TechnologyData;

// Shows what a technology does and requires. The player can also hide the technology from the laboratory's list.
class TechProfilePopup : public MiniFramePopupBase
{
public:
    Ptr<TechnologyData> m_SelectedTechData;

private:
    void InitDefaults() override { SetPopupSize(720, 660); }
    void SetCommonFrameUIData() override;
    void UpdateUIData();
    void OnHideBGClick();
    void OnLevelDownClick();
    void LowerLevel();

    Ptr<TerritoryData> m_CurrentTerritoryData;
};
