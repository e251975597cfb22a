#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Data/GLEnum/Guilds.h"
#include "Project/Popup/Base/FramePopupBase.h"
#include "Project/Popup/Common/CostRowUI.h"

class CountChoiceUI;
struct GuildBuildingData;
struct MyGuildData;

// The three things that a guild buys for a statue: its place in some shrines, days of use, or another number of
// shrines.
class GuildShrineActivePopup : public MiniFramePopupBase
{
public:
    // Without a guild, or for days and numbers without the statue in place, nothing opens.
    static void Show(const Ptr<GuildBuildingData>& statue, GLEnum::GuildBuildingActiveType type);

private:
    void InitDefaults() override { SetPopupSize(720, 600); }
    void InitScripts() override;
    void SetCommonFrameUIData() override;

    bool BuysDays() const { return m_ActiveType == GLEnum::GuildBuildingActiveType::SetPeriod; }
    // The shrines in which it stands.
    int CurShrine() const;
    int ShrineLimit() const;
    int64_t MaxBuyCount() const;
    Costs CostsFor(int64_t count) const;
    void ShowCount(int64_t count);
    void OnCountMaxBtnClick();
    void OnBuyOKBtnClick();
    void Buy(int count);
    void OnBought();

    Ptr<GuildBuildingData> m_GuildBuildingData;
    Ptr<MyGuildData> m_MyGuildData;
    GLEnum::GuildBuildingActiveType m_ActiveType{};
    Ref<CountChoiceUI> m_Choice;
};
