#pragma once
// Enumerations for the application, the app stores and the servers.

#include "Engine/Core/NamedEnum.h"

// clang-format off
namespace GLEnum
{
NAMED_ENUM(Publisher, None, Normal, Dized);
NAMED_ENUM(MarketType, None = -1, AppleStore, GooglePlay, OneStore = 3, Gameroom, Amazon);
NAMED_ENUM(AppType, Normal);
NAMED_ENUM(BundlePlatform, None = -1, Windows, Android, IPhone);
NAMED_ENUM(ProductType, Consumable, NonConsumable, Subscription);
NAMED_ENUM(ServerState, Full = -2, Busy, Normal, Maintenance, Routine, Temporary, Emergency, Extension, Earthquake = 10,
    Backup);
NAMED_ENUM(CommonState, Maintenance = 1, Earthquake, BannedUserTemporary = 11, BannedUserPermanent);
NAMED_ENUM(DateFormatType, None = -1, YMD, DMY, MDY);
NAMED_ENUM(DateFormatUIType, None = -1, Date, Time, DateTime, ShortDate, ShortDateTime);
NAMED_ENUM(BundleType, None = -1, AudioClips, HeroProfile, ArmUnitProfile, TechProfile, ShopItemProfile, QuestProfile,
    VNCharacter, VNBG, VNEffect, VNMap, InGameBG, HeroSkillIcon, GuildMark, GuildBuildingProfile, EventProfile,
    ItemProfile, UserSymbol, FeedbackProfile);
NAMED_ENUM(ResBundleType, IncludeBundle, Download);
NAMED_ENUM(LoginType, None = -1, GuestID, VorelID, DizedID, GooglePlayID, GameCenterID, FacebookID, AppleID);
NAMED_ENUM(SceneType, None = -1, LogoScene, LoginScene, TerritoryScene, KingdomScene, WorldScene, VisualNovelScene,
    ShrineScene, BattleScene, BattleFieldScene, ArmyBaseScene);
NAMED_ENUM(RefreshDataType, KingdomAction, TradeData);
NAMED_ENUM(InfoUpdateType, None = -1, ShopItem, TerrResource, Quest, UserInfo, RandomHero, UserVIPEffect, TerrArmUnit,
    RandomItem, Message);
NAMED_ENUM(FuncType, LandSearch, HellScout);
NAMED_ENUM(DizedTokenCheckCode, SUCCESS, UNAUTHORIZED = 401, UNREGISTERED_USER = -13, SERVER_ERROR = -500);
NAMED_ENUM(DizedSendPaymentCode, SUCCESS, SERVER_ERROR = -500, NOT_EXIST_USER = -10, MAINTENANCE = -9798,
    PARAMETER = -300, WRONG_FORMAT = -401);
NAMED_ENUM(DizedFriendsType, None = -1, Invite, Count);
NAMED_ENUM(FacebookShareType, None = -1, HireHero, CollectHero, CreateGuild, LevelupVIP, MainQuest, GetHeroine);
NAMED_ENUM(CustomerMessagePopupType, Default, VNovel, Guest);
NAMED_ENUM(FeedbackType, None, CrackAttack, BigCrackAttack, VilAttack, Scout, Patrol, Action, Deploy);
NAMED_ENUM(CompleteType, None = -1, Building, Research, ArmUnitDrill, HeroAction, Count);
} // namespace GLEnum
// clang-format on
