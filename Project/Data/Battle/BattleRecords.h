#pragma once
// The server's log of a battle: who fought, each attack, and the rounds of the battlefield scene. Every attack flag is
// 1 for the attacker, who is shown on the left, and 0 for the defender.

#include "Project/Data/Common/Record.h"

#include <optional>

class Json;

// The unit type of the defender's wall. A `StrategyData` whose `m_ATKArmSection` is this number isn't a strategy: it
// says that the gate is broken.
inline constexpr int BATTLE_WALL = 99;

using UnitsBySection = OrderedMap<GLEnum::ArmSectionType, int64_t>;
int64_t TotalOf(const UnitsBySection& units);

struct BattleLogHeroData
{
    explicit BattleLogHeroData(const Json& data);

    int m_AttackFlag;
    int m_HeroID;
    int m_HitPoint; // at the start of the battle
    int m_Priority;
    int m_AttackPoint;
};

struct BattleLogPositionData
{
    explicit BattleLogPositionData(const Json& data);

    int m_AttackFlag;
    int m_PositionID; // in the side's formation
    int m_HeroID;
};

struct BattleLogCorpsData
{
    explicit BattleLogCorpsData(const Json& data);

    int m_AttackFlag;
    int m_ArmUnitType;
    int64_t m_ArmUnitCount; // at the start of the battle
    int m_Priority;
    int m_AttackUnitPoint;
    int m_AttackGroupUnitCount;
};

struct TurnATKStrategyData
{
    explicit TurnATKStrategyData(const Json& data);

    int64_t m_BattleTurnID;
    int m_AttackFlag;
    GLEnum::ArmSectionType m_ATKArmSection;
    int m_ATKCondition; // 1 if the strategy takes effect
};

struct TurnCommanderSkillData
{
    explicit TurnCommanderSkillData(const Json& data);

    int m_AttackFlag;
    int m_SkillID;
    int m_EffecteeAttackFlag;
    int m_EffecteeArmUnit;
    int64_t m_EffecteeArmUnitCount;
};

struct TurnAttackData
{
    explicit TurnAttackData(const Json& data);

    bool IsOfSameSection(const TurnAttackData& other) const
    {
        return m_AttackFlag == other.m_AttackFlag && m_SectionType == other.m_SectionType;
    }

    int m_AttackFlag;
    int m_ATKArmUnitType;
    int64_t m_ATKArmUnitCount;
    int m_ATKHeroID;                      // -1 when units or the wall attack
    GLEnum::ArmSectionType m_SectionType; // `None` for the wall, and for units and heroes that the tables lack
};

// One target of an attack. The unit count and the hit points are those before the hit.
struct TurnAttackTargetData
{
    explicit TurnAttackTargetData(const Json& data);

    bool IsHero() const { return m_ATKTGHeroID != -1; }
    bool IsWall() const { return !IsHero() && m_ATKTGUnitType == BATTLE_WALL; }

    int m_ATKOrder;
    int m_ATKTGUnitType;
    int m_ATKTGHeroID;
    int64_t m_ATKTGUnitCount;
    int64_t m_ATKTGKilledCount;
    int m_ATKTGHeroHitPoint; // the hero's or the wall's
    int m_ATKTGReducedHitPoint;
    GLEnum::ArmSectionType m_ATKTGSectionType;
};

// One attack.
struct TurnData
{
    explicit TurnData(const Json& data);

    int64_t m_BattleTurnID;
    std::optional<TurnAttackData> m_TurnAttackData;
    std::vector<int> m_TurnActiveSkillList;
    std::vector<TurnAttackTargetData> m_TurnAttackTargetList;
};

// An entry of the log: some attacks, with the strategies and commanders' skills in force during them.
struct BattleLogData
{
    explicit BattleLogData(const Json& data);

    int m_TurnIndex;
    std::vector<TurnATKStrategyData> m_TurnATKStrategyDataList;
    std::vector<TurnCommanderSkillData> m_TurnCommanderSkillDataList;
    std::vector<TurnData> m_TurnDataList;
};

struct BattleRoundData
{
    struct CorpsData
    {
        explicit CorpsData(const Json& data);

        int m_AttackFlag;
        GLEnum::ArmSectionType m_ArmSection;
        int64_t m_ArmUnitCount;
    };

    struct StrategyData
    {
        explicit StrategyData(const Json& data, bool isOrder = true);
        int CompareTo(const StrategyData& other) const { return Compare(m_Order, other.m_Order); }
        // Ignores `m_Order`.
        bool operator==(const StrategyData& other) const;

        int m_AttackFlag;
        int m_ATKArmSection;
        int m_ATKCondition; // the strategy is shown unless this is 0
        int m_Order;
    };

    explicit BattleRoundData(const Json& data);

    int GetShowStrategyCount() const;
    bool IsBrokenGate() const;
    int64_t GetCorpsTotalArmUnit(int atkFlag) const;
    int64_t GetCorpsArmUnit(int atkFlag, GLEnum::ArmSectionType section) const;
    // The side's units by section. The sections are in the order in which they first appear in `m_CorpsList`.
    UnitsBySection GetCorpsArmUnitDict(int atkFlag) const;

    int m_TurnIndex;
    std::vector<CorpsData> m_CorpsList;
    std::vector<StrategyData> m_ATKStrategyList;
    std::vector<StrategyData> m_DeleteATKStrategyList; // strategies that end with this round
};
