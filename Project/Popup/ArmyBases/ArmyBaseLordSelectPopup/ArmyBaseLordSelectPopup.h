#pragma once

#include "Project/Popup/Base/FramePopupBase.h"

class PlainListUI;
struct ArmyBaseOtherUserCBData;

// Lets the lord of the current army base choose the base's commander. The candidates are heroes at the base: the lord's
// own, and those of other guild members.
class ArmyBaseLordSelectPopup : public TabbedFramePopupBase
{
private:
    void SetCommonFrameUIData() override;
    void OnTabShown(int tabIndex) override;
    void SetHeroListItem(const ArmyBaseOtherUserCBData& others);
    void Hire(int64_t hiredID);

    Ref<PlainListUI> m_List;
};
