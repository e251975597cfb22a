#include "LocalServer/Wire/BattleLog.h"

#include <set>

namespace LocalServer
{
namespace
{
// A number with two meanings for the client. As a unit type, it is the wall. As a unit section in `Strategies`, it
// means that the gate has been broken.
constexpr int WALL = 99;

const Side& SideOf(const Sides& sides, bool isAttacker)
{
    return isAttacker ? sides.Attacker : sides.Defender;
}

void WriteSide(Json& reply, const std::string& prefix, const Side& side)
{
    const Json keys = Json::Object({{"UserID", side.LordID},
                                    {"NickNameValue", side.Name},
                                    {"MasterHeroID", side.CommanderHeroID},
                                    {"KingdomLandType", int(side.LandType)},
                                    {"FormationID", int(side.Formation)},
                                    {"MarkID", side.MarkID},
                                    {"MarkColorID", side.MarkColorID},
                                    {"FlagID", side.FlagID},
                                    {"FlagColorID", side.FlagColorID},
                                    {"HeroCorpsFlagID", side.CorpsFlagID}});
    for (const Json::Member& key : keys.Members())
        reply[prefix + key.name] = key.value;
}

void WriteFighters(Json& reply, const Sides& sides, const Tactics& tactics)
{
    Json heroes = Json::List(), positions = Json::List(), stacks = Json::List();
    for (const bool isAttacker : {true, false})
        for (const Fighter& fighter : SideOf(sides, isAttacker).Fighters)
        {
            const int flag = isAttacker;
            const int priority = tactics.Priority(fighter, isAttacker);
            if (fighter.IsHero())
                heroes.Add(Json::Object({{"AttackFlag", flag},
                                         {"HeroID", fighter.HeroID},
                                         {"HitPoint", fighter.HitPoints},
                                         {"Priority", priority},
                                         {"AttackPoint", fighter.Attack}}));
            else
                stacks.Add(Json::Object({{"AttackFlag", flag},
                                         {"ArmUnitType", fighter.UnitType},
                                         {"ArmUnitCount", fighter.Count},
                                         {"Priority", priority},
                                         {"AttackUnitPoint", fighter.Attack},
                                         {"AttackGroupUnitCount", fighter.Count}}));
            if (fighter.Position != -1)
                positions.Add(
                    Json::Object({{"AttackFlag", flag}, {"PositionID", fighter.Position}, {"HeroID", fighter.HeroID}}));
        }
    reply["BattleLogHeroList"] = std::move(heroes);
    reply["BattleLogPositionList"] = std::move(positions);
    reply["BattleLogCorpsList"] = std::move(stacks);
}

Json TurnOf(const Sides& sides, const Strike& strike, int64_t turnID)
{
    const Fighter& striker = SideOf(sides, strike.isAttacker).Fighters[strike.striker];
    const bool isOnWall = strike.target == Strike::WALL;
    const Fighter target =
        isOnWall ? Fighter{.UnitType = WALL} : SideOf(sides, !strike.isAttacker).Fighters[strike.target];
    const bool isOnUnits = !isOnWall && !target.IsHero();
    return Json::Object({{"BattleTurnID", turnID},
                         {"TurnAttackList", Json::List({Json::Object({{"AttackFlag", int(strike.isAttacker)},
                                                                      {"ATKArmUnitType", striker.UnitType},
                                                                      {"ATKArmUnitCount", strike.strikerCount},
                                                                      {"ATKHeroID", striker.HeroID}})})},
                         {"TurnActiveSkillList", strike.feats},
                         {"TurnAttackTargetList",
                          Json::List({Json::Object({{"ATKOrder", 0},
                                                    {"ATKTGUnitType", target.UnitType},
                                                    {"ATKTGHeroID", target.HeroID},
                                                    {"ATKTGUnitCount", isOnUnits ? strike.before : 0},
                                                    {"ATKTGKilledCount", isOnUnits ? strike.lost : 0},
                                                    {"ATKTGHeroHitPoint", isOnUnits ? 0 : strike.before},
                                                    {"ATKTGReducedHitPoint", isOnUnits ? 0 : strike.lost}})})}});
}

// The sections of units that strike their preferred target in a round. Each entry says whether the section belongs to
// the attacker, and which section it is.
using Strategies = std::set<std::pair<bool, int>>;

Strategies StrategiesOf(const Sides& sides, const Round& round)
{
    Strategies strategies;
    for (const Strike& strike : round.strikes)
        if (strike.isOnPrey)
            strategies.emplace(strike.isAttacker,
                               int(SideOf(sides, strike.isAttacker).Fighters[strike.striker].Section));
    return strategies;
}

Json StrategyList(const Strategies& strategies, int64_t turnID)
{
    Json list = Json::List();
    for (const auto& [isAttacker, section] : strategies)
        list.Add(Json::Object({{"BattleTurnID", turnID},
                               {"AttackFlag", int(isAttacker)},
                               {"ATKArmSection", section},
                               {"ATKCondition", 1}}));
    return list;
}

Strategies Without(Strategies strategies, const Strategies& others)
{
    std::erase_if(strategies, [&](const auto& strategy) { return others.contains(strategy); });
    return strategies;
}

// Writes one round. It lists only the `Strategies` that begin or end in this round, since the client remembers the
// others.
Json RoundOf(const Sides& sides, int index, const Strengths& strengths, const Strategies& now,
             const Strategies& earlier)
{
    Json stacks = Json::List();
    for (const bool isAttacker : {true, false})
        for (size_t i = 0; const Fighter& fighter : SideOf(sides, isAttacker).Fighters)
            if (const int64_t count = strengths.Of(isAttacker)[i++]; !fighter.IsHero())
                stacks.Add(Json::Object(
                    {{"AttackFlag", int(isAttacker)}, {"ArmSection", int(fighter.Section)}, {"ArmUnitCount", count}}));
    return Json::Object({{"TurnIndex", index},
                         {"CorpsList", std::move(stacks)},
                         {"ATKStrategyList", StrategyList(Without(now, earlier), index)},
                         {"DeleteATKStrategyList", StrategyList(Without(earlier, now), index)}});
}

// Lists the commanders' skills. Each row names the largest group of living units that the skill helps. A skill that
// helps none is left out.
Json CommanderSkills(const Book& book, const Sides& sides, const Strengths& strengths)
{
    Json list = Json::List();
    for (const bool isAttacker : {true, false})
        for (const int skillID : SideOf(sides, isAttacker).CommanderSkills)
        {
            const SkillRow* skill = Find(book.skills, skillID);
            int unitType = -1;
            int64_t count = 0;
            for (size_t i = 0; const Fighter& fighter : SideOf(sides, isAttacker).Fighters)
                if (const int64_t left = strengths.Of(isAttacker)[i++];
                    skill && left > count && std::ranges::count(skill->EffectArmUnitList, fighter.UnitType))
                {
                    unitType = fighter.UnitType;
                    count = left;
                }
            if (count > 0)
                list.Add(Json::Object({{"AttackFlag", int(isAttacker)},
                                       {"SkillID", skillID},
                                       {"EffecteeAttackFlag", int(isAttacker)},
                                       {"EffecteeArmUnit", unitType},
                                       {"EffecteeArmUnitCount", count}}));
        }
    return list;
}

bool BreaksTheGate(const Strike& strike)
{
    return strike.target == Strike::WALL && strike.lost == strike.before;
}
} // namespace

void WriteBattleLog(Json& reply, const Sides& sides, const Book& book)
{
    const Tactics& tactics = book.Chapter<Tactics>();
    const std::optional<bool> dominator = DominatorOf(sides);
    WriteSide(reply, "Attack", sides.Attacker);
    WriteSide(reply, "Defense", sides.Defender);
    reply.Merge(Json::Object({{"DefenseWallHitPoint", sides.Wall},
                              {"TerrainType", int(sides.Terrain)},
                              {"WeatherType", int(sides.Weather)},
                              {"BattleRoundCountUserID", dominator ? SideOf(sides, *dominator).LordID : NONE},
                              {"BattleRoundCountPlus", RoundsAdded(sides)}}));
    WriteFighters(reply, sides, tactics);

    const Battle battle = Fight(sides, tactics);
    Json entries = Json::List(), rounds = Json::List();
    Strategies earlier;
    int index = 0;
    int64_t turnID = 0;
    for (const Round& round : battle.rounds)
    {
        const Strategies strategies = StrategiesOf(sides, round);
        Json turns = Json::List();
        for (const Strike& strike : round.strikes)
            turns.Add(TurnOf(sides, strike, ++turnID));
        entries.Add(Json::Object({{"TurnIndex", index},
                                  {"TurnATKStrategyList", StrategyList(strategies, turnID)},
                                  {"TurnCommanderSkillList", CommanderSkills(book, sides, round.before)},
                                  {"TurnList", std::move(turns)}}));
        Strategies shown = strategies;
        if (std::ranges::any_of(round.strikes, BreaksTheGate))
            shown.emplace(true, WALL);
        rounds.Add(RoundOf(sides, index++, round.before, shown, std::exchange(earlier, strategies)));
    }
    rounds.Add(RoundOf(sides, index, battle.left, {}, earlier));
    reply["BattleLogList"] = std::move(entries);
    reply["BattleRoundList"] = std::move(rounds);
}
} // namespace LocalServer
