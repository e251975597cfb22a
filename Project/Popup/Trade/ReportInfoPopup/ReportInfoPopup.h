#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Data/GLEnum.h"
#include "Project/Popup/Base/FramePopupBase.h"

class TerritoryData;

// The status board of the current holding: its next report, what else is to come, and the ways to do more.
class ReportInfoPopup : public MiniFramePopupBase
{
public:
    // Also before it has loaded.
    void UpdatePopupHeight(float height);

private:
    void InitDefaults() override { SetPopupSize(900, 660); }
    void SetCommonFrameUIData() override;
    void SetUpButtons();
    Routine KeepCurrent();
    void ShowReport() const;
    void ShowEvents();
    void OpenTraining(GLEnum::TrainingHeroInfoType tab, int subTab);

    Ptr<TerritoryData> m_TerritoryData;
    // Those that have a row.
    std::vector<GLEnum::ReportInfoType> m_Events;
};
