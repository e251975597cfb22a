// Computes a battle. No random numbers are drawn, so the same `Sides` always give the same log.
#pragma once

#include "LocalServer/State/Battle.h"

namespace LocalServer
{
class CodeTables;

// The rows of the unit table that decide the order of the strikes, their targets and their damage.
struct Tactics
{
    // How one section of units fights. `ATKTGSectionType2` is the section that it prefers to attack, its "prey". The
    // "ATKCond" fields decide when it prefers that section.
    struct Section
    {
        ArmSectionType ArmSection{};
        int ATKTurnPriority = 0;
        int DEFTurnPriority = 0;
        ArmSectionType ATKTGSectionType2{};
        double ATKPointCoef2 = 1;
        ArmSectionType ATKCondASectionType2{};
        double ATKCondACoef2 = 0;
        ArmATKConditionType ATKConditionType2{};
        ArmSectionType ATKCondDSectionType2{};
        double ATKCondDCoef2 = 0;
        OPTIONAL_FIELDS(ArmSection, ATKTurnPriority, DEFTurnPriority, ATKTGSectionType2, ATKPointCoef2,
                        ATKCondASectionType2, ATKCondACoef2, ATKConditionType2, ATKCondDSectionType2, ATKCondDCoef2)
    };

    struct Blow
    {
        ArmAttackType AttackType{};
        double LightArmorCoef = 0;
        double HeavyArmorCoef = 0;
        double MagicArmorCoef = 0;
        OPTIONAL_FIELDS(AttackType, LightArmorCoef, HeavyArmorCoef, MagicArmorCoef)
    };

    explicit Tactics(CodeTables& tables);

    // Decides the order of the strikes: the fighter with the lowest priority number strikes first.
    int Priority(const Fighter& fighter, bool isAttacker) const;

    std::vector<Section> ArmSectionDataList;
    std::vector<Blow> AttackTypeDataList;
    OPTIONAL_FIELDS(ArmSectionDataList, AttackTypeDataList)
};

// What each fighter has left: a hero's hit points, or the number of units in a stack.
struct Strengths
{
    std::vector<int64_t>& Of(bool isAttacker) { return isAttacker ? attacker : defender; }
    const std::vector<int64_t>& Of(bool isAttacker) const { return isAttacker ? attacker : defender; }

    std::vector<int64_t> attacker;
    std::vector<int64_t> defender;
};

struct Strike
{
    static constexpr int WALL = -1;

    bool isAttacker = false;
    // Indexes into the `Fighters` of the two sides. `target` may also be WALL.
    int striker = 0;
    int target = 0;
    int64_t strikerCount = 0;
    int64_t before = 0;
    int64_t lost = 0;
    bool isOnPrey = false;
    // The IDs of the hero's skills that took effect in this strike.
    std::vector<int> feats;
};

struct Round
{
    Strengths before;
    std::vector<Strike> strikes;
};

struct Battle
{
    bool IsWon() const;
    bool IsLost() const;
    BattleResultType ResultOf(bool isAttacker) const;

    // Empty if one side has no fighters.
    std::vector<Round> rounds;
    Strengths left;
    // The hit points that the wall has left.
    int64_t wall = 0;
    // The result for the attacker.
    BattleResultType result{};
};

// A commander whose leadership is much higher than the other's dominates the battle. True if that is the attacker's
// commander, false if it is the defender's, and empty if it is neither.
std::optional<bool> DominatorOf(const Sides& sides);
// The extra rounds that the attacker gets by dominating. The defender needs none, since a battle without a winner is a
// failed attack.
int RoundsAdded(const Sides& sides);

Battle Fight(const Sides& sides, const Tactics& tactics);

// The number of units that a side had before the battle. Heroes are not counted.
int64_t UnitsOf(const Side& side);
// The number of units that this side has left. `strengths` must be the side's own list: `Strengths::attacker` or
// `Strengths::defender`.
int64_t UnitsOf(const Side& side, const std::vector<int64_t>& strengths);
} // namespace LocalServer
