#pragma once

#include "Project/Popup/Common/Buildings/BuildingInfoPopupBase.h"

// The popup of buildings that have nothing to show but their state.
class BuildingInfoPopup : public BuildingInfoPopupBase
{
public:
    BuildingInfoPopup() : BuildingInfoPopupBase(GLEnum::PopupType::BuildingInfoPopup, 1) {}
};
