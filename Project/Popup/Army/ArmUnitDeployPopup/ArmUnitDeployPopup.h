#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Popup/Base/FramePopupBase.h"

class ArmUnitEdit;
class CountChoiceUI;
struct ArmUnitData;

// Asks how many units of one kind a hero is to lead. The caller then makes the change.
class ArmUnitDeployPopup : public MiniFramePopupBase
{
public:
    void DestroyPopup() override;

    MutablePtr<ArmUnitEdit> m_Edit;
    Ptr<ArmUnitData> m_SelectedArmUnitData;
    // Called once the popup is gone. "OK" gives the chosen number, "Cancel" gives 0: the hero is to lead none. Not
    // called if the popup is closed in another way.
    Handler<int64_t> m_ArmUnitDeployCallBack;

private:
    void InitDefaults() override { SetPopupSize(760, 620); }
    void InitScripts() override;
    void SetCommonFrameUIData() override;
    int64_t MaxCount() const;
    void Draw(int64_t count);
    void OnDeployClick(int64_t count);

    Ref<CountChoiceUI> m_Count;
    std::optional<int64_t> m_DeployCount;
};
