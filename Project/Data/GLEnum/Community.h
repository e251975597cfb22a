#pragma once
// Enumerations for mail, chat, rankings and sort orders.

#include "Engine/Core/NamedEnum.h"

// clang-format off
namespace GLEnum
{
NAMED_ENUM(MessageListType, None = -1, Write, Normal, Important, Keep, Count);
NAMED_ENUM(MessageTarget, None = -1, User, Guild, Family);
NAMED_ENUM(MessageImageType, None = -1, BattleDraw, BattleWin, BattleLose, Resource, ArmTake, Relaxation, Reputation,
    ExplorerFail, ArmLost, Trade, Convoy, Moving, SettlementSuccess, SettlementFail, CrackDestroyed, ScoutingFail,
    ScoutingSuccessMore, ScoutingSuccessNormal, ScoutingSuccessGreat, ScoutingSuccessPerfect, Dispatch, AllExplore,
    BattleGreatWin, BattleTacticalWin, BattleTacticalLose, BattleDisgracefulLose, ShrineExploreResult, TerritoryReport,
    DailyReward);
NAMED_ENUM(MessageItemType, None = -1, ArmUnit, Exp, Gold, Food, Wood, Iron, Reputation, Dia, Water, Fire, Light, Wind,
    Earth, HeroItem);
NAMED_ENUM(MessageItemArmType, ArmUnit, Exp);
NAMED_ENUM(MessageItemResourceType, Gold, Food, Wood, Iron);
NAMED_ENUM(MessageItemBootyType, Reputation, Dia, Water, Fire, Light, Wind, Earth, HeroItem);
NAMED_ENUM(MessageType, None = -1, Notice, User, AttackSelf, AttackEnemy, ScoutingSelf, ScoutingEnemy, Convoy, Moving,
    Settlement, Dispatch, Trade, Exploration, Sended, AllExplore, Foward, RequestSubmit, Report, Old, DateSplite);
NAMED_ENUM(MessageGroupType, None = -1, Normal, Important);
NAMED_ENUM(NormalMessageType, None = -1, All, Notice, HeroAction, Diplomacy);
NAMED_ENUM(MessageState, None = -1, New, Listed, Old);
NAMED_ENUM(MessageGiftType, None = -1);
NAMED_ENUM(MessageGiftState, None = -1, Before, After);
NAMED_ENUM(MessageKeepFlag, Normal, Keep);
NAMED_ENUM(MessageReqType, None = -1, ShrineExplore, ReqFamily, InviteGuild, DiplomacyGuild);
NAMED_ENUM(ChattingType, None = -1, Common, Kingdom, Guild, Country, Count);
NAMED_ENUM(ChattingPrivateType, None = -1, Common, Count);
NAMED_ENUM(ChattingMessageType, None = -1, Common, Kingdom, Guild, Country, Personal, TimeSplit, Count);
NAMED_ENUM(ChattingChannel, None = -1, C, K, G, P, F, Count);
NAMED_ENUM(ChattingMessageClass, None = -1, Notice, User, Battle_Territory, Battle_MilitaryGarrison,
    Shrine_Attack_Start, Shrine_Attack_Back, Shrine_Win_Defense, Shrine_Win_NPC, Shrine_Win_Attack, Settle_Start,
    Settle_Back, Settle_Success, BigCrack, BigCrack_Broken, AskAlliance = 20, DemandPeace, DeclarationWar, Dependency,
    Armistice, CancelPeaceTreaty, RenounceAnAlliance, RequestIndependence, GuildBankruptcy, GuildBlockUser, GuildDonate,
    ActionCheck = 100);
NAMED_ENUM(ChattingMessageState, None = -1, New, Old);
NAMED_ENUM(RankingType, None = -1, User, Guild, Castel, Collect, Diplomacy = 100, War, Plunder, Score, Raid);
NAMED_ENUM(RankingDataType, None = -1, List, Mine);
NAMED_ENUM(HeroCommentActionType, None = -1, Like, Report);
NAMED_ENUM(HistoryNameType, String, FmIDFormat, MessageFormat);
NAMED_ENUM(SortOrderType, None = -1, Kingdom, TerritoryHero, Item, CorpsHero);
NAMED_ENUM(SortOrderKingdom, None = -1, KingdomAddress, WorldAddress, TerritoryName, CreateDate);
NAMED_ENUM(SortOrderItem, None = -1, ItemDate, ItemType);
NAMED_ENUM(SortOrderTerritoryHero, None = -1, HeroRank, HeroLevel, HeroType, HeroActionSeq);
NAMED_ENUM(SortOrderCorpsHero, None = -1, HeroRank, HeroType, HeroPosition, HeroRegion, HeroProCourage,
    HeroProIntellect);
} // namespace GLEnum
// clang-format on
