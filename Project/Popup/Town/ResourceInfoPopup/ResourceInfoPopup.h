#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Popup/Base/FramePopupBase.h"

class TerritoryData;

// What the current holding has, can store and makes in an hour, and the player's five elements.
class ResourceInfoPopup : public MiniFramePopupBase
{
    void InitDefaults() override;
    void InitScripts() override;
    void SetCommonFrameUIData() override;
    void SetUpdateUIData();

    Ptr<TerritoryData> m_TerritoryData;
};
