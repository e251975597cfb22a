/*
 * Lists the kinds of goal that a quest can measure, in two number ranges: one from 0 for the
 * player's own goals, and one from 100 that opens with the guild's goals.
 */
#pragma once
// What a quest can require of the player. Add new members at the end.

#include "Engine/Core/NamedEnum.h"

// clang-format off
namespace GLEnum
{
// The first range ends at TerritoryItemCount = 54, so 55 to 99 are free. A member added there
// leaves the later numbers alone, because GuildMember restarts the count at 100. The second range
// ends at CollectionPoint = 125.
NAMED_ENUM(QuestEndType, None = -1, Prosperity, BuildingLevel, TechLevel, ArmUnit, CrackCount, ExplorationCount,
    TradeCount, HeroCount, CreateGameID, Gold, Food, Wood, Iron, Diamond, Review, Guild, ArmUseCount, ShrineCount,
    TradeItemCount, BigCrackCount, ScoutingCount, Water, Fire, Light, Wind, Earth, MainQuest, CallHellArmUnit,
    ReceiveReport, Patrol, Daily, Weekly, MainQuestCount, DailyQuestCount, CollectedHeroGrade, CollectedHeroArea,
    CollectedHeroPosition, SpicialHiredHero, HeroLevel, HiredHeroMax, HeroDrill, SkillTrans, ConstructionCount,
    AttackCount, VillageCount, SpicialBuyItem, DailyQuestTotal, WeeklyQuestTotal, UnionHeroCount, HiredHeroGrade,
    HiredHeroArea, HiredHeroPosition, VideoAdViewCount, MsgSendSameKingdomCount, TerritoryItemCount, GuildMember = 100,
    GuildTrade, GuildArmUnit, GuildDailyQuest, GuildDailyCrack, GuildDailyBigCrack, GuildShrineCount, GuildVillageCount,
    GuildScout, GuildAlliance, GuildPeace, GuildWar, GuildArmistice, GuildDiamond, GuildGold, GuildWater, GuildFire,
    GuildLight, GuildWind, GuildEarth, GuildMemberContribution, GuildBloodTax, BasePeopleMind, BasePublicSecurity,
    BaseProsperity, CollectionPoint);
} // namespace GLEnum
// clang-format on
