#include "Project/Popup/Town/BuffInfoPopup/BuffInfoPopup.h"

#include "Engine/Interface/ScrollView.h"
#include "Project/Data/Army/ArmUnitData.h"
#include "Project/Data/Army/ArmUnitTechBuffData.h"
#include "Project/Data/Technology/TechnologyData.h"
#include "Project/Global/CLConst.h"
#include "Project/Popup/Common/Portraits/SmallPortraits.h"
#include "Project/Popup/List/CommonListUI.h"
#include "Project/Popup/Screen.h"

using GLEnum::BuffInfoType;
using StringUtil::GetCountString;
using StringUtil::GetPercentString;

namespace
{
constexpr int64_t COUNT_MAX = 9'999'999;
constexpr int64_t COUNT_UNIT_MAX = 9'999;
constexpr int64_t MAX_STAT_COUNT = 99'999;

std::string Change(const std::string& before, const std::string& after, bool isRed)
{
    const Color color = isRed ? CLConst::TEXT_RED_COLOR : CLConst::TEXT_BLUE_COLOR;
    return Format("{0} > {1}", before, StringUtil::Colored(color, after));
}

// ---- Formatting values before and after a change

std::string Amount(double before, double after)
{
    const auto text = [](double count) { return GetCountString(COUNT_MAX, int64_t(std::floor(count))); };
    return before == after ? text(before) : Change(text(before), text(after), before < after);
}

// `before` and `after` are factors of a duration. The text says by how many percent they shorten it: 20% for 0.8.
std::string Reduction(double before, double after)
{
    const std::string now = GetPercentString(1 - before, 3, false, false);
    return before == after ? now : Change(now, GetPercentString(1 - after, 3, false, true), before > after);
}

std::string Percent(double before, double after)
{
    const auto text = [](double share) { return GetPercentString(share, 6, false, false); };
    return before == after ? text(before) : Change(text(before), text(after), before > after);
}

std::string Stat(int64_t before, int64_t after)
{
    const std::string now = GetCountString(MAX_STAT_COUNT, before);
    return before == after ? now : Change(now, GetCountString(MAX_STAT_COUNT, after), before < after);
}

// ---- Values that research can improve

struct Figure
{
    DisplayText caption;
    std::string (*form)(double before, double after);
    std::function<double(TechAt)> value;
};

std::vector<Figure> DomesticFigures(const TerritoryData& holding)
{
    using enum Caption;
    const auto rate = [&](Stock stock)
    { return [&holding, stock](TechAt at) { return holding.RateFromEffectValue(stock, at); }; };
    return {
        {LordGoldPerHour, Amount, rate(Stock::Gold)},
        {LordFoodPerHour, Amount, rate(Stock::Food)},
        {LordWoodPerHour, Amount, rate(Stock::Wood)},
        {LordIronPerHour, Amount, rate(Stock::Iron)},
        {LordTradeGoodsPerDay, Amount, rate(Stock::Goods)},
        {LordReduceBuildTime, Reduction, [&](TechAt at) { return holding.BuildingTimeEffectValue(1, at); }},
        {LordReduceResearchTime, Reduction, [&](TechAt at) { return holding.ResearchTimeEffectValue(1, at); }},
        {LordReduceArmDrillTime, Reduction, [&](TechAt at) { return holding.ArmUnitDrillTimeEffectValue(1, at); }},
        {LordReduceTradeTime, Reduction, [&](TechAt at) { return holding.TradingTimeRateFromTotalEffectValue(at); }}};
}

// How many heroes the player may have in all towns together. A technology raises the limit of every town.
double ChampionLimit(const TerritoryData& holding, TechAt at)
{
    const TechAt known{at.tech, holding.GetTechnologyLevel(at.tech->m_TechnologyType)};
    const int more = holding.GetHiringHeroMaxCountWithTech(at) - holding.GetHiringHeroMaxCountWithTech(known);
    return holding.HiringHeroMaxCount() + more * User().GetUserTerrKLandCount(GLEnum::KingdomLandType::Territory);
}

std::vector<Figure> LimitFigures(const TerritoryData& holding)
{
    const auto limit = [&](auto of) { return [&holding, of](TechAt at) { return double((holding.*of)(at)); }; };
    const int64_t weight = Tuning().m_ArmUnitWeightedValue;
    return {{Caption::BuffMaxTerritoryCount, Amount, limit(&TerritoryData::SettlementMaxCountWithTech)},
            {Caption::BuffMaxResVilCount, Amount, limit(&TerritoryData::ResourceVilMaxCountWithTech)},
            {Caption::BuffMaxHireHeroCount, Amount, [&](TechAt at) { return ChampionLimit(holding, at); }},
            {Caption::BuffMaxCorpsCount, Amount, limit(&TerritoryData::GetMaxCorpsCountWithTech)},
            {Caption::BuffMaxProtectResCount, Amount, limit(&TerritoryData::ProtectResStorageCount)},
            {Caption::BuffMaxProtectTradeCount, Amount, limit(&TerritoryData::SecretStorageCount)},
            {Words(Caption::BuffArmyUnitDrillResIncRate, GetCountString(COUNT_UNIT_MAX, weight)), Percent,
             [&holding, weight](TechAt at) { return holding.GetArmUnitDrillResIncRateForUnit(at) * weight * 0.5; }}};
}
} // namespace

