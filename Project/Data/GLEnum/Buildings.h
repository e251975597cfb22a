#pragma once
// Enumerations for buildings, technologies, resources and buffs.

#include "Engine/Core/NamedEnum.h"

// clang-format off
namespace GLEnum
{
NAMED_ENUM(BuildingType, None = -1, BarracksPrimary, BarracksSecondary, Castle, Farm, Laboratory, LoggingArea, Market,
    Mine, Temple, TradingPost, TrainingHero, Warehouse, Shrine, HellGate, TaxOffice, Delphi, AngelHoly, Patrol = 99);
NAMED_ENUM(BuildingStatus, None = -1, Building, Completed, Destroy);
NAMED_ENUM(TechCategory, None = -1, QuestTech, BasicTech, IndustrialTech, MilitaryTech, Count);
NAMED_ENUM(TechnologyType, None = -1, BlackFog = 1001, BlackStone, SilentCock, Agriculture = 2001, Commerce,
    Mathematics, Science, Alchemy, Metalworking, Physics, MagicalPowers, HorseRiding, AppliedMath, Mithril,
    AgriculturalTech = 3001, AccountingTech, LoggingTech, MiningTech, CropImprovement, LocalGoods, TradingGroups,
    ResearchEfficiency, ConstructionTech, LoadingAbility, MagicFountain, Weapon = 4001, Armor, ArrowHead, Shield,
    SpellCasting, Spear, WagonWheel, Horseshoe, HorseStirrup, Intelligence, Exploration, DimensionalMovement,
    MithrilWeapon, MithrilArmor, MithrilArrowHead, MithrilShield, AncientSpellCasting, MithrilSpear);
NAMED_ENUM(ReqResourceType, None = -1, Diamond, Gold, Wood, Food, Iron, Water, Fire, Light, Wind, Earth);
NAMED_ENUM(BuffEffectType, None = -1, MakeResGoldPerHour, MakeResFoodPerHour, MakeResWoodPerHour, MakeResIronPerHour,
    MakeResAllPerHour, ResStorageMaxCount, MakeTradeGoodsPerDay, TradeGoodsPrice, TradingTime, TerritoryHeroMaxCount,
    TempleHeroMaxCount, TempleHeroProbabilityCoef, TrainingHeroPerHour, TerritoryWallHitPoint, ReducingDrillTime,
    ReducingResearchTime, ReducingBuildingTime, ReducingDimMovementTime, ReducingExplorationTime, ReducingTradingTime,
    IncreasingResGold, IncreasingResFood, IncreasingResWood, IncreasingResIron, IncreasingResAll, IncreasingResStorage,
    IncreasingTradeGoods, IncreasingTradeGoodsPrice, IntelligencePoint, IncreasingHitPoint, PlusHitPoint,
    IncreasingATKPoint, PlusATKPoint, IncreasingArmorPoint, PlusArmorPoint, IncreasingLArmorPoint, PlusLArmorPoint,
    IncreasingHArmorPoint, PlusHArmorPoint, IncreasingMArmorPoint, PlusMArmorPoint, IncreasingMovingPoint,
    PlusMovingPoint, IncreasingConvoyPoint, PlusConvoyPoint, IncreasingATKTurnPoint, PlusATKTurnPoint, PlusStrength,
    PlusIntelligence, PlusDexterity, PlusCondition, PlusCharm, PlusLuck, IncreasingCriticalDamage, PlusCriticalDamage,
    IncreasingSkillDamage, PlusSkillDamage, IncreasingReducingDamage, PlusReducingDamage, IncreasingCriticalProbability,
    PlusCriticalProbability, IncreasingSkillProbability, PlusSkillProbability, MultipleAttack, ReducingBattleReqFood,
    PlusBattleReqFood = 69, HeroCaptureProbability = 80, HeroCaptureEvasionProbability, HeroCapturePeriod,
    HeroCaptureEvasionPeriod, PlusAttackGroupCount, PlusLeadership = 90, PlusStatesmanship, SettlementMaxCount = 100,
    ResourceVilMaxCount, UnionExpPointRate, PlusBigCrackProbability = 105, PlusArmUnitDrillResIncRate,
    PlusCreateCorpsPoint, IncreasingDrillPrice, IncreasingHeroHitPoint = 130, PlusHeroHitPoint, IncreasingHeroATKPoint,
    PlusHeroATKPoint, IncreasingHeroLArmorPoint, PlusHeroLArmorPoint, IncreasingHeroHArmorPoint, PlusHeroHArmorPoint,
    IncreasingHeroMArmorPoint, PlusHeroMArmorPoint, IncreasingHeroMovingPoint, PlusHeroMovingPoint,
    IncreasingHeroConvoyPoint, PlusHeroConvoyPoint, IncreasingStrength = 150, IncreasingIntelligence,
    IncreasingDexterity, IncreasingCondition, IncreasingCharm, IncreasingLuck, IncreasingLeadership,
    IncreasingStatesmanship, IncreasingStrengthCommander = 160, IncreasingIntelligenceCommander,
    IncreasingDexterityCommander, IncreasingConditionCommander, IncreasingCharmCommander, IncreasingLuckCommander,
    IncreasingLeadershipCommander, IncreasingStatesmanshipCommander, ResSecretStorageCount = 200, ResSecretRate,
    TradeSecretStorageCount, PlusTerritoryItemStorageCount, MinTradeTaxRate = 300, MaxTradeTaxRate);
} // namespace GLEnum
// clang-format on
