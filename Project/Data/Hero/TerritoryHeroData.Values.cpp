#include "Project/Data/Hero/TerritoryHeroData.h"

#include "Engine/Core/Numbers.h"
#include "Project/Data/Army/ArmUnitData.h"
#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Data/Hero/HeroBuffs.h"
#include "Project/Data/Hero/HeroSectionData.h"
#include "Project/Data/Manage/ManageInfoData.h"
#include "Project/Data/Territory/ItemMoves.h"
#include "Project/Data/Territory/TerritoryData.h"

using namespace GLEnum;

namespace
{
// How much more `value` is than `present`: 0.25 is 25%. If `present` is 0, the plain difference.
double Gain(double value, double present)
{
    return (value - present) / (present == 0 ? 1 : present);
}

double RateAsLord(const TerritoryHeroData& hero, Stock stock)
{
    return hero.m_TerritoryData->RateFromEffectValue(stock, &hero);
}

double GainAsLord(const TerritoryHeroData& hero, Stock stock)
{
    return Gain(RateAsLord(hero, stock), hero.m_TerritoryData->RateFromEffectValue(stock));
}

ArmCorpsData ReferenceUnits(ArmSectionType section, HoldingRef holding)
{
    ArmCorpsData units(std::move(holding));
    for (const Ptr<ArmUnitData>& unit : DM::Inst().GetArmUnitList(ArmCategoryType::Territory))
        if (unit->m_ArmSectionType == section)
            units.SetArmUnitCount(unit->m_UnitType, 10);
    return units;
}

int64_t AttackAndArmor(const ArmCorpsData& units, ArmSectionType section, const TerritoryHeroData* commander)
{
    return units.GetCommanderCorpsAttackPoint(commander, section, false) +
           units.GetCommanderCorpsArmorPoint(commander, section, false);
}
} // namespace

HeroBuffs TerritoryHeroData::Buffs() const
{
    return Buffs(m_TerritoryData ? m_TerritoryData->SharedHeroBuffs() : HeroBuffs());
}

HeroBuffs TerritoryHeroData::Buffs(HeroBuffs shared) const
{
    shared.own = OwnBuffSums();
    return shared;
}

int TerritoryHeroData::HitPointAfterMoves() const
{
    if (!m_TerritoryData || !m_TerritoryData->MovesOf(m_HiredID).IsExistHeroItemTransData())
        return m_HitPoint;
    HeroBuffs before = m_TerritoryData->SharedHeroBuffs();
    before.own = OwnBuffSumsBeforeMoves();
    const int mostBefore = std::max(CombatValues(before).hitPointMax, 1);
    return std::max(int(int64_t{m_HitPoint} * HitPointMax() / mostBefore), std::min(m_HitPoint, 1));
}

int TerritoryHeroData::MovingPoint() const
{
    return std::max(HeroUnitData::MovingPoint(), 1);
}

// How much the hero can carry. Unlike in `HeroUnitData::ConvoyPoint`, the hero's stats add nothing.
int TerritoryHeroData::ConvoyPoint() const
{
    using enum BuffEffectType;
    return FloorToInt(Buffs().Raise(m_ConvoyPointBasic, PlusHeroConvoyPoint, IncreasingHeroConvoyPoint));
}

float TerritoryHeroData::ArmSectionStrength(ArmSectionType section) const
{
    const float strength = HeroSectionData::StatValue(section, HeroStatCoefType::BattlePassiveCoef, Stats());
    return section == m_ArmSectionType ? strength + Tuning().m_MasterHeroArmSectionATKBuff : strength;
}

// ---- The hero's effects as governor

double TerritoryHeroData::LordGoldCountPerHour() const
{
    return RateAsLord(*this, Stock::Gold);
}

double TerritoryHeroData::LordFoodCountPerHour() const
{
    return RateAsLord(*this, Stock::Food);
}

double TerritoryHeroData::LordWoodCountPerHour() const
{
    return RateAsLord(*this, Stock::Wood);
}

double TerritoryHeroData::LordIronCountPerHour() const
{
    return RateAsLord(*this, Stock::Iron);
}

double TerritoryHeroData::LordGoodsCountPerDay() const
{
    return RateAsLord(*this, Stock::Goods);
}

