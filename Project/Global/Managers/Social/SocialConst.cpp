#include "Project/Global/Managers/Social/SocialConst.h"

#include "Engine/Data/BuildSettings.h"
#include "Engine/Scene/Application.h"

using SocialConst::AchievementType;

namespace
{
// The number of members of `AchievementType` for one kind of achievement, such as HeroNone, Hero10, Hero30, Hero50,
// Hero70 and HeroMax.
constexpr int MEMBERS_PER_KIND = SocialConst::TIER_COUNT + 2;

// The count that the player must reach for each tier of an achievement. The rows must be in the order of
// `AchievementType`. "Multi" is the number of towns that the player may own. "Hero" is the number of heroes that a town
// may hire. "City" is the number of the player's market villages.
constexpr int THRESHOLDS[][SocialConst::TIER_COUNT] = {
    {3, 5, 6, 7},                         // Multi
    {10, 30, 50, 70},                     // Hero
    {1, 2, 4, 10},                        // City
    {1, 2, 3, 5},                         // Shrine
    {1'000, 10'000, 100'000, 10'000'000}, // Score
    {100, 1'000, 10'000, 1'000'000},      // Infantry
    {100, 1'000, 10'000, 1'000'000},      // Archery
    {100, 1'000, 10'000, 1'000'000},      // Cavalry
    {100, 1'000, 10'000, 1'000'000},      // Wizardry
    {100, 1'000, 10'000, 1'000'000},      // SiegeUnit
};
static_assert(std::size(THRESHOLDS) * MEMBERS_PER_KIND == size_t(AchievementType::Max));

bool IsInRange(AchievementType type)
{
    return type > AchievementType::None && type < AchievementType::Max;
}

AchievementType HighestTier(AchievementType kind, int count)
{
    int tier = SocialConst::TIER_COUNT;
    while (tier > 0 && count < SocialConst::GetAchievementCount(SocialConst::TierOf(kind, tier)))
        --tier;
    return SocialConst::TierOf(kind, tier);
}

std::string IdentifierOf(const std::string& name)
{
    return App().Single<BuildSettings>().Get("GamesServicePrefix") + name;
}
} // namespace

bool SocialConst::IsKind(AchievementType type)
{
    return IsInRange(type) && int(type) % MEMBERS_PER_KIND == 0;
}

int SocialConst::GetAchievementCount(AchievementType type)
{
    const int tier = int(type) % MEMBERS_PER_KIND;
    return IsInRange(type) && tier >= 1 && tier <= TIER_COUNT ? THRESHOLDS[int(type) / MEMBERS_PER_KIND][tier - 1] : 0;
}

AchievementType SocialConst::GetMultiAchievementType(int count)
{
    return HighestTier(AchievementType::MultiNone, count);
}

AchievementType SocialConst::GetHeroAchievementType(int count)
{
    return HighestTier(AchievementType::HeroNone, count);
}

std::string GPGConst::GetLeaderBoardType(SocialConst::LeaderBoardType type)
{
    return type == SocialConst::LeaderBoardType::Ranking ? IdentifierOf(NameOf(type)) : "";
}

std::string GPGConst::GetAchievementType(AchievementType type)
{
    return SocialConst::GetAchievementCount(type) > 0 ? IdentifierOf(NameOf(type)) : "";
}

AchievementType GPGConst::GetAchievementType(std::string_view id)
{
    for (const AchievementType type : MembersOf<AchievementType>())
        if (GetAchievementType(type) == id)
            return type;
    return AchievementType::None;
}
