#pragma once

#include "Engine/Core/NamedEnum.h"

// clang-format off
namespace GLEnum
{
NAMED_ENUM(ArmSectionType, None = -1, Infantry, Cavalry, Archery, Wizardry, SiegeUnit, SpecialForces, Transport, Count);
NAMED_ENUM(ArmCategoryType, None = -1, Territory, Mercenary, Monster);
NAMED_ENUM(ArmAttackType, Critical = -1, Normal, Heavy, Magic, Light);
NAMED_ENUM(ArmATKTGPriorityType, None = -1, Random, Low, High);
NAMED_ENUM(ArmATKConditionType, None = -1, CNone, LessEqual, GreaterThan);
NAMED_ENUM(ArmHealingType, None = -1, ArmHealing, Count);
NAMED_ENUM(ArmUnitDeleteType, None = -1, TerritoryUnit, InjuredUnit);
NAMED_ENUM(MercenaryRecruitType, None = -1, Recruit, Count);
NAMED_ENUM(WeaponType, None = -1, ShortSword = 1, Spear, LongSword, Catapult, Bow, CrossBow, Stone, MagicBolt, Titan,
    Shield);
NAMED_ENUM(WeaponCategory, None = -1, Attack, Defence);
NAMED_ENUM(BattleResultType, None = -1, Draw, Win, Lose, GreatWin, TacticalWin, TacticalLose, DisgracefulLose);
NAMED_ENUM(BattleUnitType, None = -1, Building, Unit, Hero);
NAMED_ENUM(BattleStrategyType, None = -1, Infantry, Cavalry, Archery, Wizardry, SiegeUnit, SpecialForces, Transport,
    Commander = 99, DominationRound);
NAMED_ENUM(BattleArmStrategyType, None = -1, Infantry, Cavalry, Archery, Archery2, SiegeUnit, Wizard);
NAMED_ENUM(BattleAttackFlag, None = -1, Defence, Attacker);
NAMED_ENUM(BattleFormation, None = -1, Normal, WideNormal, Surround, DoubleArrow, Arrow, BackAmbush);
NAMED_ENUM(BattleTerrainType, None = -1, Mountain, Flatland, River);
NAMED_ENUM(BattleWeatherType, None = -1, Sun, Cloud, Rain, Fog, Snow);
NAMED_ENUM(BattleEliminateSide, None, Defense, Attack, Both);
NAMED_ENUM(WarPosition, None = -1, Attack, Defense);
} // namespace GLEnum
// clang-format on
