#include "Project/Data/Territory/TerritoryData.h"

#include "Engine/Core/Numbers.h"
#include "Project/Data/Army/ArmUnitData.h"
#include "Project/Data/Army/FormationData.h"
#include "Project/Data/Building/BuildingData.h"
#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Data/Guild/GuildData.h"
#include "Project/Data/Hero/HeroBuffs.h"
#include "Project/Data/Hero/HeroCorpsData.h"
#include "Project/Data/Hero/TerritoryHeroData.h"
#include "Project/Data/Manage/ManageInfoData.h"
#include "Project/Data/Technology/TechnologyData.h"
#include "Project/Data/Territory/Tasks.h"

#include <cmath>

using namespace GLEnum;
using enum BuffEffectType;

namespace
{
using Kinds = std::initializer_list<BuffEffectType>;

// The buffs that one type of unit gets from technologies, its commander and the formation.
class UnitBuffs
{
public:
    UnitBuffs(const TerritoryData& holding, TerritoryData::Hero commander, const ArmUnitData& unit,
              TerritoryData::Corps corps)
        : m_UnitType(unit.m_UnitType), m_Commander(commander ? commander->CommanderBuffSums(m_UnitType) : BuffSums())
    {
        for (const auto& [type, level] : holding.m_TechLevelDict)
            if (const Ptr<TechnologyData> tech = DM::Inst().GetTechData(type);
                tech && tech->HasEffecteeData(m_UnitType))
                m_Techs.Add(tech->m_EffectDict, level);
        if (commander && corps)
            m_Formation = DM::Inst().GetFormationData(corps->m_FormationID);
    }

    double Techs(Kinds kinds) const { return Sum(m_Techs, kinds); }

    // The sum of all buffs that come with the commander. Don't change the order, since it affects the rounding.
    double Command(Kinds kinds, std::initializer_list<float> extras = {}) const
    {
        double sum = Sum(m_Commander, kinds);
        for (const float extra : extras)
            sum += extra;
        if (m_Formation)
            for (const BuffEffectType kind : kinds)
                sum += m_Formation->GetEffectData(kind, m_UnitType);
        return sum;
    }

    // Adds the `plus` buffs to the basic value, then raises the result by the `increasing` buffs.
    double Raise(int basicValue, Kinds plus, Kinds increasing, std::initializer_list<float> extras = {}) const
    {
        return (1 + Command(increasing, extras)) *
               ((Command(plus) + (Techs(plus) + basicValue)) * (1 + Techs(increasing)));
    }

private:
    static double Sum(const BuffSums& sums, Kinds kinds)
    {
        double sum = 0;
        for (const BuffEffectType kind : kinds)
            sum += sums[kind];
        return sum;
    }

    int m_UnitType;
    BuffSums m_Commander;
    BuffSums m_Techs;
    Ptr<FormationData> m_Formation;
};

double Boost(const TerritoryData& holding, bool withItem, ShopItemType type)
{
    return withItem ? 1 + holding.GetItemUsingCount(type) : 1;
}

float SectionBonus(TerritoryData::Hero commander, TerritoryData::Corps corps, const ArmUnitData& unit)
{
    return commander && corps ? corps->GetArmSectionBuffData(unit.m_ArmSectionType) : 0;
}

bool IsTransport(const ArmUnitData& unit)
{
    return unit.m_ArmSectionType == ArmSectionType::Transport;
}

int64_t Floor(double value)
{
    return ToLong(std::floor(value));
}
} // namespace

BuffSums TerritoryData::GetBuffSums() const
{
    BuffSums sums;
    for (const auto& [index, land] : m_LandDataDict)
        if (land->m_BuildingData)
            if (const auto level = land->m_BuildingData->GetLevelData(land->m_BuildingLevel))
                sums.Add(level->m_EffectDict);
    for (const auto& [type, level] : m_TechLevelDict)
        if (const Ptr<TechnologyData> tech = DM::Inst().GetTechData(type))
            sums.Add(tech->m_EffectDict, level);
    if (const Hero lord = Lord())
        sums = lord->SkillBuffSums(HeroSkillType::HeroLordDomesticBuff, sums);
    if (IsPrimaryTerritory())
        sums.Add(Tuning().PrimaryTerrEffects());
    return sums;
}

HeroBuffs TerritoryData::SharedHeroBuffs() const
{
    if (m_SharedHeroBuffs)
        return *m_SharedHeroBuffs;
    return {.holding = GetBuffSums(),
            .guildSpeed = Guilds().GetIncreasingMovingPointEffectValue(),
            .itemSpeed = 1 + GetItemUsingCount(ShopItemType::IncreasingMovSpeed)};
}

TerritoryData::Stillness::Stillness(const TerritoryData& holding)
    : m_Holding(holding), m_Before(holding.m_SharedHeroBuffs)
{
    if (!m_Before)
        m_Holding.m_SharedHeroBuffs = std::make_shared<HeroBuffs>(holding.SharedHeroBuffs());
}

double TerritoryData::GetBuffHeroOwnValue(BuffEffectType type, const TerritoryHeroData& hero)
{
    return hero.OwnBuffSums()[type];
}

