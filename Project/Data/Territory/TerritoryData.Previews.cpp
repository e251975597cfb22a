// Calculates what another level of a technology would change, such as the attack of units or the number of heroes that
// the player can hire. Also calculates how a new skill of a hero would change the units.

#include "Project/Data/Territory/TerritoryData.h"
#include "Engine/Core/Numbers.h"
#include "Project/Data/Army/ArmUnitData.h"
#include "Project/Data/Army/ArmUnitTechBuffData.h"
#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Data/Guild/GuildData.h"
#include "Project/Data/Hero/TerritoryHeroData.h"
#include "Project/Data/Technology/TechnologyData.h"

#include <cmath>

using Boost = GLEnum::ShopItemType;
using Effect = GLEnum::BuffEffectType;
using UnitRow = ArmUnitTechBuffData::ArmUnitBuffData;

namespace
{
// What the commander, the technologies and the shop items add to the values of one type of unit.
struct UnitTerms
{
    double Commander(Effect type) const { return holding.GetCommanderBuffUnitValue(type, unit.m_UnitType, commander); }
    double Tech(Effect type) const { return holding.GetUnitBuffEffectValueTech(type, unit.m_UnitType, preview); }
    double Boosted(Boost type, bool withItem) const { return withItem ? 1 + holding.GetItemUsingCount(type) : 1; }

    double Raised(int basic, Effect plus, Effect increasing, double bonus = 0) const
    {
        return (1 + Commander(increasing) + bonus) * (Commander(plus) + Tech(plus) + basic) * (1 + Tech(increasing));
    }

    // `plus` and `increasing` are effects on one type of armour. Of the effects on all types, only the commander's
    // count.
    double Armor(int basic, Effect plus, Effect increasing) const
    {
        return (1 + Commander(Effect::IncreasingArmorPoint) + Commander(increasing)) *
               (Commander(Effect::PlusArmorPoint) + Commander(plus) + Tech(plus) + basic) * (1 + Tech(increasing));
    }

    // How much the commander's stats raise the attack. They do more for units of the commander's own section.
    float Leading() const { return commander ? commander->ArmSectionStrength(unit.m_ArmSectionType) : 0; }

    const TerritoryData& holding;
    TerritoryData::Hero commander;
    const ArmUnitData& unit;
    TechAt preview;
};

int64_t Floor(double value)
{
    return ToLong(std::floor(value));
}

// Attack, armour, hit points, speed, load and food.
using UnitValues = std::array<int64_t, 6>;

template <class Test, class Values>
Ptr<ArmUnitTechBuffData> CompareUnits(const TerritoryData& holding, Test isConcerned, Values valuesOf)
{
    const auto comparison = MakePtr<ArmUnitTechBuffData>();
    for (const auto& [type, count] : holding.m_TotalArmUnitDataDict)
    {
        const Ptr<ArmUnitData> unit = DM::Inst().GetArmUnitData(type);
        if (!unit || !isConcerned(*unit))
            continue;
        const UnitValues cur = valuesOf(*unit, false);
        const UnitValues next = valuesOf(*unit, true);
        comparison->m_ArmUnitDataList.push_back(
            MakePtr<UnitRow>(UnitRow{unit, cur[0], cur[1], cur[2], cur[3], cur[4], cur[5], next[0], next[1], next[2],
                                     next[3], next[4], next[5]}));
    }
    return comparison->m_ArmUnitDataList.empty() ? nullptr : comparison;
}
} // namespace

// ---- Limits on holdings, heroes and corps at another technology level

int TerritoryData::SettlementMaxCountWithTech(TechAt preview) const
{
    return ToInt(RoundEven(GetBuffEffectValue(Effect::SettlementMaxCount, preview)) + 1);
}

int TerritoryData::ResourceVilMaxCountWithTech(TechAt preview) const
{
    return RoundToInt(GetBuffEffectValue(Effect::ResourceVilMaxCount, preview));
}

int TerritoryData::GetHiringHeroMaxCountWithTech(TechAt preview) const
{
    constexpr Effect TYPE = Effect::TerritoryHeroMaxCount;
    return ToInt(std::trunc(GetBuffEffectValueBuildingTech(TYPE, preview)) +
                 RoundEven(GetLordItemBuffEffectValue(TYPE, Lord())) + RoundEven(GetBuffEffectValueLord(TYPE, Lord())) +
                 RoundEven(GetItemUsingCount(Boost::HiringHeroLineCount)));
}

int TerritoryData::GetMaxCorpsCountWithTech(TechAt preview) const
{
    return ToInt(GetBuffEffectValueBuildingTech(Effect::PlusCreateCorpsPoint, preview));
}

// ---- Preview of the combat values of units

int64_t TerritoryData::GetUnitBuffAttackPointWithTech(Hero commander, const ArmUnitData& unit, bool withItem,
                                                      TechAt preview) const
{
    const UnitTerms terms{*this, commander, unit, preview};
    return Floor(
        terms.Raised(unit.m_AttackUnitPoint, Effect::PlusATKPoint, Effect::IncreasingATKPoint, terms.Leading()) *
        Guilds().GetIncreasingATKPointEffectValue(unit.m_UnitType) *
        terms.Boosted(Boost::IncreasingUnitAttackPoint, withItem));
}

