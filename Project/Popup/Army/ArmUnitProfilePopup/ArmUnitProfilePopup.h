#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Data/GLEnum.h"
#include "Project/Popup/Base/FramePopupBase.h"

class CountChoiceUI;
class TerritoryData;
struct ArmUnitData;
struct IArmCorpsData;

// One kind of unit in the current holding: its values, its weapons and what it requires. Wounded units can also be
// dismissed here. Opened by a tap on a unit's portrait.
class ArmUnitProfilePopup : public MiniFramePopupBase
{
public:
    Ptr<ArmUnitData> m_SelectedArmUnitData;
    // The popup shows how many of these units the corps has, plus `m_AdditionalCount`. The corps may be null.
    Ptr<IArmCorpsData> m_SelectedArmCorpsData;
    int64_t m_AdditionalCount = 0;
    GLEnum::ArmUnitDeleteType m_ArmUnitDeleteType = GLEnum::ArmUnitDeleteType::None;

private:
    void InitDefaults() override { SetPopupSize(760, 660); }
    void InitScripts() override;
    void SetCommonFrameUIData() override;
    int64_t Count() const;
    void UpdateUIData();
    void ShowDismissal(bool isShown);
    void OfferDismissal();
    void DeleteArmUnit(int64_t count);

    Ptr<TerritoryData> m_TerritoryData;
    Ref<CountChoiceUI> m_Count;
};
