#pragma once
// How a battle stands at one moment: both sides' units, the wall, and the strategies of the entry that led there.

#include "Project/Data/Battle/BattleRecords.h"

#include <array>

struct BattleStrategy
{
    // None for a section whose strategy has no caption.
    static std::optional<BattleStrategy> OfSection(int attackFlag, GLEnum::ArmSectionType section);

    int m_AttackFlag = 0;
    GLEnum::BattleStrategyType m_StrategyType{};
    std::string m_InfoString;
    std::string m_SubInfoString;
};

// The marks that a side's strategies light on the board.
struct BattleStrategyMarks
{
    bool m_IsInfantry = false;
    bool m_IsArchery = false;  // held by the siege engines
    bool m_IsArchery2 = false; // by any other section
    bool m_IsCavalry = false;
    bool m_IsSiege = false;

    bool operator==(const BattleStrategyMarks&) const = default;
};

struct BattleBoardData
{
    // In the order of the board.
    static constexpr std::array ARM_SECTIONS = {
        GLEnum::ArmSectionType::Infantry, GLEnum::ArmSectionType::Archery,   GLEnum::ArmSectionType::Wizardry,
        GLEnum::ArmSectionType::Cavalry,  GLEnum::ArmSectionType::SiegeUnit, GLEnum::ArmSectionType::SpecialForces,
        GLEnum::ArmSectionType::Transport};

    BattleBoardData();

    // With its units and its wall, but no strategy.
    BattleBoardData Clone() const;
    // Losses are negative.
    void AddArmData(int atkFlag, GLEnum::ArmSectionType section, int64_t count);
    // Adds the captions and marks of the entry's section strategies and commanders' skills.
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
