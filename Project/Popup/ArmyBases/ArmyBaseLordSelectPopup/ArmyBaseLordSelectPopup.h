#pragma once

#include "Project/Popup/Base/FramePopupBase.h"

class PlainListUI;
struct ArmyBaseOtherUserCBData;

// The lord of the current army base chooses who commands it: one of his own heroes there, or a guild mate's.
class ArmyBaseLordSelectPopup : public TabbedFramePopupBase
{
private:
    void SetCommonFrameUIData() override;
    void OnTabShown(int tabIndex) override;
    void SetHeroListItem(const ArmyBaseOtherUserCBData& others);
    void Hire(int64_t hiredID);

    Ref<PlainListUI> m_List;
};
