#pragma once

#include "Engine/Core/NamedEnum.h"

// clang-format off
namespace GLEnum
{
NAMED_ENUM(UnitSexType, None = -1, Male, Female);
NAMED_ENUM(UnitPersonalityType, None = -1, Fresh, Normal, Calm, Lively, Haggard, Militant, Old, Monster);
NAMED_ENUM(HeroCardType, None = -1, Normal, Player, Random);
NAMED_ENUM(HeroSectionType, None = -1, Temple, Draw, NPC, Unique);
NAMED_ENUM(HeroStatCoefType, None = -1, HitPointCoef, AttackPointCoef, LightArmorPointCoef, HeavyArmorPointCoef,
    MagicArmorPointCoef, MovingPointCoef, DomesticPointCoef, BattlePassiveCoef, ConveyPassiveCoef, HeroCorpsAtkCoef);
NAMED_ENUM(HeroSkillCategory, None = -1, Domestic, Milittary, Etc);
NAMED_ENUM(HeroSkillType, None = -1, HeroLordDomesticBuff, HeroCommanderBuff, HeroOwnPassive,
    HeroBuildingDomesticBuff = 5);
NAMED_ENUM(HeroSkillTransState, None = -1, Ready, Perfect, Success, Fail);
NAMED_ENUM(HeroActionType, None = -1, Management, Dispatching, Dispatched, ArmyBase, Count);
NAMED_ENUM(HeroHealingType, None = -1, HeroHealing, Count);
NAMED_ENUM(HeroLockType, None = -1, Explore, Hero);
NAMED_ENUM(HeroAttrTransType, None = -1, Random, SelectOne, SelectBoth);
NAMED_ENUM(HeroLikePosition, None = -1, Spearhead, Front, Middle, Back);
NAMED_ENUM(HeroFormation, None = -1, NoFormation, Wedge, Lure, Cross, Wing, Mallet, Sniper, Quick, Guard, Delivery,
    Count, Siege);
NAMED_ENUM(TempleUpdateType, None = -1, FreeUpdate, Diamond);
NAMED_ENUM(CollectType, None = -1, HeroGradeCollect);
NAMED_ENUM(SkillTransPayType, None = -1, Diamond, Gold);
} // namespace GLEnum
// clang-format on
