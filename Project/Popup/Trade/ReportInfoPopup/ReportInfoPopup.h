#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Data/GLEnum.h"
#include "Project/Popup/Base/FramePopupBase.h"

class TerritoryData;

// The status of the current holding: its next report, other coming events, and buttons for what the player could do.
class ReportInfoPopup : public MiniFramePopupBase
{
public:
    // May also be called before the popup has loaded.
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
    // The events that have a row now.
    std::vector<GLEnum::ReportInfoType> m_Events;
};
