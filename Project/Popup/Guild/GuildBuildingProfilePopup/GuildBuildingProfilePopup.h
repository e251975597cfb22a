#pragma once

#include "Project/Data/Guild/GuildBuildingData.h"
#include "Project/Popup/Base/FramePopupBase.h"

// The card of a guild building or statue. It shows the effect of one level, and what the next level needs.
class GuildBuildingProfilePopup : public MiniFramePopupBase
{
public:
    Ptr<GuildBuildingData> m_GuildBuildingData;
    // The level to show, or null for level 0. Ignored for a statue, which has only one level.
    Ptr<GuildBuildingData::LevelData> m_GuildBuildingLevelData;

private:
    void InitDefaults() override { SetPopupSize(720, 660); }
    void SetCommonFrameUIData() override;
    void UpdateUIData();
    std::string GetConditionText() const;
};