int TerritoryData::GetHeroBuffStrength(const TerritoryHeroData& hero, int basicValue) const
{
    return FloorToInt(hero.Buffs(SharedHeroBuffs()).Raise(basicValue, PlusStrength, IncreasingStrength));
}

double TerritoryData::GetCommanderBuffUnitValue(BuffEffectType type, int unitType, Hero commander)
{
    return commander ? commander->CommanderBuffSums(unitType)[type] : 0;
}

double TerritoryData::GetBuffUnitValue(BuffEffectType type, int unitType, Hero commander) const
{
    return GetUnitBuffEffectValueTech(type, unitType) + GetCommanderBuffUnitValue(type, unitType, commander);
}

int64_t TerritoryData::GetUnitBuffHitPoint(Hero commander, const ArmUnitData& unit, bool withItem, Corps corps) const
{
    const UnitBuffs buffs(*this, commander, unit, corps);
    const double basic = buffs.Command({PlusHitPoint}) + buffs.Techs({PlusHitPoint}) + unit.m_HitPoint;
    return Floor((1 + buffs.Command({IncreasingHitPoint})) * (basic * (1 + buffs.Techs({IncreasingHitPoint}))) *
                 Guilds().GetIncreasingHitPointEffectValue(unit.m_UnitType) *
                 Boost(*this, withItem, ShopItemType::IncreasingUnitHitPoint));
}

int64_t TerritoryData::GetUnitBuffAttackPoint(Hero commander, const ArmUnitData& unit, bool withItem, Corps corps) const
{
    const float strength = commander ? commander->ArmSectionStrength(unit.m_ArmSectionType) : 0;
    const float bonus = IsTransport(unit) ? 0 : SectionBonus(commander, corps, unit);
    const UnitBuffs buffs(*this, commander, unit, corps);
    return Floor(buffs.Raise(unit.m_AttackUnitPoint, {PlusATKPoint}, {IncreasingATKPoint}, {strength, bonus}) *
                 Guilds().GetIncreasingATKPointEffectValue(unit.m_UnitType) *
                 Boost(*this, withItem, ShopItemType::IncreasingUnitAttackPoint));
}

std::array<int64_t, 3> TerritoryData::GetUnitBuffArmorPoints(Hero commander, const ArmUnitData& unit, bool withItem,
                                                             Corps corps) const
{
    const UnitBuffs buffs(*this, commander, unit, corps);
    const double boost = Boost(*this, withItem, ShopItemType::IncreasingUnitArmorPoint);
    const auto armor = [&](int basicValue, BuffEffectType plus, BuffEffectType increasing) {
        return Floor(buffs.Raise(basicValue, {PlusArmorPoint, plus}, {IncreasingArmorPoint, increasing}) * boost);
    };
    return {armor(unit.m_LightArmorPoint, PlusLArmorPoint, IncreasingLArmorPoint),
            armor(unit.m_HeavyArmorPoint, PlusHArmorPoint, IncreasingHArmorPoint),
            armor(unit.m_MagicArmorPoint, PlusMArmorPoint, IncreasingMArmorPoint)};
}

int64_t TerritoryData::GetUnitBuffArmorPoint(Hero commander, const ArmUnitData& unit, bool withItem, Corps corps) const
{
    const auto [light, heavy, magic] = GetUnitBuffArmorPoints(commander, unit, withItem, corps);
    return light + heavy + magic;
}

int64_t TerritoryData::GetUnitBuffMovingPoint(Hero commander, const ArmUnitData& unit, bool withItem, Corps corps) const
{
    const UnitBuffs buffs(*this, commander, unit, corps);
    const double speed = buffs.Raise(unit.m_MovingPoint, {PlusMovingPoint}, {IncreasingMovingPoint}) *
                         Guilds().GetIncreasingMovingPointEffectValue() *
                         Boost(*this, withItem, ShopItemType::IncreasingMovSpeed);
    return std::max<int64_t>(Floor(speed), 1);
}

int64_t TerritoryData::GetUnitBuffConvoyPoint(Hero commander, const ArmUnitData& unit, Corps corps) const
{
    const float bonus = IsTransport(unit) ? SectionBonus(commander, corps, unit) : 0;
    const UnitBuffs buffs(*this, commander, unit, corps);
    return Floor(buffs.Raise(unit.m_ConvoyPoint, {PlusConvoyPoint}, {IncreasingConvoyPoint}, {bonus}));
}

int64_t TerritoryData::GetUnitBuffBattleReqFood(Hero commander, const ArmUnitData& unit, Corps corps) const
{
    return Floor(GetUnitBuffBattleRawReqFood(commander, unit, corps));
}

double TerritoryData::GetUnitBuffBattleRawReqFood(Hero commander, const ArmUnitData& unit, Corps corps) const
{
    const UnitBuffs buffs(*this, commander, unit, corps);
    const double basic = buffs.Command({PlusBattleReqFood}) + (buffs.Techs({PlusBattleReqFood}) + unit.m_BattleReqFood);
    return (1 - buffs.Command({ReducingBattleReqFood})) * (basic * (1 - buffs.Techs({ReducingBattleReqFood}))) *
           Guilds().GetReducingBattleReqFoodEffectValue();
}
