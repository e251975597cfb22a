#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Popup/Base/FramePopupBase.h"

#include <map>

class PlainListUI;
class TerritoryData;

// Lists the wounded units of the current holding. The player can heal them at once for resources.
class ArmHealingPopup : public TabbedFramePopupBase
{
private:
    void SetCommonFrameUIData() override;
    void SetArmHealingListItem();

    Ptr<TerritoryData> m_TerritoryData;
    Ref<PlainListUI> m_List;
    // The number that the player has chosen for each type of unit.
    std::map<int, int64_t> m_Counts;
};
