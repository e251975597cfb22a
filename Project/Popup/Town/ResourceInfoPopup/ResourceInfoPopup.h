#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Popup/Base/FramePopupBase.h"

class TerritoryData;

// Shows the resources of the current holding: their amounts, the storage capacity and the hourly income. Also shows the
// player's five elements.
class ResourceInfoPopup : public MiniFramePopupBase
{
    void InitDefaults() override;
    void InitScripts() override;
    void SetCommonFrameUIData() override;
    void SetUpdateUIData();

    Ptr<TerritoryData> m_TerritoryData;
};
