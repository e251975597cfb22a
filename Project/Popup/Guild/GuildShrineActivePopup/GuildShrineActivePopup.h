#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Data/GLEnum/Guilds.h"
#include "Project/Popup/Base/FramePopupBase.h"
#include "Project/Popup/Common/CostRowUI.h"

class CountChoiceUI;
struct GuildBuildingData;
struct MyGuildData;

// Here a guild pays for statues in its shrines, or for the days on which these statues have an effect.
class GuildShrineActivePopup : public MiniFramePopupBase
{
public:
    // If the guild hasn't placed the statue yet, the popup opens only for the type `Active`.
    static void Show(const Ptr<GuildBuildingData>& statue, GLEnum::GuildBuildingActiveType type);

private:
    void InitDefaults() override { SetPopupSize(720, 600); }
    void InitScripts() override;
    void SetCommonFrameUIData() override;

    bool BuysDays() const { return m_ActiveType == GLEnum::GuildBuildingActiveType::SetPeriod; }
    // The number of shrines in which the building `m_GuildBuildingData` already stands.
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
