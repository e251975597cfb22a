#include "Project/Data/Hero/HeroUnitData.h"

#include "Engine/Core/Numbers.h"
#include "Engine/Core/Random.h"
#include "Engine/Scene/Application.h"
#include "Project/Data/Hero/HeroBuffs.h"
#include "Project/Data/Hero/HeroSectionData.h"
#include "Project/Data/Hero/HeroSkillData.h"

#include <cmath>
#include <numeric>

using enum GLEnum::BuffEffectType;
using Coef = GLEnum::HeroStatCoefType;

namespace
{
constexpr std::pair<GLEnum::BuffEffectType, GLEnum::BuffEffectType> STAT_BUFFS[] = {
    {PlusStrength, IncreasingStrength},     {PlusIntelligence, IncreasingIntelligence},
    {PlusDexterity, IncreasingDexterity},   {PlusCondition, IncreasingCondition},
    {PlusCharm, IncreasingCharm},           {PlusLuck, IncreasingLuck},
    {PlusLeadership, IncreasingLeadership}, {PlusStatesmanship, IncreasingStatesmanship}};

// Overflow wraps at 32 bits, as on the server.
int Sum32(int64_t a, int64_t b)
{
    return Low32(a + b);
}

HeroStats GainedStats(const HeroUnitData& hero)
{
    return {hero.m_StrengthPlus, hero.m_IntelligencePlus, hero.m_DexterityPlus,  hero.m_ConditionPlus,
            hero.m_CharmPlus,    hero.m_LuckPlus,         hero.m_LeadershipPlus, hero.m_StatesmanshipPlus};
}
} // namespace

double HeroBuffs::Raise(int basicValue, GLEnum::BuffEffectType plus, GLEnum::BuffEffectType increasing) const
{
    const double inHolding = Sum32(basicValue, FloorToInt(holding[plus])) * (1 + holding[increasing]);
    return (1 + own[increasing]) * (FloorToInt(own[plus]) + inHolding);
}

int HeroCombatValues::ArmorPoint() const
{
    return Sum32(Sum32(lightArmorPoint, heavyArmorPoint), magicArmorPoint);
}

HeroBuffs HeroUnitData::Buffs() const
{
    HeroBuffs buffs;
    for (const Ptr<BasicSkillData>& entry : GetBasicSkillDataList(true))
        if (const auto skill = entry->HeroSkillData();
            skill && skill->m_SkillType == GLEnum::HeroSkillType::HeroOwnPassive)
            buffs.own.Add(skill->m_BuffEffectDict);
    return buffs;
}

HeroStats HeroUnitData::BasicStats() const
{
    HeroStats stats = {m_StrengthBasic, m_IntelligenceBasic, m_DexterityBasic,  m_ConditionBasic,
                       m_CharmBasic,    m_LuckBasic,         m_LeadershipBasic, m_StatesmanshipBasic};
    std::ranges::transform(stats, GainedStats(*this), stats.begin(), Sum32);
    return stats;
}

HeroStats HeroUnitData::Stats() const
{
    return Stats(Buffs());
}

HeroStats HeroUnitData::Stats(const HeroBuffs& buffs) const
{
    HeroStats stats = BasicStats();
    for (size_t i = 0; i < stats.size(); ++i)
        stats[i] = FloorToInt(buffs.Raise(stats[i], STAT_BUFFS[i].first, STAT_BUFFS[i].second));
    return stats;
}

int HeroUnitData::AdditionalStatPoint() const
{
    const HeroStats gained = GainedStats(*this);
    return std::accumulate(gained.begin(), gained.end(), 0, Sum32);
}

// Takes the points that the hero has gained in these six stats, and distributes them again at random.
void HeroUnitData::ResetAdditionalStat()
{
    std::array gained = {&m_StrengthPlus,  &m_IntelligencePlus, &m_DexterityPlus,
                         &m_ConditionPlus, &m_CharmPlus,        &m_LuckPlus};
    int left = 0;
    for (int* points : gained)
        left += std::exchange(*points, 0);

    Random& chance = App().Single<Random>();
    for (int last = int(gained.size()) - 1; last > 0; --last)
        std::swap(gained[size_t(last)], gained[size_t(chance.RangeInclusive(0, last))]);
    // With a chance of 25%, the first few stats get most of the points.
    const float portions = chance.Range(0, 100) < 25 ? chance.Range(1.f, 3.f) : 6;
    while (left > 0)
        for (int* points : gained)
        {
            const int portion = int(std::ceil(float(left) / portions * float(chance.Range(1, 100)) / 100));
            *points += portion;
            left -= portion;
        }
}

