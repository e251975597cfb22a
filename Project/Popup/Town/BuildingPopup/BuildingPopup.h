#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Data/GLEnum/Lands.h"
#include "Project/Popup/Base/FramePopupBase.h"
#include "Project/Popup/Common/Buildings/BuildingActions.h"

struct BuildingData;

// What can be built in the current holding. It only reports what the player chooses.
class BuildingPopup : public TabbedFramePopupBase
{
public:
    // For one kind of ground, only what doesn't stand yet is listed.
    GLEnum::TerritoryLandType m_SelectedLandType = GLEnum::TerritoryLandType::All;
    Handler<BuildingAction, Ptr<BuildingData>> m_OnAction;

private:
    void InitScripts() override;
    void SetCommonFrameUIData() override;
};
