#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Data/GLEnum/Lands.h"
#include "Project/Popup/Base/FramePopupBase.h"
#include "Project/Popup/Common/Buildings/BuildingActions.h"

struct BuildingData;

// Lists what can be built in the current holding, and passes the player's choice to `m_OnAction`.
class BuildingPopup : public TabbedFramePopupBase
{
public:
    // The popup lists the buildings for this kind of land that don't exist yet. With `All`, it lists the buildings for
    // every kind of land, even those that exist already.
    GLEnum::TerritoryLandType m_SelectedLandType = GLEnum::TerritoryLandType::All;
    Handler<BuildingAction, Ptr<BuildingData>> m_OnAction;

private:
    void InitScripts() override;
    void SetCommonFrameUIData() override;
};