int64_t TerritoryData::GetUnitBuffHitPointWithTech(Hero commander, const ArmUnitData& unit, bool withItem,
                                                   TechAt preview) const
{
    const UnitTerms terms{*this, commander, unit, preview};
    return Floor(terms.Raised(unit.m_HitPoint, Effect::PlusHitPoint, Effect::IncreasingHitPoint) *
                 Guilds().GetIncreasingHitPointEffectValue(unit.m_UnitType) *
                 terms.Boosted(Boost::IncreasingUnitHitPoint, withItem));
}

std::array<int64_t, 3> TerritoryData::GetUnitBuffArmorPointsWithTech(Hero commander, const ArmUnitData& unit,
                                                                     bool withItem, TechAt preview) const
{
    const UnitTerms terms{*this, commander, unit, preview};
    const double boost = terms.Boosted(Boost::IncreasingUnitArmorPoint, withItem);
    return {Floor(terms.Armor(unit.m_LightArmorPoint, Effect::PlusLArmorPoint, Effect::IncreasingLArmorPoint) * boost),
            Floor(terms.Armor(unit.m_HeavyArmorPoint, Effect::PlusHArmorPoint, Effect::IncreasingHArmorPoint) * boost),
            Floor(terms.Armor(unit.m_MagicArmorPoint, Effect::PlusMArmorPoint, Effect::IncreasingMArmorPoint) * boost)};
}

int64_t TerritoryData::GetUnitBuffArmorPointWithTech(Hero commander, const ArmUnitData& unit, bool withItem,
                                                     TechAt preview) const
{
    const auto [light, heavy, magic] = GetUnitBuffArmorPointsWithTech(commander, unit, withItem, preview);
    return light + heavy + magic;
}

int64_t TerritoryData::GetUnitBuffMovingPointWithTech(Hero commander, const ArmUnitData& unit, bool withItem,
                                                      TechAt preview) const
{
    const UnitTerms terms{*this, commander, unit, preview};
    const double speed = terms.Raised(unit.m_MovingPoint, Effect::PlusMovingPoint, Effect::IncreasingMovingPoint) *
                         Guilds().GetIncreasingMovingPointEffectValue() *
                         terms.Boosted(Boost::IncreasingMovSpeed, withItem);
    return std::max<int64_t>(Floor(speed), 1);
}

int64_t TerritoryData::GetUnitBuffConvoyPointWithTech(Hero commander, const ArmUnitData& unit, TechAt preview) const
{
    const UnitTerms terms{*this, commander, unit, preview};
    return Floor(terms.Raised(unit.m_ConvoyPoint, Effect::PlusConvoyPoint, Effect::IncreasingConvoyPoint));
}

int64_t TerritoryData::GetUnitBuffBattleReqFoodWithTech(Hero commander, const ArmUnitData& unit, TechAt preview) const
{
    const UnitTerms terms{*this, commander, unit, preview};
    constexpr Effect PLUS = Effect::PlusBattleReqFood;
    constexpr Effect LESS = Effect::ReducingBattleReqFood;
    return Floor((1 - terms.Commander(LESS)) * (terms.Commander(PLUS) + terms.Tech(PLUS) + unit.m_BattleReqFood) *
                 (1 - terms.Tech(LESS)) * Guilds().GetReducingBattleReqFoodEffectValue());
}

Ptr<ArmUnitTechBuffData> TerritoryData::GetTechArmSectionEffect(const TechnologyData& tech, int curLevel) const
{
    const auto valuesOf = [&](const ArmUnitData& unit, bool isNext)
    {
        const TechAt at{&tech, curLevel + isNext};
        return UnitValues{GetUnitBuffAttackPointWithTech(nullptr, unit, true, at),
                          GetUnitBuffArmorPointWithTech(nullptr, unit, true, at),
                          GetUnitBuffHitPointWithTech(nullptr, unit, true, at),
                          GetUnitBuffMovingPointWithTech(nullptr, unit, true, at),
                          GetUnitBuffConvoyPointWithTech(nullptr, unit, at),
                          GetUnitBuffBattleReqFoodWithTech(nullptr, unit, at)};
    };
    return CompareUnits(
        *this, [&](const ArmUnitData& unit) { return tech.HasEffecteeData(unit.m_UnitType); }, valuesOf);
}

Ptr<ArmUnitTechBuffData> TerritoryData::GetSkillTransArmSectionEffect(const std::set<GLEnum::ArmSectionType>& sections,
                                                                      Hero before, Hero after) const
{
    const auto valuesOf = [&](const ArmUnitData& unit, bool isNext)
    {
        const Hero hero = isNext ? after : before;
        return UnitValues{GetUnitBuffAttackPoint(hero, unit, true), GetUnitBuffArmorPoint(hero, unit, true),
                          GetUnitBuffHitPoint(hero, unit, true),    GetUnitBuffMovingPoint(hero, unit, true),
                          GetUnitBuffConvoyPoint(hero, unit),       GetUnitBuffBattleReqFood(hero, unit)};
    };
    return CompareUnits(
        *this, [&](const ArmUnitData& unit) { return sections.contains(unit.m_ArmSectionType); }, valuesOf);
}
