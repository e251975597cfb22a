#include "LocalServer/Realm/Fight.h"

#include "Engine/Data/JsonRecord.h"
#include "LocalServer/CodeTables.h"

#include <cmath>
#include <numbers>

namespace LocalServer
{
namespace
{
using Result = BattleResultType;

constexpr int MOST_ROUNDS = 12;
constexpr int ROUNDS_OF_DOMINATION = 3;
// A commander dominates the battle if the enemy commander's leadership is below this share of the commander's own.
// Against an army without a commander, nobody dominates.
constexpr double OUTDONE = 0.75;
// A victory is great if the winner loses less than the share `GREAT_LOSS` of the units, and only tactical if the winner
// loses more than `TACTICAL_LOSS`.
constexpr double GREAT_LOSS = 0.1;
constexpr double TACTICAL_LOSS = 0.5;

std::vector<int64_t> StrengthsOf(const Side& side)
{
    std::vector<int64_t> strengths;
    for (const Fighter& fighter : side.Fighters)
        strengths.push_back(fighter.IsHero() ? fighter.HitPoints : fighter.Count);
    return strengths;
}

const Tactics::Section& SectionOf(const Tactics& tactics, ArmSectionType type)
{
    static const Tactics::Section plain;
    const auto row = std::ranges::find(tactics.ArmSectionDataList, type, &Tactics::Section::ArmSection);
    return row == tactics.ArmSectionDataList.end() ? plain : *row;
}

class Field
{
public:
    Field(const Sides& sides, const Tactics& tactics)
        : m_Sides(sides), m_Tactics(tactics), m_Left{StrengthsOf(sides.Attacker), StrengthsOf(sides.Defender)},
          m_Wall(sides.Wall), m_Dice(sides.Dice)
    {
        for (const bool isAttacker : {true, false})
            for (int i = 0; i < int(Fighters(isAttacker).size()); ++i)
                m_Turns.push_back({isAttacker, i, tactics.Priority(Fighters(isAttacker)[i], isAttacker)});
        std::ranges::stable_sort(m_Turns, {}, &Turn::priority);
    }

    bool Stands(bool isAttacker) const
    {
        return std::ranges::any_of(m_Left.Of(isAttacker), [](int64_t strength) { return strength > 0; });
    }

    Round PlayRound()
    {
        Round round{.before = m_Left};
        for (const Turn& turn : m_Turns)
            if (m_Left.Of(turn.isAttacker)[turn.index] > 0 && Stands(!turn.isAttacker))
                round.strikes.push_back(Play(turn));
        return round;
    }

    const Strengths& Left() const { return m_Left; }
    int64_t Wall() const { return m_Wall; }

private:
    struct Turn
    {
        bool isAttacker;
        int index;
        int priority;
    };

    const std::vector<Fighter>& Fighters(bool isAttacker) const
    {
        return (isAttacker ? m_Sides.Attacker : m_Sides.Defender).Fighters;
    }

    int64_t Units(bool isAttacker, ArmSectionType section) const
    {
        int64_t units = 0;
        for (size_t i = 0; const Fighter& fighter : Fighters(isAttacker))
            units += m_Left.Of(isAttacker)[i++] * (!fighter.IsHero() && fighter.Section == section);
        return units;
    }

    bool Hunts(bool isAttacker, const Tactics::Section& row) const
    {
        const double own = row.ATKCondACoef2 * double(Units(isAttacker, row.ATKCondASectionType2));
        const double theirs = row.ATKCondDCoef2 * double(Units(!isAttacker, row.ATKCondDSectionType2));
        const bool holds = row.ATKConditionType2 == ArmATKConditionType::GreaterThan
                               ? own > theirs
                               : row.ATKConditionType2 == ArmATKConditionType::LessEqual && own <= theirs;
        return holds && Units(!isAttacker, row.ATKTGSectionType2) > 0;
    }

    // The index of the largest stack, preferably one of the section `prey`. A hero is a target only when no stack is
    // left.
    int TargetAmong(bool isAttacker, std::optional<ArmSectionType> prey) const
    {
        const std::vector<int64_t>& left = m_Left.Of(isAttacker);
        const auto worth = [&](int i)
        {
            const Fighter& fighter = Fighters(isAttacker)[i];
            return std::tuple(left[i] > 0, !fighter.IsHero(), fighter.Section == prey, left[i]);
        };
        int best = 0;
        for (int i = 1; i < int(left.size()); ++i)
            if (worth(i) > worth(best))
                best = i;
        return best;
    }

    double ArmorOf(const Fighter& target, ArmAttackType type) const
    {
        const auto mix = std::ranges::find(m_Tactics.AttackTypeDataList, type, &Tactics::Blow::AttackType);
        if (mix == m_Tactics.AttackTypeDataList.end())
            return 0;
        return mix->LightArmorCoef * double(target.LightArmor) + mix->HeavyArmorCoef * double(target.HeavyArmor) +
               mix->MagicArmorCoef * double(target.MagicArmor);
    }

    // Whether the skill takes effect in this strike. Each roll adds the golden ratio to the last one, modulo 1, which
    // spreads the rolls evenly.
    bool Acts(const Feat& feat)
    {
        const double roll = std::exchange(m_Dice, std::fmod(m_Dice + std::numbers::phi, 1));
        return roll < feat.Chance;
    }

