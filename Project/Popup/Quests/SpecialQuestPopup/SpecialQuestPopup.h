#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Popup/Base/FramePopupBase.h"

class PlainListUI;
struct UserQuestData;

// The peddler's stall. Each offer is a daily quest with the goods as rewards, and the price as a negative reward.
class SpecialQuestPopup : public ShiftTabbedFramePopupBase
{
    void InitDefaults() override;
    void InitScripts() override;
    void SetCommonFrameUIData() override;

    void CountToNewGoods();
    Routine Renew();
    void RefreshQuestListItem();
    void ShowRows();

    Ref<PlainListUI> m_List;
    // Empty until the server has sent the offers.
    std::optional<std::vector<Ptr<UserQuestData>>> m_Offers;
};
