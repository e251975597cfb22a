#include "Project/Popup/Army/ArmyFigures.h"

#include "Engine/Interface/Slider.h"
#include "Project/Data/Army/ArmUnitData.h"
#include "Project/Data/Army/ArmUnitTypeData.h"
#include "Project/Data/Hero/TerritoryHeroData.h"
#include "Project/Popup/Army/ArmUnitGridUI.h"
#include "Project/Popup/Common/Heroes/PopupCommonHeroProfileUI.h"
#include "Project/Popup/List/CommonListUI.h"
#include "Project/Popup/Screen.h"

namespace
{
constexpr int64_t COUNT_MAX = 999'999'999;
constexpr int64_t MAX_MARCH_COUNT = 999'999;
constexpr int64_t COUNT_MAX_HP = 99'999;
constexpr float COMPANION_STEP = 140;

void Write(const View& view, std::string_view figure, int64_t value, int64_t countMax = COUNT_MAX)
{
    view.At(figure).SetText("ValueLabel", StringUtil::GetCountString(countMax, value));
}
} // namespace

void ShowUnitValues(const View& view, const TerritoryData& holding, const ArmUnitData& unit, int64_t count,
                    int64_t countMax)
{
    const auto write = [&](std::string_view figure, int64_t value) { Write(view, figure, value, countMax); };
    write("Attack", holding.GetUnitBuffAttackPoint(nullptr, unit, false) * count);
    write("Armor", holding.GetUnitBuffArmorPoint(nullptr, unit, false) * count);
    write("HitPoint", holding.GetUnitBuffHitPoint(nullptr, unit, false) * count);
    write("Moving", count > 0 ? holding.GetUnitBuffMovingPoint(nullptr, unit, false) : 0);
    write("Convoy", holding.GetUnitBuffConvoyPoint(nullptr, unit) * count);
    write("Food", std::max<int64_t>(1, holding.GetUnitBuffBattleReqFood(nullptr, unit) * count));
}

void ShowSectionTotals(const View& view, const IArmCorpsData& units, int64_t countMax)
{
    ArmUnitTypeData totals;
    for (const Ptr<ArmUnitData>& unit : units.GetArmUnitList())
        totals.SetArmUnitData(unit->m_UnitType, units.GetArmUnitCount(unit->m_UnitType));
    for (int index = 0; index < int(GLEnum::ArmSectionType::Count); ++index)
    {
        const auto section = GLEnum::ArmSectionType(index);
        Write(view, NameOf(section), totals.Count(section), countMax);
    }
}

void ShowHeroArmy(const View& view, const Ptr<TerritoryHeroData>& hero, const ArmyValues& values)
{
    const int hitPoints = hero->HitPointAfterMoves(), most = hero->HitPointMax();
    view.Get<PopupCommonHeroProfileUI>("Portrait")->SetData(hero);
    view.SetText("NameLabel", Literal(DM::GetHeroUnitName(hero, User().m_NickName)));
    view.Show("LordMark", hero->m_TerritoryData && hero->m_TerritoryData->IsLordHero(*hero));
    Write(view, "Attack", values.attack);
    Write(view, "Second", values.second);
    Write(view, "Count", values.units);
    view.Get<Slider>("HitPoints")->SetValueQuietly(most > 0 ? float(hitPoints) / float(most) : 0);
    view.SetText("HitPoints", Format("{0}/{1}", StringUtil::GetCountString(COUNT_MAX_HP, hitPoints),
                                     StringUtil::GetCountString(COUNT_MAX_HP, most)));
}

void ShowMarchDetail(const View& view, const std::vector<Ptr<HeroUnitData>>& heroes, const Ptr<IArmCorpsData>& units,
                     const std::string& userNickName)
{
    const auto showHero = [userNickName](const View& cell, const Ptr<HeroUnitData>& hero)
    {
        const auto portrait = cell.Get<PopupCommonHeroProfileUI>();
        userNickName.empty() ? portrait->SetData(hero) : portrait->SetForeign(hero, userNickName);
    };
    showHero(view["Commander"], heroes.empty() ? nullptr : heroes.front());
    view.RepeatInSight("Companion", heroes.empty() ? 0 : heroes.size() - 1, {COMPANION_STEP, 0},
                       [=](View cell, size_t index) { showHero(cell, heroes[index + 1]); });

    const bool isAlone = units->GetArmUnitList().empty();
    view.Get<ArmUnitGridUI>("Units")->m_OnTap = [] {};
    view.Get<ArmUnitGridUI>("Units")->SetData(units);
    view.Get<CommonListUI>("Units")->ShowEmptyMessage(isAlone, Message::NoMilitaryActionArmUnitMessage);
    view.Show("Summary", !isAlone);
    ShowSectionTotals(view["Summary"], *units, MAX_MARCH_COUNT);
}

Costs CostsOf(const UnitPrice& price, int64_t times)
{
    Costs costs;
    for (const auto& [type, cost] : price)
        costs.push_back(Cost::Of(type, cost * times));
    return costs;
}
