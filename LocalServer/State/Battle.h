// All that a battle is computed from. A report keeps only this: its log is produced by computing the battle again.
#pragma once

#include "LocalServer/State/Record.h"
#include "Project/Data/GLEnum/Army.h"
#include "Project/Data/GLEnum/Heroes.h"
#include "Project/Data/GLEnum/Lands.h"

namespace LocalServer
{
// A hero's skill that takes effect by chance, and then raises the damage of a blow by the share `Bonus`.
struct Feat
{
    int SkillID = 0;
    double Chance = 0;
    double Bonus = 0;
    RECORD(Feat, SkillID, Chance, Bonus)
};

// One hero, or all units of one type. The values include every bonus.
struct Fighter
{
    bool IsHero() const { return HeroID != -1; }

    int UnitType = -1;
    int HeroID = -1;
    // A hero's place in the formation, or -1 for the commander and for a fighter without a place.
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
    // A text in double quotes, or the ID of a text in the client's format table.
    std::string Name;
    KingdomLandType LandType{};
    HeroFormation Formation{};
    int CommanderHeroID = -1;
    // In reports from older save files, this is 0 and `CommanderSkills` is empty.
    int Leadership = 0;
    // The commander's skills for combat, even if they help none of these units.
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
    // `None` if the target has a wall.
    BattleTerrainType Terrain{};
    BattleWeatherType Weather{};
    // The factor by which distance and treaties change the damage that the attackers do.
    double AttackRate = 1;
    // The random number that decides whether the first `Feat` takes effect. The numbers for the next ones are computed
    // from it, so the battle is the same whenever it is computed.
    double Dice = 0;
    RECORD(Sides, Attacker, Defender, Wall, Terrain, Weather, AttackRate, Dice)
};
} // namespace LocalServer
