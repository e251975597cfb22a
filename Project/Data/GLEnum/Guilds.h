#pragma once

#include "Engine/Core/NamedEnum.h"

// clang-format off
namespace GLEnum
{
NAMED_ENUM(GuildDiplomacyStatus, None = -1, Alliance, Peace, War, Dependency, Armistice, Bankruptcy, MyGuild = 100,
    Master, Stop);
NAMED_ENUM(GuildDiplomacyReqType, None = -1, AskAlliance, DemandPeace, DeclarationWar, Dependency, Armistice,
    CancelPeaceTreaty, RenounceAnAlliance, RequestIndependence, Bankruptcy, BlockUser, Donate);
NAMED_ENUM(GuildJoinState, None = -1, Requested, Joined);
NAMED_ENUM(GuildAuthorityType, None = -1, Manager, Building, Diplomacy, Personnel);
NAMED_ENUM(GuildStatusType, None = -1, Quest, Resource, Diplomacy, Building, DeathNote);
NAMED_ENUM(GuildManageType, None = -1, Person = 1, Manager, Appoint, Personnel, Diplomacy, Building);
NAMED_ENUM(GuildActionType, None = -1, Person = 1, Manager, Appoint, Personnel, Diplomacy, Building, JoinRequest,
    Member, MasterDelegate, Leave, NameChange, MarkChange, Delete, MarkBuy, DonateInfo);
NAMED_ENUM(GuildResourceType, None = -1, Diamond, Gold, Water, Fire, Light, Wind, Earth, BloodTax);
NAMED_ENUM(GuildInviteType, None = -1, GuildInvite, Count);
NAMED_ENUM(GuildBuildingStatus, None = -1, Building, Completed);
NAMED_ENUM(GuildBuildingCategory, None = -1, Passive, Active, Shrine);
NAMED_ENUM(GuildBuffEffectType, None = -1, PlusGuildMemberCount, PlusDailyDonationCount, PlusBlockUserCount,
    ReducingGuildBuildingTime, PlusGuildConstructionLineCount, IncreasingResCountPerHour = 100, IncreasingResGold,
    IncreasingResFood, IncreasingResWood, IncreasingResIron, IncreasingTradeGoods, IncreasingResStorage,
    ReducingDrillTime, ReducingResearchTime, ReducingBuildingTime, IncreasingMovingPoint,
    IncreasingTerritoryWallHitPoint, IncreasingArmUnitDrillResIncRate, IncreasingBigCrackProbability,
    PlusArmUnitDrillLineCount, PlusTechResearchLineCount, PlusConstructionLineCount, ReducingShrineActionInterval,
    ReducingTradingTime, IncreasingAllianceTradeGoodsPrice, ReducingExplorationTime, IncreasingTempleHeroCount,
    ReducingTempleHeroUpdateInterval, ReducingBattleReqFood, ReducingDimMovementTime, IncreasingATKPoint,
    IncreasingHitPoint, PlusBattleAttackGroupCount, PlusIntelligencePoint, IncreasingHeroExpPoint,
    PlusNoneDiplomacyReputationPoint, InvalidityNoneDiplomacyReputationPoint, ReducingGuildDiplomacyReqInterval);
NAMED_ENUM(GuildBuildingActiveType, None = -1, Active, SetPeriod, ShrineCountChange);
NAMED_ENUM(GuildMarkStyle, None = -1, GuildInfo, GuildDiplomacyPopup);
} // namespace GLEnum
// clang-format on
