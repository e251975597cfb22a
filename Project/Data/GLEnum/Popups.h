/*
 * Numbers the tabs, modes and button kinds that popups switch between. Where an enumeration starts
 * with None = -1, the first real member is 0, so a member can serve as an index and a closing
 * Count equals the number of real members. Names such as State and Count recur throughout the
 * namespace, which works because the enumerations are scoped: a member has to be qualified with
 * its type. The same name can have different numbers in two enumerations, so convert between them
 * by name or by an explicit mapping, not by a cast.
 */
#pragma once
// Enumerations for the tabs and modes of the popups.

#include "Engine/Core/NamedEnum.h"

// clang-format off
namespace GLEnum
{
NAMED_ENUM(BuildingInfoType, None = -1, State, Count);
// State is 0 and Setting is 3, so Count is 4. A new tab belongs before Count, or a loop up to
// Count would miss it.
NAMED_ENUM(CastleInfoType, None = -1, State, BuildingHero, LordInfo, Setting, Count);
NAMED_ENUM(BarracksInfoType, None = -1, State, Drill, Count);
NAMED_ENUM(TempleInfoType, None = -1, State, Employ, Count);
NAMED_ENUM(CollectionType, None = -1, HeroLevel, Collect, Count);
NAMED_ENUM(LaboratoryInfoType, None = -1, State, BasicTech, IndustrialTech, MilitaryTech, Count);
// BuyResource is 1 and SellResource is 2 here, but they are 2 and 3 in TaxOfficeInfoType, so code
// for both popups can't share the raw numbers.
NAMED_ENUM(MarketInfoType, None = -1, State, BuyResource, SellResource, MarketResource, Count);
NAMED_ENUM(TrainingHeroInfoType, None = -1, State, Training, ExpOrSkillTrans, Count);
NAMED_ENUM(TradePostInfoType, None = -1, State, TradeManage, TradeList, TradeInfo, Count);
NAMED_ENUM(MilitaryType, None = -1, ArmUnitInfo, CorpsForm, CorpsDetail, CorpsInfo, Count);
NAMED_ENUM(MilitaryMovementType, None = -1, AllMove, NormalMove, SpecialMove, MilitaryMove, Count);
// There is no Count here, so code that walks the members has to name Lord as the last one.
NAMED_ENUM(KingdomActionPopupType, None = -1, Corps, Resource, Lord);
// The names combine a kind of land, in some cases its owner, and a Normal or Abnormal state. Not
// every combination exists: a shrine of another owner has both states, while an empty one has just
// Normal. The number can't be computed from the parts.
NAMED_ENUM(KingdomLandInfoType, None = -1, TerritoryEmptyNormal, TerritoryMineNormal, TerritoryOtherNormal,
    TerritoryOtherAbnormal, TerritoryCurrentNormal, ShrineEmptyNormal, ShrineMineNormal, ShrineOtherNormal,
    ShrineOtherAbnormal, ShrineCurrentNormal, CrackNormal, CrackAbnormal, VilsNormal, ExplorationNormal,
    MilitaryGarrisonNormal, BeginnerNormal, AbandonTerritoryAbnormal, HellGateNormal);
// These are tab positions and not values of QuestType: Weekly is 2 here but 7 there.
NAMED_ENUM(QuestListType, None = -1, Main, Daily, Weekly, Event, Count);
NAMED_ENUM(VNReplayListType, None = -1, Replay, VisualNovel, Count);
NAMED_ENUM(TerritoryListType, None = -1, TerritoryList, ResVilList, ArmyBaseList, Count);
NAMED_ENUM(RankingListType, None = -1, Day, Week, Count);
NAMED_ENUM(GuildInfoType, None = -1, GuildInfo, Diplomacy, Count);
// GuildInfo is 2 here and 0 in GuildInfoType.
NAMED_ENUM(GuildListType, None = -1, GuildList, GuildInvite, GuildInfo, GuildMember, GuildStatus, GuildManage, Count);
NAMED_ENUM(GuildDiplomacyType, None = -1, GuildList, Embassy, Diplomacy, Dependency, Count);
NAMED_ENUM(HellgateInfoType, None = -1, State, Quest, Explore, Count);
// Without None, a value-initialized variable means Commander and there is no member for an unset
// choice.
NAMED_ENUM(HellgateHeroMngType, Commander, Member);
NAMED_ENUM(AllExplorePopupType, None = -1, SelectHero, Commander);
NAMED_ENUM(HeroSkillTransPopupType, None = -1, Base, Advance);
NAMED_ENUM(GuildBlockUserPopupType, None = -1, Common, Count);
NAMED_ENUM(HeroAttrTransPopupType, None = -1, SelectHero, SelectProperty, TransProperty, Count);
NAMED_ENUM(GameMenuMngPopupType, None = -1, Territory, Shrine, Kingdom, World, Count);
NAMED_ENUM(ItemManagePopupType, None = -1, Drop, Decompose, SendHero, Count);
NAMED_ENUM(CorpsCreatePopupType, None = -1, Corp, Hero, Count);
NAMED_ENUM(SpecialQuestPopupType, None = -1, Quest, Count);
NAMED_ENUM(FlagCreateType, None = -1, FlagUI, FlagColor, MarkUI, MarkColor, Count);
NAMED_ENUM(ShopItemTabType, None = -1, Cash, Buff, Special, Event, Count);
NAMED_ENUM(ShrineBuildingInfoType, None = -1, Info);
NAMED_ENUM(ShrineInfoType, None = -1, Info, LordManage, LordInfo, Count);
NAMED_ENUM(TaxOfficeInfoType, None = -1, TaxRate, Collection, BuyResource, SellResource, Count);
NAMED_ENUM(DelphiInfoType, None = -1, Notice, Promotion, Count);
NAMED_ENUM(WarehouseInfoType, None = -1, State, Resource, Item, Protect, Count);
// Active is 2 here but 1 in GuildBuildingPopupType, which has no Passive tab.
NAMED_ENUM(GuildBuildingMngType, None = -1, State, Passive, Active, Shrine, Count);
NAMED_ENUM(GuildBuildingPopupType, None = -1, State, Active, Count);
NAMED_ENUM(HeroCardMainPopupType, None = -1, Info, Item, Count);
NAMED_ENUM(HeroCardPopupType, None = -1, Info, Skill, Detail, Count);
NAMED_ENUM(HeroItemMovePopupType, None = -1, Move, Delete, Count);
NAMED_ENUM(ArmyBaseActionPopupType, None = -1, Corps, Resource);
NAMED_ENUM(ArmyBaseLordSelectPopupType, None = -1, Select, Count);
NAMED_ENUM(ReportInfoType, None = -1, Trade, Temple, Training, Shield, Construct, ArmUnit, Tech);
NAMED_ENUM(HeroActionListType, None = -1, Hero, HeroAndCorps, HeroOnly);
NAMED_ENUM(HeroActionSelectionType, None = -1, MultiSelect, OneSelect);
NAMED_ENUM(HeroSelectionType, None = -1, NoArmCorp, CorpsComdHero);
NAMED_ENUM(ItemButtonOption, None = -1, WareHouse);
NAMED_ENUM(ItemButtonType, None = -1, Equip, Unequip, Storage, SendHero, Use, Drop, Close, Enchant, Decomp,
    ContinuousUse);
// Numbering starts at 1, so 0 is not a member and a value-initialized variable holds no valid
// search. The values run up to Shrine = 4.
NAMED_ENUM(SearchLandType, Crack = 1, BigCrack, AllCrack, Shrine);
} // namespace GLEnum
// clang-format on
