#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Popup/Base/FramePopupBase.h"

struct WorldData;

// The lord of a region's capital greets whoever comes to its map.
class ArmyBaseIntroPopup : public MiniFramePopupBase
{
public:
    Ptr<WorldData> m_WorldData;

private:
    void InitDefaults() override { SetPopupSize(760, 560); }
    void InitScripts() override;
    void SetCommonFrameUIData() override;
};