// ---- Filling the popup

void BuffInfoPopup::InitScripts()
{
    if (m_BuffInfoType == BuffInfoType::ArmUnitBuff)
        ShowUnits();
    else if (m_BuffInfoType == BuffInfoType::DomesticBuff || m_BuffInfoType == BuffInfoType::DomesticSubBuff)
        ShowFigures();
    else
        ShowDescriptions();
    MiniFramePopupBase::InitScripts();
}

void BuffInfoPopup::SetCommonFrameUIData()
{
    if (m_BuffInfoType == BuffInfoType::ArmUnitBuff && !m_Title.empty())
        return m_CommonFrameUI->SetTitle(m_Title);
    m_CommonFrameUI->SetTitle(
        Words(Message::BuffInfoTitleFormat, m_TechData->Name(), m_CurTechLevel, m_CurTechLevel + 1));
}

void BuffInfoPopup::ShowFigures()
{
    constexpr float HEIGHT = 450;
    SetPopupSize(780, 600);
    const TerritoryData& holding = *CurrTerritory();
    const std::vector<Figure> figures =
        m_BuffInfoType == BuffInfoType::DomesticBuff ? DomesticFigures(holding) : LimitFigures(holding);
    const TechAt now{m_TechData.Get(), m_CurTechLevel}, next{m_TechData.Get(), m_CurTechLevel + 1};
    View(m_PopupPanelObj)
        .Repeat("Figure", figures.size(), {0, -HEIGHT / float(figures.size())},
                [&](View row, size_t index)
                {
                    const Figure& figure = figures[index];
                    row.SetText("TitleLabel", figure.caption);
                    row.SetText("CountLabel", figure.form(figure.value(now), figure.value(next)));
                });
}

void BuffInfoPopup::ShowUnits()
{
    constexpr float ROW_STEP = 142;
    SetPopupSize(1000, 620);
    const View view = View(m_PopupPanelObj).At("MilitaryDetailUI");
    view.Show("", true);
    if (!m_ArmUnitTechBuffData || m_ArmUnitTechBuffData->m_ArmUnitDataList.empty())
        return view.Get<CommonListUI>()->ShowEmptyMessage(true, Message::BuffNoEffectArmUnitMessage);

    const auto fill = [this](View row, size_t index)
    {
        const ArmUnitTechBuffData::ArmUnitBuffData& unit = *m_ArmUnitTechBuffData->m_ArmUnitDataList[index];
        row.Get<PopupCommonArmUnitProfileUI>("ProfileUI")->SetData(unit.m_ArmUnitData, CurrTerritory());
        row.SetText("UnitNameLabel", unit.m_ArmUnitData->Name());
        row.SetText("Attack/CountLabel", Stat(unit.m_CurAttackPoint, unit.m_NextAttackPoint));
        row.SetText("Armor/CountLabel", Stat(unit.m_CurArmorPoint, unit.m_NextArmorPoint));
        row.SetText("Convoy/CountLabel", Stat(unit.m_CurConvoyPoint, unit.m_NextConvoyPoint));
        row.SetText("HP/CountLabel", Stat(unit.m_CurHitPoint, unit.m_NextHitPoint));
        row.SetText("Moving/CountLabel", Stat(unit.m_CurMovingPoint, unit.m_NextMovingPoint));
        row.SetText("ReqFood/CountLabel", Stat(unit.m_CurReqFoodPoint, unit.m_NextReqFoodPoint));
    };
    view.Repeat("UnitItemUI", m_ArmUnitTechBuffData->m_ArmUnitDataList.size(), {0, -ROW_STEP}, fill);
    view.Get<ScrollView>("ItemPanel")->ResetPosition();
}

void BuffInfoPopup::ShowDescriptions()
{
    SetPopupSize(780, 480);
    const auto description = [this](int level)
    {
        const std::string text = m_TechData->GetEffectDescData(level);
        return text.empty() ? DisplayText(Caption::NullTextMark) : DisplayText(text);
    };
    const View view = View(m_PopupPanelObj).At("BuffUI");
    view.Show("", true);
    view.SetText("Now", m_CurTechLevel > 0 ? description(m_CurTechLevel) : Message::NotStartResearch);
    view.SetText("After", description(m_CurTechLevel + 1));
}
