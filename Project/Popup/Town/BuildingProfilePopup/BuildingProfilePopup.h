#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Popup/Base/FramePopupBase.h"

class TerritoryData;
struct BuildingData;

// A building of the current holding: what it gives, what it is for, and what its next level asks.
class BuildingProfilePopup : public MiniFramePopupBase
{
public:
    Ptr<BuildingData> m_SelectedBuildingData;

private:
    void InitDefaults() override { SetPopupSize(720, 660); }
    void SetCommonFrameUIData() override;
    void UpdateUIData();
    std::string GetConditionText(int level) const;

    Ptr<TerritoryData> m_CurrentTerritoryData;
};
