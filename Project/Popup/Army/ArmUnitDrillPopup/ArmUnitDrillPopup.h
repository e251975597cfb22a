#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Popup/Base/FramePopupBase.h"

class CountChoiceUI;
class TerritoryData;
struct ArmUnitData;

// Asks how many units to drill or recruit, and shows what they cost the current holding. The caller sends the request.
class ArmUnitDrillPopup : public MiniFramePopupBase
{
public:
    void DestroyPopup() override;

    Ptr<ArmUnitData> m_ArmUnitData;
    // The village that the mercenaries join, or null for a drill.
    Ptr<TerritoryData> m_Village;
    // Called with the number of units when the popup is gone, but only after OK.
    Handler<int64_t> m_ArmUnitDrillCallBack;

private:
    void InitDefaults() override { SetPopupSize(760, 620); }
    void InitScripts() override;
    void SetCommonFrameUIData() override;
    void DrawPortrait();
    void DrawPrice(int64_t count);
    int64_t Seconds(int64_t count) const;
    void OnDrillOKClick();
    void Accept(int64_t count);

    Ptr<TerritoryData> m_CurrTerritoryData;
    Ptr<TerritoryData> m_CorpsTerritoryData;
    Ref<CountChoiceUI> m_Count;
    int64_t m_DrillCount = 0;
};
