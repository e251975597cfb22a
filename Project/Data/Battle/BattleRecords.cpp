/*
 * Turns the JSON reply for a battle into typed records while it is parsed. Building a
 * `BattleLogData` or a `BattleRoundData` builds everything nested in it, because the constructors
 * read their lists with `ReadRows`. The reply doesn't give the section of an attacker or a target,
 * so it is looked up in the tables of `DM` at that moment and stored. Later changes to the tables
 * don't reach records that already exist. The methods of a round derive their answers from its
 * lists on each call and cache nothing.
 */
#include "Project/Data/Battle/BattleRecords.h"

#include "Project/Data/Army/ArmUnitData.h"
#include "Project/Data/Common/Counts.h"
#include "Project/Data/Common/ReplyReading.h"
#include "Project/Data/DM.h"
#include "Project/Data/Hero/HeroUnitData.h"

using GLEnum::ArmSectionType;

namespace
{
// A hero found in the tables decides the section, whatever the unit type says. For example, hero
// -1 with unit type 99 gives `None`, and hero -1 with another type gives the section of that unit,
// or `None` if the table lacks it.
ArmSectionType SectionOf(int heroID, int unitType)
{
    if (const Ptr<HeroUnitData> hero = DM::Inst().GetHeroUnitData(heroID))
        return hero->m_ArmSectionType;
    // A hero ID other than -1 that wasn't found stops here. Otherwise an unknown hero would be
    // given the section of whatever unit type came with it.
    if (heroID != -1 || unitType == BATTLE_WALL)
        return ArmSectionType::None;
    const Ptr<ArmUnitData> unit = DM::Inst().GetArmUnitData(unitType);
    return unit ? unit->m_ArmSectionType : ArmSectionType::None;
}
} // namespace

// Adds with `SaturatedSum` at each step, as all totals of units here do. An empty map gives 0.
int64_t TotalOf(const UnitsBySection& units)
{
    int64_t total = 0;
    for (const auto& [section, count] : units)
        total = SaturatedSum(total, count);
    return total;
}

BattleLogHeroData::BattleLogHeroData(const Json& data)
    : m_AttackFlag(data.GetInt("AttackFlag")), m_HeroID(data.GetInt("HeroID")), m_HitPoint(data.GetInt("HitPoint")),
      m_Priority(data.GetInt("Priority")), m_AttackPoint(data.GetInt("AttackPoint"))
{
}

BattleLogPositionData::BattleLogPositionData(const Json& data)
    : m_AttackFlag(data.GetInt("AttackFlag")), m_PositionID(data.GetInt("PositionID")), m_HeroID(data.GetInt("HeroID"))
{
}

BattleLogCorpsData::BattleLogCorpsData(const Json& data)
    : m_AttackFlag(data.GetInt("AttackFlag")), m_ArmUnitType(data.GetInt("ArmUnitType")),
      m_ArmUnitCount(data.GetLong("ArmUnitCount")), m_Priority(data.GetInt("Priority")),
      m_AttackUnitPoint(data.GetInt("AttackUnitPoint")), m_AttackGroupUnitCount(data.GetInt("AttackGroupUnitCount"))
{
}

// ---- Turns of a battle

TurnATKStrategyData::TurnATKStrategyData(const Json& data)
    : m_BattleTurnID(data.GetLong("BattleTurnID")), m_AttackFlag(data.GetInt("AttackFlag")),
      m_ATKArmSection(data.GetEnum<ArmSectionType>("ATKArmSection")), m_ATKCondition(data.GetInt("ATKCondition"))
{
}

TurnCommanderSkillData::TurnCommanderSkillData(const Json& data)
    : m_AttackFlag(data.GetInt("AttackFlag")), m_SkillID(data.GetInt("SkillID")),
      m_EffecteeAttackFlag(data.GetInt("EffecteeAttackFlag")), m_EffecteeArmUnit(data.GetInt("EffecteeArmUnit")),
      m_EffecteeArmUnitCount(data.GetLong("EffecteeArmUnitCount"))
{
}

// `m_SectionType` is computed from `m_ATKHeroID` and `m_ATKArmUnitType`. Members are initialized
// in the order of their declaration, so it must stay declared after both.
TurnAttackData::TurnAttackData(const Json& data)
    : m_AttackFlag(data.GetInt("AttackFlag")), m_ATKArmUnitType(data.GetInt("ATKArmUnitType")),
      m_ATKArmUnitCount(data.GetLong("ATKArmUnitCount")), m_ATKHeroID(data.GetInt("ATKHeroID")),
      m_SectionType(SectionOf(m_ATKHeroID, m_ATKArmUnitType))
{
}

