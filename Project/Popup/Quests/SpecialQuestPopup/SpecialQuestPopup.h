#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Popup/Base/FramePopupBase.h"

class PlainListUI;
struct UserQuestData;

// The peddler's stall. Each offer is a daily quest whose rewards are the goods, and whose negative diamonds the price.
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
    // None until the server has told them.
    std::optional<std::vector<Ptr<UserQuestData>>> m_Offers;
};
