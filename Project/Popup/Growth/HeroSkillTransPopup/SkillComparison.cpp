#include "Project/Popup/Growth/HeroSkillTransPopup/SkillComparison.h"

#include "Engine/Interface/Button.h"
#include "Project/Data/Army/ArmUnitData.h"
#include "Project/Global/CLConst.h"
#include "Project/Popup/Growth/CardTransferPopupBase.h"
#include "Project/Popup/Growth/GrowthViews.h"
#include "Project/Popup/Screen.h"
#include "Project/Popup/Town/BuffInfoPopup/BuffInfoPopup.h"

#include <cmath>

using namespace GrowthViews;
using enum Caption;
using GLEnum::ArmSectionType;
using StringUtil::GetCountString;
using StringUtil::GetPercentString;

namespace
{
constexpr int64_t COUNT_MAX_STAT = 99'999;
constexpr float LINE = -34;

struct Line
{
    Caption title;
    std::string value;
    // Positive if the change is an improvement.
    double gain = 0;
    std::string change;
};

void ShowLines(View block, const std::vector<Line>& lines, size_t perLine)
{
    const auto fill = [&](View row, size_t index)
    {
        const Line& line = lines[index];
        const bool isGain = line.gain > 0;
        row.SetText("ValueLabel", Titled(line.title, line.value));
        row.Show("Change", line.gain != 0);
        row.SetSprite("Change", SNConst::GetPopupIconSpriteName(isGain ? GLEnum::PopupIconType::Up
                                                                       : GLEnum::PopupIconType::Down));
        row.SetText("ChangeLabel",
                    StringUtil::Colored(isGain ? CLConst::TEXT_RED_COLOR : CLConst::TEXT_BLUE_COLOR, line.change));
    };
    block.Repeat("Line", lines.size(), {276, LINE}, fill, perLine);
}

void ShowOwnValues(View page, const TerritoryHeroData& before, const TerritoryHeroData& after)
{
    using Value = int (HeroUnitData::*)() const;
    const auto show = [&](std::string_view block, std::initializer_list<std::pair<Caption, Value>> values)
    {
        std::vector<Line> lines;
        for (const auto& [title, value] : values)
        {
            const int64_t now = (after.*value)(), gain = now - (before.*value)();
            lines.push_back(
                {title, GetCountString(COUNT_MAX_STAT, now), double(gain), GetCountString(COUNT_MAX_STAT, gain, true)});
        }
        ShowLines(page.At(block), lines, 2);
    };
    using H = HeroUnitData;
    show("InfoUI", {{HeroAtk, &H::AttackPoint},
                    {HeroArmor, &H::ArmorPoint},
                    {HeroHitPoint, &H::HitPointMax},
                    {HeroConvey, &H::ConvoyPoint},
                    {HeroMoving, &H::MovingPoint}});
    show("StatusUI", {{HeroStrength, &H::Strength},
                      {HeroDexterity, &H::Dexterity},
                      {HeroCharm, &H::Charm},
                      {HeroIntelligence, &H::Intelligence},
                      {HeroCondition, &H::Condition},
                      {HeroLuck, &H::Luck},
                      {HeroLead, &H::Leadership},
                      {HeroPolitics, &H::Statesmanship}});
}

void ShowLordResources(View block, const TerritoryHeroData& before, const TerritoryHeroData& after)
{
    using H = TerritoryHeroData;
    using Row = std::pair<Caption, double (H::*)() const>;
    constexpr Row YIELDS[] = {{LordGoldPerHour, &H::LordGoldCountPerHour},
                              {LordFoodPerHour, &H::LordFoodCountPerHour},
                              {LordWoodPerHour, &H::LordWoodCountPerHour},
                              {LordIronPerHour, &H::LordIronCountPerHour},
                              {LordTradeGoodsPerDay, &H::LordGoodsCountPerDay}};
    constexpr Row TIMES[] = {{LordReduceBuildTime, &H::LordBuildingTimeRate},
                             {LordReduceResearchTime, &H::LordResearchTimeRate},
                             {LordReduceArmDrillTime, &H::LordArmUnitDrillTimeRate},
                             {LordReduceTradeTime, &H::LordTradingTimeRate}};
    std::vector<Line> lines;
    for (const auto& [title, yield] : YIELDS)
    {
        const double old = (before.*yield)(), now = (after.*yield)();
        lines.push_back({title, GetCountString(COUNT_MAX_STAT, int64_t(std::floor(now))), now - old,
                         old == 0 ? "" : GetPercentString((now - old) / old, 1, false, true)});
    }
    for (const auto& [title, rate] : TIMES)
    {
        const double old = (before.*rate)(), now = (after.*rate)();
        lines.push_back({title, GetPercentString(1 - now, 3, false, false), old - now,
                         GetPercentString(old - now, 1, false, true)});
    }
    ShowLines(block, lines, 1);
}

// Shows how strong the units of each section, such as infantry, are under this hero. Returns the sections whose
// strength changes.
std::set<ArmSectionType> ShowLordMilitary(View block, const TerritoryHeroData& before, const TerritoryHeroData& after)
{
    constexpr std::pair<Caption, ArmSectionType> SECTIONS[] = {
        {CastleMilInfantry, ArmSectionType::Infantry},   {CastleMilCavalry, ArmSectionType::Cavalry},
        {CastleMilWizardry, ArmSectionType::Wizardry},   {CastleMilArchery, ArmSectionType::Archery},
        {CastleMilSiegeUnit, ArmSectionType::SiegeUnit}, {CastleMilSpecialForces, ArmSectionType::SpecialForces}};
    std::set<ArmSectionType> changed;
    std::vector<Line> lines;
    for (const auto& [title, section] : SECTIONS)
    {
        const double now = after.GetArmSectionAtkArmorTotalPointWithBaseUnit(section).total;
        const double gain = now - before.GetArmSectionAtkArmorTotalPointWithBaseUnit(section).total;
        lines.push_back({title, GetPercentString(now, 2, false, false), gain, GetPercentString(gain, 1, false, true)});
        if (gain != 0)
            changed.insert(section);
    }
    ShowLines(block, lines, 1);
    return changed;
}
} // namespace

