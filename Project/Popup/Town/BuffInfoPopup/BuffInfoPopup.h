#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Data/GLEnum/MainScreen.h"
#include "Project/Popup/Base/FramePopupBase.h"

struct ArmUnitTechBuffData;
struct TechnologyData;

// What one more level of a technology, or the transfer of a skill, would change in the current holding.
class BuffInfoPopup : public MiniFramePopupBase
{
public:
    GLEnum::BuffInfoType m_BuffInfoType = GLEnum::BuffInfoType::None;
    Ptr<TechnologyData> m_TechData;
    int m_CurTechLevel = 0;
    // Only for `ArmUnitBuff`: the units that are affected, or null if there are none.
    Ptr<ArmUnitTechBuffData> m_ArmUnitTechBuffData;
    // Only for `ArmUnitBuff`: the title. If it is empty, the title names the technology.
    std::string m_Title;

private:
    void InitScripts() override;
    void SetCommonFrameUIData() override;
    void ShowFigures();
    void ShowUnits();
    void ShowDescriptions();
};
