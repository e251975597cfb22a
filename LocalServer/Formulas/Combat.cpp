#include "LocalServer/Formulas/Combat.h"

#include "LocalServer/Formulas/Effects.h"

#include <cmath>

namespace LocalServer
{
namespace
{
using enum BuffEffectType;

// Two effects on the same value: `plus` changes it by a fixed number, and `share` by a fraction of the value.
struct Growth
{
    BuffEffectType plus;
    BuffEffectType share;
};

constexpr Growth STAT_GROWTH[STAT_COUNT] = {
    {PlusStrength, IncreasingStrength},     {PlusIntelligence, IncreasingIntelligence},
    {PlusDexterity, IncreasingDexterity},   {PlusCondition, IncreasingCondition},
    {PlusCharm, IncreasingCharm},           {PlusLuck, IncreasingLuck},
    {PlusLeadership, IncreasingLeadership}, {PlusStatesmanship, IncreasingStatesmanship},
};

int64_t Floor(double value)
{
    return int64_t(std::floor(value));
}

// Applies the effects of the holding and of the hero to the value `basic`.
double Grown(const Seat& seat, const Hero& hero, int basic, Growth growth)
{
    const double inHolding = (basic + std::floor(Effect(seat, growth.plus))) * (1 + Effect(seat, growth.share));
    return (1 + OwnEffect(seat, hero, growth.share)) * (std::floor(OwnEffect(seat, hero, growth.plus)) + inHolding);
}

// Computes the values of one type of unit, with the effects of its commander and formation.
struct Troop
{
    double Commanded(BuffEffectType type) const
    {
        return command.commander ? CommanderEffect(seat, *command.commander, type, unitType) : 0;
    }
    double Formed(BuffEffectType type) const { return FormationEffect(seat.book, command.formation, type, unitType); }

    // Applies the effects in `growths` to the value `basic`. A share of 0.1 raises the value by a tenth, or lowers it
    // by a tenth if `sign` is -1.
    double Value(int basic, std::initializer_list<Growth> growths, std::initializer_list<float> extraShares = {},
                 int sign = 1) const
    {
        double ledPlus = 0, ledShare = 0, formedPlus = 0, formedShare = 0, artsPlus = 0, artsShare = 0;
        for (const auto& [plus, share] : growths)
        {
            ledPlus += Commanded(plus), ledShare += Commanded(share);
            formedPlus += Formed(plus), formedShare += Formed(share);
            artsPlus += ArtsEffect(seat, plus, unitType), artsShare += ArtsEffect(seat, share, unitType);
        }
        for (const float share : extraShares)
            ledShare += share;
        return (1 + sign * (ledShare + formedShare)) *
               ((ledPlus + formedPlus + (artsPlus + basic)) * (1 + sign * artsShare));
    }

    // How much the commander raises the attack of this section: 0.1 is a tenth more. A commander of the same section
    // raises it further.
    float Strength(ArmSectionType section) const
    {
        if (!command.commander)
            return 0;
        const bool isHisOwn = Get(seat.book.heroes, command.commander->HeroID).ArmSection == section;
        return StatValue(seat, *command.commander, section, HeroStatCoefType::BattlePassiveCoef) +
               (isHisOwn ? seat.book.manage.GetFloat("MasterHeroArmSectionATKBuff") : 0);
    }

