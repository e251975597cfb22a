#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Data/GLEnum.h"
#include "Project/Popup/Base/FramePopupBase.h"

class CountChoiceUI;
struct MyGuildData;

// Here a member gives resources to the guild, and gets contribution points for them.
class GuildDonatePopup : public MiniFramePopupBase
{
    struct Row
    {
        GLEnum::GuildResourceType type{};
        // How much of the daily allowance one unit of the resource uses up.
        int rate = 1;
        int64_t holding = 0;
        Ref<SceneObject> object;
        Ref<CountChoiceUI> count;
    };

    void InitDefaults() override { SetPopupSize(980, 690); }
    void SetCommonFrameUIData() override;
    int64_t Allowance() const;
    void FollowAllowance();
    void SetDonateItemList();
    void OnCountChanged(size_t index, int64_t count);
    void ShowCounters();
    void OnDonationBtnClick();
    void Donate(GLEnum::GuildResourceType type, int64_t count);

    Ptr<MyGuildData> m_MyGuildData;
    std::vector<Row> m_Rows;
    // How much of the daily allowance was left when the rows were filled.
    int64_t m_ShownAllowance = 0;
    // The index of the only row whose count may be above 0.
    size_t m_Chosen = 0;
};
