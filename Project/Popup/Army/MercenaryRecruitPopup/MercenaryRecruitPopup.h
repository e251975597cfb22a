#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Popup/Base/FramePopupBase.h"

class PlainListUI;
class TerritoryData;
struct ArmUnitData;
struct KingdomLandData;

// Recruits mercenaries in a village that the player holds. They join the village's garrison, and the current holding
// pays for them.
class MercenaryRecruitPopup : public TabbedFramePopupBase
{
public:
    Ptr<KingdomLandData> m_KingdomLandData;
    // The record that contains the village's units.
    Ptr<TerritoryData> m_CorpsTerritoryData;
    // Called after a failed request. The handler must load the village again, because the units may have been recruited
    // anyway.
    Handler<> m_OnFailed;

private:
    void SetCommonFrameUIData() override;
    void ShowUnits();
    void ChooseCount(const Ptr<ArmUnitData>& unit);
    void Recruit(const ArmUnitData& unit, int64_t count);

    Ref<PlainListUI> m_List;
};
