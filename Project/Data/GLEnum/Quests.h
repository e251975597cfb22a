/*
 * Describes quests from their kind and start condition through progress to reward, and also the
 * modes and sprite effects of visual novel scenes. The progress enumerations look alike but number
 * their steps differently, so a progress value has meaning only together with the kind of quest it
 * belongs to.
 */
#pragma once
// Enumerations for quests, events and the story.

#include "Engine/Core/NamedEnum.h"

// clang-format off
namespace GLEnum
{
NAMED_ENUM(QuestType, None = -1, Main, Daily, CondNormal, CondSocial, CondCheck, Premium, Shrine, Weekly, Achievements,
    Guild, Event, Base);
NAMED_ENUM(DailyQuestType, None = -1, Normal, Merchant, AllComplete);
NAMED_ENUM(QuestTargetType, None = -1, Self, Other);
NAMED_ENUM(QuestStartType, None = -1, PreferPoint, BuildingLevel, TechLevel, MainQuestMissionRange, HeroLevel,
    TradeUnderCount);
// The values fall into blocks with gaps between them, so they can't index an array. HeroItem is 19
// and HeroItemTaken is set to 21, which leaves 20 without a member.
NAMED_ENUM(QuestRewardType, None = -1, Reputation, PreferPoint, Gold, Food, Wood, Iron, Diamond, ArmUnit, TradeGoods,
    TakeHeroCard, ExchangeHeroCard, VIPPoint, TempleFreeUpdate, HeroDrillCard, Water, Fire, Light, Wind, Earth,
    HeroItem, HeroItemTaken = 21, UpgradeHeroCard, RandomHeroCard = 100, RandomHeroCardMoreGrade,
    OpenCollectHeroSkill = 200, GuildDiamond = 500, GuildGold, GuildWater, GuildFire, GuildLight, GuildWind, GuildEarth,
    GuildMemberContribution, GuildTogetherness, GuildBloodTax = 600, BasePeopleMind, BasePublicSecurity,
    BaseProsperity);
// Abandon takes 2, which moves Reward to 3 and Finish to 4. In the shrine and guild versions
// below, those two are 2 and 3.
NAMED_ENUM(QuestProgressType, None = -1, New, Ordered, Abandon, Reward, Finish, Again);
NAMED_ENUM(ShrineQuestProgressType, None = -1, New, Ordered, Reward, Finish);
NAMED_ENUM(GuildQuestProgressType, None = -1, New, Ordered, Reward, Finish, EndMission = 99);
NAMED_ENUM(EventType, None = -1, Weekly, Purchase, TimeLimit);
// There is no None, so a value-initialized season is Spring.
NAMED_ENUM(EventSeasonType, Spring, Summer, Fall, Winter, Bonus);
NAMED_ENUM(VNSceneMode, None = -1, MoveNext, Finish, Reward, InputPlayerName, InputTerritoryName, InputUserSymbol,
    HiddenReward);
NAMED_ENUM(VNSceneEffectType, None = -1, BG, FG, MAP);
NAMED_ENUM(VNSceneEffectStretch, None = -1, Normal, Fill, Fit, FullScreen);
NAMED_ENUM(VNSceneCharType, None = -1, Narrator, Normal);
NAMED_ENUM(VNSceneCharPos, None = -1, Left, Center, Right);
NAMED_ENUM(VNSpriteFadeType, None = -1, Normal, Shake, LeftIn, RightIn, FadeIn, LeftOut, RightOut, FadeOut, Invert,
    ShakeOut, TopIn, BottomIn, TopOut, BottomOut, Vibrate, DoubleFadeOut, FadeInOut, ZoomOutFadeOut, ZoomOutFadeIn,
    ZoomInFadeOut, ZoomInFadeIn);
// None is the sole member, so no reward can be expressed yet.
NAMED_ENUM(VNRewardType, None = -1);
NAMED_ENUM(VNMapResType, VNMap, IntroImage);
} // namespace GLEnum
// clang-format on
