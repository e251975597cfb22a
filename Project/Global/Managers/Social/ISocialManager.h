#pragma once

#include "Engine/Core/Handler.h"
#include "Project/Global/Managers/Social/SocialConst.h"

#include <vector>

// Achievements and leaderboards, in the service that goes with the player's sign-in: SocialMgr().
class ISocialManager
{
public:
    virtual ~ISocialManager() = default;

    // Whether the service has achievements and a leaderboard to show.
    virtual bool IsSignedIn() const = 0;
    virtual void Friends(Handler<const std::vector<std::string>&> friendsCallBack) = 0;
    // `IncreaseMulti` reports how many holdings the player may have, `IncreaseHero` how many heroes a holding may hire.
    virtual void IncreaseMulti(int multiCount) = 0;
    virtual void IncreaseHero(int heroCount) = 0;
    virtual void Leaderboards(SocialConst::LeaderBoardType type, int64_t score) = 0;
    // Only records the count for a kind of achievement. CheckAchievements reports all recorded counts.
    virtual void SetAchievementCount(SocialConst::AchievementType type, int64_t count) = 0;
    virtual void CheckAchievements() = 0;
    virtual void ShowAchievements() = 0;
    virtual void ShowLeaderboard() = 0;
};

// If the player's sign-in has no such service, this manager does nothing.
ISocialManager& SocialMgr();