// `m_ATKTGSectionType` depends on the target's hero ID and unit type, so it must stay declared
// after them.
TurnAttackTargetData::TurnAttackTargetData(const Json& data)
    : m_ATKOrder(data.GetInt("ATKOrder")), m_ATKTGUnitType(data.GetInt("ATKTGUnitType")),
      m_ATKTGHeroID(data.GetInt("ATKTGHeroID")), m_ATKTGUnitCount(data.GetLong("ATKTGUnitCount")),
      m_ATKTGKilledCount(data.GetLong("ATKTGKilledCount")), m_ATKTGHeroHitPoint(data.GetInt("ATKTGHeroHitPoint")),
      m_ATKTGReducedHitPoint(data.GetInt("ATKTGReducedHitPoint")),
      m_ATKTGSectionType(SectionOf(m_ATKTGHeroID, m_ATKTGUnitType))
{
}

TurnData::TurnData(const Json& data)
    : m_BattleTurnID(data.GetLong("BattleTurnID")),
      m_TurnAttackTargetList(ReadRows<TurnAttackTargetData>(data, "TurnAttackTargetList"))
{
    // The attacker comes as a list, but a turn holds one. `emplace` replaces the earlier value, so
    // the last element wins, and an empty list leaves `m_TurnAttackData` without a value. Check it
    // before use.
    for (const Json& attacker : data.GetList("TurnAttackList"))
        m_TurnAttackData.emplace(attacker);
    for (const Json& skillID : data.GetList("TurnActiveSkillList"))
        m_TurnActiveSkillList.push_back(skillID.AsInt());
}

BattleLogData::BattleLogData(const Json& data)
    : m_TurnIndex(data.GetInt("TurnIndex")),
      m_TurnATKStrategyDataList(ReadRows<TurnATKStrategyData>(data, "TurnATKStrategyList")),
      m_TurnCommanderSkillDataList(ReadRows<TurnCommanderSkillData>(data, "TurnCommanderSkillList")),
      m_TurnDataList(ReadRows<TurnData>(data, "TurnList"))
{
}

// ---- Rounds shown in the battlefield scene

BattleRoundData::CorpsData::CorpsData(const Json& data)
    : m_AttackFlag(data.GetInt("AttackFlag")), m_ArmSection(data.GetEnum<ArmSectionType>("ArmSection")),
      m_ArmUnitCount(data.GetLong("ArmUnitCount"))
{
}

// `m_ATKArmSection` stays a plain number here because it can also be `BATTLE_WALL`. The 99 in
// `m_Order` is only a rank for `CompareTo`. Rows read with `ReadRows` use the default `isOrder`
// and so get 0.
BattleRoundData::StrategyData::StrategyData(const Json& data, bool isOrder)
    : m_AttackFlag(data.GetInt("AttackFlag")), m_ATKArmSection(data.GetInt("ATKArmSection")),
      m_ATKCondition(data.GetInt("ATKCondition")), m_Order(isOrder ? 0 : 99)
{
}

// The condition is part of the identity: the same side and section with conditions 0 and 1 are two
// different strategies.
bool BattleRoundData::StrategyData::operator==(const StrategyData& other) const
{
    return std::tie(m_AttackFlag, m_ATKArmSection, m_ATKCondition) ==
           std::tie(other.m_AttackFlag, other.m_ATKArmSection, other.m_ATKCondition);
}

BattleRoundData::BattleRoundData(const Json& data)
    : m_TurnIndex(data.GetInt("TurnIndex")), m_CorpsList(ReadRows<CorpsData>(data, "CorpsList")),
      m_ATKStrategyList(ReadRows<StrategyData>(data, "ATKStrategyList")),
      m_DeleteATKStrategyList(ReadRows<StrategyData>(data, "DeleteATKStrategyList"))
{
}

// Counts the strategies of both sides together. Rows with sections 1, 2 and 99 and conditions 1, 0
// and 1 give 1: the second is hidden by its condition, and the third is the mark of the broken
// gate.
int BattleRoundData::GetShowStrategyCount() const
{
    return int(
        std::ranges::count_if(m_ATKStrategyList, [](const StrategyData& strategy)
                              { return strategy.m_ATKArmSection != BATTLE_WALL && strategy.m_ATKCondition != 0; }));
}

// The presence of the row is enough; its side and condition aren't looked at.
bool BattleRoundData::IsBrokenGate() const
{
    return std::ranges::count(m_ATKStrategyList, BATTLE_WALL, &StrategyData::m_ATKArmSection) > 0;
}

int64_t BattleRoundData::GetCorpsTotalArmUnit(int atkFlag) const
{
    return TotalOf(GetCorpsArmUnitDict(atkFlag));
}

int64_t BattleRoundData::GetCorpsArmUnit(int atkFlag, ArmSectionType section) const
{
    return GetCorpsArmUnitDict(atkFlag).Get(section);
}

// Several corps of one section are merged: rows of 100 and 50 units give 150. This relies on `Get`
// returning 0 for a section that isn't in the map yet.
UnitsBySection BattleRoundData::GetCorpsArmUnitDict(int atkFlag) const
{
    UnitsBySection units;
    for (const CorpsData& corps : m_CorpsList)
        if (corps.m_AttackFlag == atkFlag)
            units.Set(corps.m_ArmSection, SaturatedSum(units.Get(corps.m_ArmSection), corps.m_ArmUnitCount));
    return units;
}