double TerritoryHeroData::GapLordGoldCountPerHour() const
{
    return GainAsLord(*this, Stock::Gold);
}

double TerritoryHeroData::GapLordFoodCountPerHour() const
{
    return GainAsLord(*this, Stock::Food);
}

double TerritoryHeroData::GapLordWoodCountPerHour() const
{
    return GainAsLord(*this, Stock::Wood);
}

double TerritoryHeroData::GapLordIronCountPerHour() const
{
    return GainAsLord(*this, Stock::Iron);
}

double TerritoryHeroData::GapLordGoodsCountPerDay() const
{
    return GainAsLord(*this, Stock::Goods);
}

double TerritoryHeroData::LordBuildingTimeRate() const
{
    return m_TerritoryData->BuildingTimeEffectValue(1, this);
}

double TerritoryHeroData::LordResearchTimeRate() const
{
    return m_TerritoryData->ResearchTimeEffectValue(1, this);
}

double TerritoryHeroData::LordArmUnitDrillTimeRate() const
{
    return m_TerritoryData->ArmUnitDrillTimeEffectValue(1, this);
}

double TerritoryHeroData::LordTradingTimeRate() const
{
    return m_TerritoryData->TradingTimeRateFromTotalEffectValue(this);
}

// ---- Combined combat values of the hero and the units

int64_t TerritoryHeroData::GetCorpsAttackPoint(bool isCorpsEffect) const
{
    return m_ArmCorpsData.GetCorpsAttackPoint(isCorpsEffect) + AttackPoint();
}

int64_t TerritoryHeroData::GetCorpsArmorPoint(bool isCorpsEffect) const
{
    return m_ArmCorpsData.GetCorpsArmorPoint(isCorpsEffect) + ArmorPoint();
}

int64_t TerritoryHeroData::GetCorpsHitPoint(bool isCorpsEffect) const
{
    return m_ArmCorpsData.GetCorpsHitPoint(isCorpsEffect) + m_HitPoint;
}

int64_t TerritoryHeroData::GetCorpsBattleReqFood() const
{
    return m_ArmCorpsData.GetCorpsBattleReqFood() + BattleReqFood();
}

double TerritoryHeroData::GetCorpsBattleRawReqFood() const
{
    return m_ArmCorpsData.GetCorpsBattleRawReqFood() + BattleRawReqFood();
}

int64_t TerritoryHeroData::GetCorpsConvoyPoint() const
{
    return m_ArmCorpsData.GetCorpsConvoyPoint() + ConvoyPoint();
}

int64_t TerritoryHeroData::GetCorpsMovingPoint() const
{
    const int64_t slowestUnit = m_ArmCorpsData.GetCorpsMovingPoint();
    return slowestUnit == 0 ? MovingPoint() : std::clamp<int64_t>(slowestUnit, 1, MovingPoint());
}

int64_t TerritoryHeroData::GetArmSectionAtkArmorTotalPoint(ArmSectionType section) const
{
    return AttackAndArmor(m_ArmCorpsData, section, this);
}

TerritoryHeroData::SectionRating
TerritoryHeroData::GetArmSectionAtkArmorTotalPointWithBaseUnit(ArmSectionType section) const
{
    ArmCorpsData units = ReferenceUnits(section, {});
    const int64_t plainAttack = units.GetCorpsAttackPoint();
    const int64_t plainArmor = units.GetCorpsArmorPoint();
    units.m_TerritoryData = m_TerritoryData;
    const int64_t attack = units.GetCommanderCorpsAttackPoint(this, section, false);
    const int64_t armor = units.GetCommanderCorpsArmorPoint(this, section, false);

    const auto ratio = [](int64_t value, int64_t plain) { return plain == 0 ? 0 : double(value) / double(plain); };
    return {ratio(attack, plainAttack), ratio(armor, plainArmor), ratio(attack + armor, plainAttack + plainArmor)};
}

double TerritoryHeroData::GetGapArmSectionAtkArmorTotalPointWithBaseUnit(ArmSectionType section) const
{
    const ArmCorpsData units = ReferenceUnits(section, m_TerritoryData);
    return Gain(double(AttackAndArmor(units, section, this)),
                double(AttackAndArmor(units, section, m_TerritoryData->GetLordHero().Get())));
}
