#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Popup/Base/FramePopupBase.h"

struct WorldData;

// A region's weather, terrain and ruling guild, with buttons that open its army bases and its policy.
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
