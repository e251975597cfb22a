#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Popup/Base/FramePopupBase.h"

#include <map>

class PlainListUI;
class TerritoryData;

// The wounded of the current holding, who are healed at once for resources.
class ArmHealingPopup : public TabbedFramePopupBase
{
private:
    void SetCommonFrameUIData() override;
    void SetArmHealingListItem();

    Ptr<TerritoryData> m_TerritoryData;
    Ref<PlainListUI> m_List;
    // What is chosen for each type of unit.
    std::map<int, int64_t> m_Counts;
};