HeroCombatValues HeroUnitData::CombatValuesByStat() const
{
    return CombatValuesByStat(Stats());
}

HeroCombatValues HeroUnitData::CombatValuesByStat(const HeroStats& stats) const
{
    const auto byStat = [&](int basicValue, Coef kind)
    { return Sum32(basicValue, FloorToInt(HeroSectionData::StatValue(m_ArmSectionType, kind, stats))); };
    return {byStat(m_HitPointBasic, Coef::HitPointCoef),
            byStat(m_AttackPointBasic, Coef::AttackPointCoef),
            byStat(m_LightArmorPointBasic, Coef::LightArmorPointCoef),
            byStat(m_HeavyArmorPointBasic, Coef::HeavyArmorPointCoef),
            byStat(m_MagicArmorPointBasic, Coef::MagicArmorPointCoef),
            byStat(m_MovingPointBasic, Coef::MovingPointCoef)};
}

HeroCombatValues HeroUnitData::CombatValues() const
{
    return CombatValues(Buffs());
}

HeroCombatValues HeroUnitData::CombatValues(const HeroBuffs& buffs) const
{
    const HeroCombatValues base = CombatValuesByStat(Stats(buffs));
    const double speed = buffs.Raise(base.movingPoint, PlusHeroMovingPoint, IncreasingHeroMovingPoint);
    return {FloorToInt(buffs.Raise(base.hitPointMax, PlusHeroHitPoint, IncreasingHeroHitPoint)),
            FloorToInt(buffs.Raise(base.attackPoint, PlusHeroATKPoint, IncreasingHeroATKPoint)),
            FloorToInt(buffs.Raise(base.lightArmorPoint, PlusHeroLArmorPoint, IncreasingHeroLArmorPoint)),
            FloorToInt(buffs.Raise(base.heavyArmorPoint, PlusHeroHArmorPoint, IncreasingHeroHArmorPoint)),
            FloorToInt(buffs.Raise(base.magicArmorPoint, PlusHeroMArmorPoint, IncreasingHeroMArmorPoint)),
            FloorToInt(speed * buffs.guildSpeed * buffs.itemSpeed)};
}

int HeroUnitData::ConvoyPoint() const
{
    const HeroBuffs buffs = Buffs();
    const int byStat = FloorToInt(HeroSectionData::StatValue(m_ArmSectionType, Coef::ConveyPassiveCoef, Stats(buffs)));
    return FloorToInt(buffs.Raise(Sum32(m_ConvoyPointBasic, byStat), PlusHeroConvoyPoint, IncreasingHeroConvoyPoint));
}

int HeroUnitData::BattleReqFood() const
{
    return FloorToInt(BattleRawReqFood());
}

double HeroUnitData::BattleRawReqFood() const
{
    const HeroBuffs buffs = Buffs();
    return std::max(0.0, 1 - buffs.holding[ReducingBattleReqFood]) * m_BattleReqFoodBasic *
           std::max(0.0, 1 - buffs.own[ReducingBattleReqFood]);
}

float HeroUnitData::DomesticIncRate() const
{
    return HeroSectionData::StatValue(m_ArmSectionType, Coef::DomesticPointCoef, Stats());
}

double HeroUnitData::GetBuffHeroOwnValue(GLEnum::BuffEffectType type) const
{
    return HeroUnitData::Buffs().own[type];
}

int64_t HeroUnitData::CaptureProbabilityBuff() const
{
    return ToLong(GetBuffHeroOwnValue(HeroCaptureProbability));
}

int64_t HeroUnitData::CaptureEvasionProbabilityBuff() const
{
    return ToLong(GetBuffHeroOwnValue(HeroCaptureEvasionProbability));
}

int64_t HeroUnitData::CapturePeriodBuff() const
{
    return ToLong(GetBuffHeroOwnValue(HeroCapturePeriod));
}

int64_t HeroUnitData::CaptureEvasionPeriodBuff() const
{
    return ToLong(GetBuffHeroOwnValue(HeroCaptureEvasionPeriod));
}
