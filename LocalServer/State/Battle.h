// What a battle is fought from. A report keeps it, and its log is written by fighting again.
#pragma once

#include "LocalServer/State/Record.h"
#include "Project/Data/GLEnum/Army.h"
#include "Project/Data/GLEnum/Heroes.h"
#include "Project/Data/GLEnum/Lands.h"

namespace LocalServer
{
// A hero's skill that acts now and then. That blow is so much harder.
struct Feat
{
    int SkillID = 0;
    double Chance = 0;
    double Bonus = 0;
    RECORD(Feat, SkillID, Chance, Bonus)
};

// A hero, or all the units of one type, with every bonus in the values.
struct Fighter
{
    bool IsHero() const { return HeroID != -1; }

    int UnitType = -1;
    int HeroID = -1;
    // A hero's place in the formation; -1 for the commander and for those without one.
    int Position = -1;
    ArmSectionType Section{};
    ArmAttackType AttackType{};
    int64_t Count = 1;
    int64_t HitPoints = 0;
    int64_t Attack = 0;
    int64_t WallAttack = 0;
    int64_t LightArmor = 0;
    int64_t HeavyArmor = 0;
    int64_t MagicArmor = 0;
    std::vector<Feat> Feats;
    RECORD(Fighter, UnitType, HeroID, Position, Section, AttackType, Count, HitPoints, Attack, WallAttack, LightArmor,
           HeavyArmor, MagicArmor, Feats)
};

struct Side
{
    int64_t LordID = NONE;
    // Quoted, or a format ID.
    std::string Name;
    KingdomLandType LandType{};
    HeroFormation Formation{};
    int CommanderHeroID = -1;
    // How well he leads, and which of his skills help his units here. Both are none in older reports.
    int Leadership = 0;
    std::vector<int> CommanderSkills;
    int CorpsFlagID = -1;
    int MarkID = -1;
    int MarkColorID = -1;
    int FlagID = -1;
    int FlagColorID = -1;
    std::vector<Fighter> Fighters;
    RECORD(Side, LordID, Name, LandType, Formation, CommanderHeroID, Leadership, CommanderSkills, CorpsFlagID, MarkID,
           MarkColorID, FlagID, FlagColorID, Fighters)
};

struct Sides
{
    Side Attacker;
    Side Defender;
    int64_t Wall = 0;
    // None in a siege.
    BattleTerrainType Terrain{};
    BattleWeatherType Weather{};
    // What the way and the treaties leave of the attackers' blows.
    double AttackRate = 1;
    // Where the dice for the feats begin, so that the log shows the same ones.
    double Dice = 0;
    RECORD(Sides, Attacker, Defender, Wall, Terrain, Weather, AttackRate, Dice)
};
} // namespace LocalServer
