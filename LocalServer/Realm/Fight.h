// The battle itself. It knows no chance and no world, so the same sides always give the same log.
#pragma once

#include "LocalServer/State/Battle.h"

namespace LocalServer
{
class CodeTables;

// The rows of the unit table that tell how a battle goes.
struct Tactics
{
    // A section strikes its prey harder while its own side has enough of one section against the enemy's of another.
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

    // The lower strikes first.
    int Priority(const Fighter& fighter, bool isAttacker) const;

    std::vector<Section> ArmSectionDataList;
    std::vector<Blow> AttackTypeDataList;
    OPTIONAL_FIELDS(ArmSectionDataList, AttackTypeDataList)
};

// What each fighter of both sides has left: a stack its units, a hero his hit points.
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
    // Both by their index in their side.
    int striker = 0;
    int target = 0;
    int64_t strikerCount = 0;
    int64_t before = 0;
    int64_t lost = 0;
    bool isOnPrey = false;
    // The skills that acted in it.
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

    // None without defenders.
    std::vector<Round> rounds;
    Strengths left;
    // The attacker's.
    BattleResultType result{};
};

// A commander who leads much better than the other dominates the field: whether the attacker's does, or none.
std::optional<bool> DominatorOf(const Sides& sides);
// The rounds that he adds. Only the attackers need more of them.
int RoundsAdded(const Sides& sides);

Battle Fight(const Sides& sides, const Tactics& tactics);

// The units of a side, without its heroes: at the start, or with these strengths.
int64_t UnitsOf(const Side& side);
int64_t UnitsOf(const Side& side, const std::vector<int64_t>& strengths);
} // namespace LocalServer
