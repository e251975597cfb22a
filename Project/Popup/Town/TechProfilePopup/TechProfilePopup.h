#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Popup/Base/FramePopupBase.h"

class TerritoryData;
struct TechnologyData;

// A technology in the current holding: what it gives and asks. Here the player hides it, or gives up a level.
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
