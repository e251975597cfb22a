#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Popup/Base/FramePopupBase.h"

struct WorldData;

// The greeting from the lord of a region's capital, shown to players who enter the region's map.
class ArmyBaseIntroPopup : public MiniFramePopupBase
{
public:
    Ptr<WorldData> m_WorldData;

private:
    void InitDefaults() override { SetPopupSize(760, 560); }
    void InitScripts() override;
    void SetCommonFrameUIData() override;
};