void ShowSkillComparison(View page, const HeroTransmission& transmission)
{
    const Hero& before = transmission.m_TargetHeroData;
    const auto after = MakePtr<TerritoryHeroData>(*before);
    const auto given = transmission.m_TransHeroData->GetLearnedSkillDataBySlot(transmission.m_TransSlotID, true);
    const auto replaced = after->GetLearnedSkillDataBySlot(transmission.m_TargetSlotID, true);
    if (!given || !replaced)
        return;
    after->SwapLearnedSkillData(*replaced, *given);

    ShowOwnValues(page, *before, *after);
    ShowLordResources(page.At("LordUI"), *before, *after);
    std::set<ArmSectionType> sections = ShowLordMilitary(page.At("MilitaryUI"), *before, *after);
    for (const Ptr<HeroSkillData>& skill : {given->HeroSkillData(), replaced->HeroSkillData()})
        for (const int unitType : skill->m_EffecteeList)
            if (const Ptr<ArmUnitData> unit = DM::Inst().GetArmUnitData(unitType))
                sections.insert(unit->m_ArmSectionType);

    const auto showUnits = [=]
    {
        if (sections.empty())
            return;
        const Ref<BuffInfoPopup> popup = PopupMgr().ShowPopup<BuffInfoPopup>();
        popup->m_Title = Words(CastleMilTitle);
        popup->m_BuffInfoType = GLEnum::BuffInfoType::ArmUnitBuff;
        popup->m_ArmUnitTechBuffData =
            CurrTerritory()->GetSkillTransArmSectionEffect(sections, before.Get(), after.Get());
    };
    page.On(ButtonTrigger::OnClick, "MilitaryUI", showUnits);
}
