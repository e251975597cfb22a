#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Popup/Base/FramePopupBase.h"

struct WorldData;

// A region's policy: who holds its capital, its tax rate, and the state of its people.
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
