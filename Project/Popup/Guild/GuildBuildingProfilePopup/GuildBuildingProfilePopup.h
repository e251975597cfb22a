#pragma once

#include "Project/Data/Guild/GuildBuildingData.h"
#include "Project/Popup/Base/FramePopupBase.h"

// The card of a guild building or statue: the effect of a level, its description, and what the level after it needs.
class GuildBuildingProfilePopup : public MiniFramePopupBase
{
public:
    Ptr<GuildBuildingData> m_GuildBuildingData;
    // None for level 0. A statue shows its one level whatever stands here.
    Ptr<GuildBuildingData::LevelData> m_GuildBuildingLevelData;

private:
    void InitDefaults() override { SetPopupSize(720, 660); }
    void SetCommonFrameUIData() override;
    void UpdateUIData();
    std::string GetConditionText() const;
};
