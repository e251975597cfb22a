#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Popup/Base/FramePopupBase.h"

class TerritoryData;
struct BuildingData;

// A building of the current holding: its effects, its purpose, and what its next level requires.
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
