#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Popup/Base/FramePopupBase.h"

struct WorldData;

// Shows who owns a region's capital, and the region's tax, sentiment, peace and prosperity.
class ArmyBaseInfoPopup : public MiniFramePopupBase
{
public:
    Ptr<WorldData> m_WorldData;

private:
    void InitDefaults() override { SetPopupSize(780, 640); }
    void InitScripts() override;
    void SetCommonFrameUIData() override;
    void ShowCapital() const;
    void ShowFigures() const;
};