    const Seat& seat;
    int unitType;
    const Command& command;
};
} // namespace

Stats StatsOf(const Seat& seat, const Hero& hero)
{
    Stats stats = Get(seat.book.heroes, hero.HeroID).BasicStats;
    for (int stat = 0; stat < STAT_COUNT; ++stat)
        stats[stat] = int(Floor(Grown(seat, hero, stats[stat] + hero.Plus[stat], STAT_GROWTH[stat])));
    return stats;
}

float Weigh(const Weights& weights, const Stats& stats)
{
    float sum = 0;
    for (int stat = 0; stat < STAT_COUNT; ++stat)
        sum += weights[stat] * float(stats[stat]);
    return sum;
}

float Weigh(const Book& book, const Stats& stats, ArmSectionType section, HeroStatCoefType purpose)
{
    const Weights* weights = Find(book.statWeights, {section, purpose});
    return weights ? Weigh(*weights, stats) : 0;
}

float StatValue(const Seat& seat, const Hero& hero, ArmSectionType section, HeroStatCoefType purpose)
{
    return Weigh(seat.book, StatsOf(seat, hero), section, purpose);
}

CombatValues ValuesOf(const Seat& seat, const Hero& hero)
{
    using Coef = HeroStatCoefType;
    const HeroRow& row = Get(seat.book.heroes, hero.HeroID);
    const Stats stats = StatsOf(seat, hero);
    const auto value = [&](int basic, Coef purpose, Growth growth)
    { return Grown(seat, hero, basic + int(Floor(Weigh(seat.book, stats, row.ArmSection, purpose))), growth); };

    const double moving =
        value(row.MovingPoint, Coef::MovingPointCoef, {PlusHeroMovingPoint, IncreasingHeroMovingPoint}) *
        (1 + GuildBonus(seat, GuildBuffEffectType::IncreasingMovingPoint)) *
        (1 + BoostCount(seat, ShopItemType::IncreasingMovSpeed));
    return {
        .hitPoints = Floor(value(row.HitPoint, Coef::HitPointCoef, {PlusHeroHitPoint, IncreasingHeroHitPoint})),
        .attack = Floor(value(row.AttackPoint, Coef::AttackPointCoef, {PlusHeroATKPoint, IncreasingHeroATKPoint})),
        .lightArmor = Floor(
            value(row.LightArmorPoint, Coef::LightArmorPointCoef, {PlusHeroLArmorPoint, IncreasingHeroLArmorPoint})),
        .heavyArmor = Floor(
            value(row.HeavyArmorPoint, Coef::HeavyArmorPointCoef, {PlusHeroHArmorPoint, IncreasingHeroHArmorPoint})),
        .magicArmor = Floor(
            value(row.MagicArmorPoint, Coef::MagicArmorPointCoef, {PlusHeroMArmorPoint, IncreasingHeroMArmorPoint})),
        .moving = std::max<int64_t>(1, Floor(moving)),
        .convoy = Floor(Grown(seat, hero, row.ConvoyPoint, {PlusHeroConvoyPoint, IncreasingHeroConvoyPoint})),
        .food = std::max(0.0, 1 - Effect(seat, ReducingBattleReqFood)) * row.BattleReqFood *
                std::max(0.0, 1 - OwnEffect(seat, hero, ReducingBattleReqFood)),
    };
}

CombatValues ValuesOf(const Seat& seat, int unitType, const Command& command)
{
    using Guilds = GuildBuffEffectType;
    const UnitRow& row = Get(seat.book.units, unitType);
    const Troop troop{seat, unitType, command};
    const float bonus = CountOf(command.bonuses, row.ArmSection);
    const bool carries = row.ArmSection == ArmSectionType::Transport;
    const auto boosted = [&](double value, ShopItemType boost) { return Floor(value * (1 + BoostCount(seat, boost))); };
    const auto armor = [&](int basic, Growth own)
    {
        return boosted(troop.Value(basic, {{PlusArmorPoint, IncreasingArmorPoint}, own}),
                       ShopItemType::IncreasingUnitArmorPoint);
    };

    const double hitPoints = troop.Value(row.HitPoint, {{PlusHitPoint, IncreasingHitPoint}}) *
                             (1 + GuildBonus(seat, Guilds::IncreasingHitPoint, unitType));
    const double attack = troop.Value(row.AttackUnitPoint, {{PlusATKPoint, IncreasingATKPoint}},
                                      {troop.Strength(row.ArmSection), carries ? 0 : bonus}) *
                          (1 + GuildBonus(seat, Guilds::IncreasingATKPoint, unitType));
    const double moving = troop.Value(row.MovingPoint, {{PlusMovingPoint, IncreasingMovingPoint}}) *
                          (1 + GuildBonus(seat, Guilds::IncreasingMovingPoint));
    return {
        .hitPoints = boosted(hitPoints, ShopItemType::IncreasingUnitHitPoint),
        .attack = boosted(attack, ShopItemType::IncreasingUnitAttackPoint),
        .lightArmor = armor(row.LightArmorPoint, {PlusLArmorPoint, IncreasingLArmorPoint}),
        .heavyArmor = armor(row.HeavyArmorPoint, {PlusHArmorPoint, IncreasingHArmorPoint}),
        .magicArmor = armor(row.MagicArmorPoint, {PlusMArmorPoint, IncreasingMArmorPoint}),
        .moving = std::max<int64_t>(1, boosted(moving, ShopItemType::IncreasingMovSpeed)),
        .convoy =
            Floor(troop.Value(row.ConvoyPoint, {{PlusConvoyPoint, IncreasingConvoyPoint}}, {carries ? bonus : 0})),
        .food = troop.Value(row.BattleReqFood, {{PlusBattleReqFood, ReducingBattleReqFood}}, {}, -1) *
                (1 - GuildBonus(seat, Guilds::ReducingBattleReqFood)),
    };
}

int64_t ExperienceNeeded(const HeroRow& row, int level)
{
    return Floor(double(row.ExpPoint) * std::pow(1.0 + row.ExpIncRate, level - 1));
}
} // namespace LocalServer
