#include "Project/Popup/ArmyBases/ArmyBaseInfoPopup/ArmyBaseInfoPopup.h"

#include "Engine/Core/Numbers.h"
#include "Engine/Interface/Slider.h"
#include "Project/Data/ArmyBase/ArmyBaseData.h"
#include "Project/Data/World/WorldData.h"
#include "Project/Popup/Common/CommonTipUI.h"
#include "Project/Popup/Common/Guilds/GuildPortraits.h"
#include "Project/Popup/Common/Lands/CommonUserSymbolUI.h"
#include "Project/Popup/Common/Lands/LandPortraits.h"
#include "Project/Popup/Common/Lands/PropertyLine.h"
#include "Project/Popup/Screen.h"

namespace
{
constexpr GLEnum::PopupType TYPE = GLEnum::PopupType::ArmyBaseInfoPopup;
constexpr Vec2 FIGURE_STEP{0, -62};
constexpr Vec2 TIP_OFFSET{-160, 45};

struct Figure
{
    Caption caption;
    int value = 0;
    int maximum = 0;
    float bar = 0;
};

Figure OutOf(Caption caption, int value, int maximum)
{
    return {caption, value, maximum, maximum > 0 ? float(value) / float(maximum) : 0};
}

// The tax rate in whole percent. The bar is empty at the lowest rate that a lord may set.
Figure Tax(float rate, const ManageInfoData& limits)
{
    const auto percent = [](float share) { return RoundToInt(share * 100.f); };
    const int value = percent(rate), minimum = percent(limits.m_ArmyBaseTaxRateMinValue),
              maximum = percent(limits.m_ArmyBaseTaxRateMaxValue);
    return {Caption::ArmyBaseTax, value, maximum,
            maximum == minimum ? 1 : float(value - minimum) / float(maximum - minimum)};
}

// Returns the capital. Only the fields that "ProfileUI" shows are set.
Ptr<ArmyBaseLandData> CapitalOf(const WorldData& world)
{
    const auto land = MakePtr<ArmyBaseLandData>();
    land->m_LandType = GLEnum::KingdomLandType::ArmyBaseCapital;
    land->m_LandNameValue = world.m_CapitalNameFmID;
    land->m_GuildID = world.m_GuildID;
    land->m_LordHeroData = world.LordUserHeroData();
    land->m_UserNickName = world.m_LordUserNickName;
    return land;
}
} // namespace

void ArmyBaseInfoPopup::InitScripts()
{
    ShowCapital();
    ShowFigures();
    MiniFramePopupBase::InitScripts();
}

void ArmyBaseInfoPopup::SetCommonFrameUIData()
{
    m_CommonFrameUI->SetTitle(LocalStringMgr().GetPopupTitle(TYPE));
}

void ArmyBaseInfoPopup::ShowCapital() const
{
    const WorldData& world = *m_WorldData;
    const View view(m_PopupPanelObj);
    view.Get<PopupCommonArmyBaseProfileUI>("ProfileUI")->SetData(CapitalOf(world));
    view.Get<CommonUserSymbolUI>("UserSymbolUI")
        ->SetData(world.m_LordMarkID, world.m_LordMarkColorID, world.m_LordFlagID, world.m_LordFlagColorID);
    view.Get<PopupCommonGuildMarkUI>("GuildMarkUI")->SetMark(world.m_GuildMarkID);
    view.Show("GuildMarkUI", world.m_GuildMarkID != -1);

    view.SetText("Name", PropertyLine(Caption::OptKingdom, world.CapitalName()));
    view.SetText("Lord", PropertyLine(Caption::KingdomLord, Literal(world.LordName())));
    view.SetText("Position", PropertyLine(Caption::RankCastel, Literal(FormatText(world.m_LordUserPosition))));
    view.SetText("Guild", PropertyLine(Caption::KingdomGuild, Literal(world.m_GuildName)));
    view.SetText("State", PropertyLine(Caption::ArmyBaseStatus, Format("{0}%", world.m_OccupiedPct)));
}

void ArmyBaseInfoPopup::ShowFigures() const
{
    const WorldData& world = *m_WorldData;
    const ManageInfoData& limits = Tuning();
    // This order must not change, since the index of a row selects its help text.
    const Figure figures[] = {
        Tax(world.m_BaseTaxRate, limits),
        OutOf(Caption::ArmyBaseSentiment, world.m_BasePeopleMind, limits.m_PeopleMindMaxValue),
        OutOf(Caption::ArmyBasePeace, world.m_BasePublicSecurity, limits.m_PublicSecurityMaxValue),
        OutOf(Caption::ArmyBaseProsperity, world.m_BaseProsperity, limits.m_ProsperityMaxValue)};
    const auto fill = [&](View row, size_t index)
    {
        const Figure& figure = figures[index];
        row.SetText("TitleLabel", figure.caption);
        row.SetText("ValueLabel", Format("({0}/{1})", figure.value, figure.maximum));
        row.Get<Slider>("ProgressUI")->SetValue(figure.bar);
        row.OnTap("TipBtn", [button = row["TipBtn"], tip = LocalStringMgr().GetPopupTipString(TYPE, int(index))]
                  { CommonTipUI::Show(tip, button->WorldPosition() + TIP_OFFSET); });
    };
    View(m_PopupPanelObj).Repeat("Figure", std::size(figures), FIGURE_STEP, fill);
}
