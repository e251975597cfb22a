#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Popup/Base/FramePopupBase.h"

struct WorldData;

// A region's weather, terrain and master, with the ways to its army bases and to its policy.
class ArmyBaseSummaryPopup : public MiniFramePopupBase
{
public:
    Ptr<WorldData> m_WorldData;

private:
    void InitDefaults() override { SetPopupSize(800, 640); }
    void InitScripts() override;
    void SetCommonFrameUIData() override;
    void OnMapBtnClick();
    void OnPolicyBtnClick();
};
