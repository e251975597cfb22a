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
    // For ArmUnitBuff, which with a title of its own needs no technology. None tells that no unit is concerned.
    Ptr<ArmUnitTechBuffData> m_ArmUnitTechBuffData;
    std::string m_Title;

private:
    void InitScripts() override;
    void SetCommonFrameUIData() override;
    void ShowFigures();
    void ShowUnits();
    void ShowDescriptions();
};
