#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Data/GLEnum.h"
#include "Project/Popup/Base/FramePopupBase.h"

class CountChoiceUI;
struct MyGuildData;

// A member gives one kind of his resources to the own guild's stock, for contribution.
class GuildDonatePopup : public MiniFramePopupBase
{
    struct Row
    {
        GLEnum::GuildResourceType type{};
        // How much of the day's allowance one of it takes.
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
    // The rows offer no more than this.
    int64_t m_ShownAllowance = 0;
    // The one row that may have an amount.
    size_t m_Chosen = 0;
};
