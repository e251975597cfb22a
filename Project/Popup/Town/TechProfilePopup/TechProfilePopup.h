#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Popup/Base/FramePopupBase.h"

class TerritoryData;
struct TechnologyData;

// A technology in the current holding: its effects and requirements. The player can hide it here, or give up a level.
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
