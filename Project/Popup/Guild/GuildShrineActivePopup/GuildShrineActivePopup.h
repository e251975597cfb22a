#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Data/GLEnum/Guilds.h"
#include "Project/Popup/Base/FramePopupBase.h"
#include "Project/Popup/Common/CostRowUI.h"

class CountChoiceUI;
struct GuildBuildingData;
struct MyGuildData;

// Here the guild pays to place a statue in some of its shrines, to use the statue for some days, or to change the
// number of shrines in which it stands.
class GuildShrineActivePopup : public MiniFramePopupBase
{
public:
    // Does nothing if the player has no guild. All types except `Active` also need a statue that is already placed.
    static void Show(const Ptr<GuildBuildingData>& statue, GLEnum::GuildBuildingActiveType type);

private:
    void InitDefaults() override { SetPopupSize(720, 600); }
    void InitScripts() override;
    void SetCommonFrameUIData() override;

    bool BuysDays() const { return m_ActiveType == GLEnum::GuildBuildingActiveType::SetPeriod; }
    // The number of shrines in which the statue stands.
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
