#pragma once
// The achievements. Each kind has four tiers, such as Hero10 to Hero70 for the number of heroes.

#include "Engine/Core/NamedEnum.h"

namespace SocialConst
{
// clang-format off
NAMED_ENUM(AchievementType, None = -1,
    MultiNone, Multi3, Multi5, Multi6, Multi7, MultiMax,
    HeroNone, Hero10, Hero30, Hero50, Hero70, HeroMax,
    CityNone, City01, City02, City04, City10, CityMax,
    ShrineNone, Shrine1, Shrine2, Shrine3, Shrine5, ShrineMax,
    ScoreNone, Score1, Score2, Score3, Score4, ScoreMax,
    InfantryNone, Infantry1, Infantry2, Infantry3, Infantry4, InfantryMax,
    ArcheryNone, Archery1, Archery2, Archery3, Archery4, ArcheryMax,
    CavalryNone, Cavalry1, Cavalry2, Cavalry3, Cavalry4, CavalryMax,
    WizardryNone, Wizardry1, Wizardry2, Wizardry3, Wizardry4, WizardryMax,
    SiegeUnitNone, SiegeUnit1, SiegeUnit2, SiegeUnit3, SiegeUnit4, SiegeUnitMax,
    Max);
// clang-format on
NAMED_ENUM(LeaderBoardType, None = -1, Ranking);

inline constexpr int TIER_COUNT = 4;

// Whether `type` is a kind of achievement, not a single tier. The names of kinds end in "None", such as HeroNone.
bool IsKind(AchievementType type);
// `tier` counts from 1.
inline AchievementType TierOf(AchievementType kind, int tier)
{
    return AchievementType(int(kind) + tier);
}
// The count that completes this tier of an achievement, or 0 if `type` isn't a tier.
int GetAchievementCount(AchievementType type);
// The highest tier that this count completes. If it completes none, MultiNone or HeroNone.
AchievementType GetMultiAchievementType(int count);
AchievementType GetHeroAchievementType(int count);
} // namespace SocialConst

// Converts between the game's types and the IDs of the games service. Without a counterpart, the result is "" or None.
namespace GPGConst
{
std::string GetLeaderBoardType(SocialConst::LeaderBoardType type);
std::string GetAchievementType(SocialConst::AchievementType type);
SocialConst::AchievementType GetAchievementType(std::string_view id);
} // namespace GPGConst
