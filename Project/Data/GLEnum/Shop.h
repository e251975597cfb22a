/*
 * Classifies what the shop sells, how it is paid for, and what items are and do. The item types
 * are numbered in blocks, while the smaller enumerations count up from 0. Resource names recur
 * with different numbers, so a price, a shop item and an enchantment cost need an explicit mapping
 * between them.
 */
#pragma once
// Enumerations for the shop, VIP levels and items.

#include "Engine/Core/NamedEnum.h"

// clang-format off
namespace GLEnum
{
// Blocks start at 100, 200, 300, 400, 501 and 900, with Diamond alone at 0. Inside the 400 block,
// 402 and 404 have no member, so a number within a block isn't proof of a valid type.
NAMED_ENUM(ShopItemType, None = -1, Diamond, Gold = 100, Food, Wood, Iron, ConstructionLineCount = 200,
    TechResearchLineCount, ArmUnitDrillLineCount, IncreasingResGold, IncreasingResFood, IncreasingResWood,
    IncreasingResIron, IncreasingTradeGoods, ReducingDrillTime, TerritoryProtection, IncreasingMovSpeed,
    IncreasingUnitAttackPoint, IncreasingUnitArmorPoint, IncreasingUnitHitPoint, IncreasingHeroExpPoint,
    IncreasingHeroUnionPoint, TempleHeroCount, AutoTrade, HiringHeroLineCount, FamilyLineCount, TempleHeroFreeUpdate,
    PremiumQuest, ScoutPointPlus, BeginnerReputation, CrackReputation, BigCrackReputation, ChangeNickName = 300,
    ChangeTerrName, NewStart, ChangeUserSymbol, BeginnerPackage = 400, DiaDouble, TempleHero = 403, CoffeePackage = 405,
    EveryDayDia, HireHero = 501, BattlePack, TradePack, HeroItem = 900);
NAMED_ENUM(ShopItemCategory, None = -1, Cash, Resource, Period, ETC, Event, Count);
NAMED_ENUM(ShopItemRangeType, None = -1, CurrTerritory, AllTerritory, User);
// Gold is 2 here but 100 in ShopItemType, and Diamond is 1 here but 0 there.
NAMED_ENUM(ShopItemPayType, None = -1, Cash, Diamond, Gold, Food, Wood, Iron, ETC = 99);
NAMED_ENUM(ShopPayCalcType, None = -1, SquareRoot, Fibo);
NAMED_ENUM(VIPClassType, None = -1, Farmer, Merchant, Noble, King, Angel);
NAMED_ENUM(VIPBuffEffectType, None = -1, PlusHeroExpPoint, PlusTempleHeroProbability, PlusTempleHeroCount,
    IncreasingResCountPerHour, PlusTradeGoodsPrice, IncreasingTradeGoodsPrice, PlusConstructionLineCount,
    PlusTechResearchLineCount, PlusArmUnitDrillLineCount, PlusDailyQuestCount, HideChattingAd, IncreasingHeroDril,
    PlusFamilyRequestCount, PlusItemEnchantProbability);
NAMED_ENUM(ItemStoreType, None = -1, Equiped, Inventory, Storage);
NAMED_ENUM(ItemCategory, None = -1, Equipment, Item, Material);
// Worn equipment and pets run from 0 to Pet = 32. The block from Message = 100 holds other kinds
// of item, so new equipment can follow Pet without moving them.
NAMED_ENUM(ItemType, None = -1, Helmet, Cap, Necklace, Cape, Earring, Ring, LightArmor, Armor, Clothes, Gloves, Vehicle,
    Belt, Sword, Spear, Bow, Club, Magic, Shield, Arrow, Shoes, Dagger, Horse, Rock, Axe, Fan, Brush, IronMace, LongBow,
    LongSpear, LongSword, Whip, Music, Pet, Message = 100, Period, InfinityBuff, RandomItem, RandomHero, CallSpecial);
NAMED_ENUM(ItemGrade, Normal, Special, Rare, Unique, Legend);
NAMED_ENUM(ItemAttribute, None = -1, NoAttribute, Light, Fire, Water, Earth, Wind);
// The order differs from ItemAttribute: Fire is 0 here and 2 there, while Light happens to be 1 in
// both.
NAMED_ENUM(ItemEnchantResourceType, None = -1, Fire, Light, Water, Wind, Earth, Diamond, Count);
NAMED_ENUM(ItemRewardItemType, Item, Point, Unit, Resource, Essence);
NAMED_ENUM(ItemRewardPosition, Item, Territory, AllTerritory, UserInfo, Message);
NAMED_ENUM(HeroItemEffectCategory, None = -1, Domestic, Milittary, Passive);
} // namespace GLEnum
// clang-format on
