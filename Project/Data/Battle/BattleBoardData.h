#pragma once
// The state of a battle at its start or after one entry of its log: both sides' units, the wall, and the strategies of
// that entry.

#include "Project/Data/Battle/BattleRecords.h"

#include <array>

struct BattleStrategy
{
    // Returns the section's strategy with its caption, or nothing if the strategy has no caption.
    static std::optional<BattleStrategy> OfSection(int attackFlag, GLEnum::ArmSectionType section);

    int m_AttackFlag = 0;
    GLEnum::BattleStrategyType m_StrategyType{};
    std::string m_InfoString;
    std::string m_SubInfoString;
};

// Which strategies one side of the battle is using.
struct BattleStrategyMarks
{
    bool m_IsInfantry = false;
    bool m_IsArchery = false;  // the archery strategy, used by siege engines
    bool m_IsArchery2 = false; // the archery strategy, used by any other units
    bool m_IsCavalry = false;
    bool m_IsSiege = false;

    bool operator==(const BattleStrategyMarks&) const = default;
};

struct BattleBoardData
{
    static constexpr std::array ARM_SECTIONS = {
        GLEnum::ArmSectionType::Infantry, GLEnum::ArmSectionType::Archery,   GLEnum::ArmSectionType::Wizardry,
        GLEnum::ArmSectionType::Cavalry,  GLEnum::ArmSectionType::SiegeUnit, GLEnum::ArmSectionType::SpecialForces,
        GLEnum::ArmSectionType::Transport};

    BattleBoardData();

    // Copies the units and the wall, but not the strategies.
    BattleBoardData Clone() const;
    // Adds `count` units to the side's section; negative for losses.
    void AddArmData(int atkFlag, GLEnum::ArmSectionType section, int64_t count);
    // Adds the strategies and the commanders' skills that are in force during this log entry.
    void AddStrategiesOf(const BattleLogData& entry);

    UnitsBySection m_AttackArmData;
    UnitsBySection m_DefenceArmData;
    std::vector<BattleStrategy> m_BattleStrategyList;
    BattleStrategyMarks m_AtkMarks;
    BattleStrategyMarks m_DefMarks;
    int m_WallHitPoint = 0;

private:
    void AddSectionStrategy(const TurnATKStrategyData& strategy);
};