    Strike Play(const Turn& turn)
    {
        const Fighter& striker = Fighters(turn.isAttacker)[turn.index];
        Strike strike{.isAttacker = turn.isAttacker, .striker = turn.index};
        strike.strikerCount = striker.IsHero() ? 1 : m_Left.Of(turn.isAttacker)[turn.index];
        double rate = turn.isAttacker ? m_Sides.AttackRate : 1;
        for (const Feat& feat : striker.Feats)
            if (Acts(feat))
                strike.feats.push_back(feat.SkillID), rate *= 1 + feat.Bonus;
        const auto hit = [&](int64_t& strength, double loss)
        {
            strike.before = strength;
            strike.lost = int64_t(std::min(std::ceil(loss * rate), double(strength)));
            strength -= strike.lost;
            return strike;
        };
        if (turn.isAttacker && m_Wall > 0)
        {
            strike.target = Strike::WALL;
            return hit(m_Wall, double(strike.strikerCount) * double(striker.WallAttack));
        }

        const Tactics::Section& row = SectionOf(m_Tactics, striker.Section);
        strike.isOnPrey = !striker.IsHero() && Hunts(turn.isAttacker, row);
        strike.target =
            TargetAmong(!turn.isAttacker, strike.isOnPrey ? std::optional(row.ATKTGSectionType2) : std::nullopt);
        const Fighter& target = Fighters(!turn.isAttacker)[strike.target];
        const double attack = double(striker.Attack);
        const double damage = double(strike.strikerCount) * attack * attack /
                              std::max(attack + ArmorOf(target, striker.AttackType), 1.0) *
                              (strike.isOnPrey ? row.ATKPointCoef2 : 1);
        return hit(m_Left.Of(!turn.isAttacker)[strike.target],
                   target.IsHero() ? damage : damage / double(std::max<int64_t>(target.HitPoints, 1)));
    }

    const Sides& m_Sides;
    const Tactics& m_Tactics;
    Strengths m_Left;
    int64_t m_Wall;
    double m_Dice;
    std::vector<Turn> m_Turns;
};

Result WinOf(const Side& winner, const std::vector<int64_t>& left)
{
    const double units = double(UnitsOf(winner));
    const double lost = units - double(UnitsOf(winner, left));
    if (lost == 0 || lost < units * GREAT_LOSS)
        return Result::GreatWin;
    return lost > units * TACTICAL_LOSS ? Result::TacticalWin : Result::Win;
}

Result Mirror(Result result)
{
    constexpr std::pair<Result, Result> MIRRORS[] = {{Result::Win, Result::Lose},
                                                     {Result::GreatWin, Result::DisgracefulLose},
                                                     {Result::TacticalWin, Result::TacticalLose}};
    for (const auto& [win, loss] : MIRRORS)
        if (result == win || result == loss)
            return result == win ? loss : win;
    return Result::Draw;
}
} // namespace

Tactics::Tactics(CodeTables& tables)
{
    ReadJsonInto(tables.Reply(ARMUNIT_CODE_DATA), *this);
}

int Tactics::Priority(const Fighter& fighter, bool isAttacker) const
{
    const Section& row = SectionOf(*this, fighter.Section);
    return isAttacker ? row.ATKTurnPriority : row.DEFTurnPriority;
}

bool Battle::IsWon() const
{
    return result == Result::Win || result == Result::GreatWin || result == Result::TacticalWin;
}

bool Battle::IsLost() const
{
    return result != Result::Draw && !IsWon();
}

Result Battle::ResultOf(bool isAttacker) const
{
    return isAttacker ? result : Mirror(result);
}

std::optional<bool> DominatorOf(const Sides& sides)
{
    const int attacker = sides.Attacker.Leadership, defender = sides.Defender.Leadership;
    const auto [less, more] = std::minmax(attacker, defender);
    if (less == 0 || less >= more * OUTDONE)
        return std::nullopt;
    return attacker > defender;
}

int RoundsAdded(const Sides& sides)
{
    return DominatorOf(sides) == true ? ROUNDS_OF_DOMINATION : 0;
}

Battle Fight(const Sides& sides, const Tactics& tactics)
{
    Field field(sides, tactics);
    Battle battle;
    while (std::ssize(battle.rounds) < MOST_ROUNDS + RoundsAdded(sides) && field.Stands(true) && field.Stands(false))
        battle.rounds.push_back(field.PlayRound());
    battle.left = field.Left();
    battle.wall = field.Wall();
    if (!field.Stands(true))
        battle.result = Mirror(WinOf(sides.Defender, battle.left.defender));
    else if (!field.Stands(false))
        battle.result = WinOf(sides.Attacker, battle.left.attacker);
    return battle;
}

int64_t UnitsOf(const Side& side)
{
    return UnitsOf(side, StrengthsOf(side));
}

int64_t UnitsOf(const Side& side, const std::vector<int64_t>& strengths)
{
    int64_t units = 0;
    for (size_t i = 0; i < strengths.size(); ++i)
        units += side.Fighters[i].IsHero() ? 0 : strengths[i];
    return units;
}
} // namespace LocalServer
