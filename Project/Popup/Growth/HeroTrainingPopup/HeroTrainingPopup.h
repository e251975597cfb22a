#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Data/Hero/HeroTrainingTable.h"
#include "Project/Popup/Base/FramePopupBase.h"

struct TerritoryHeroData;

// Turns drill cards into a hero's experience. It shows the effect of the chosen cards, and stays open after a drill.
class HeroTrainingPopup : public MiniFramePopupBase
{
public:
    Ptr<TerritoryHeroData> m_HeroUnitData;

private:
    void InitDefaults() override { SetPopupSize(800, 640); }
    void InitScripts() override;
    void SetCommonFrameUIData() override;
    void ResetHeroUnitData();
    void ResetDrillData();
    void SetCardUI();
    void SetDrillCount(int count);
    void HeroDrill();
    Routine ShowDrill(int beforeLevel, int64_t beforeExp, int cards, DrillPlan plan);

    DrillPlan::Limit m_Limit;
    int m_CardCount = 1;
    // False while a request is in flight and while its result is shown.
    bool m_CanAction = true;
};
