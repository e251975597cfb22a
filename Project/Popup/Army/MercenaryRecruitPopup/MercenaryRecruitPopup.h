#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Popup/Base/FramePopupBase.h"

class PlainListUI;
class TerritoryData;
struct ArmUnitData;
struct KingdomLandData;

// The mercenaries of a village that the player holds. They join its garrison, and the current holding pays.
class MercenaryRecruitPopup : public TabbedFramePopupBase
{
public:
    Ptr<KingdomLandData> m_KingdomLandData;
    // The record that carries the village's units.
    Ptr<TerritoryData> m_CorpsTerritoryData;
    // Some may have been hired all the same.
    Handler<> m_OnFailed;

private:
    void SetCommonFrameUIData() override;
    void ShowUnits();
    void ChooseCount(const Ptr<ArmUnitData>& unit);
    void Recruit(const ArmUnitData& unit, int64_t count);

    Ref<PlainListUI> m_List;
};
