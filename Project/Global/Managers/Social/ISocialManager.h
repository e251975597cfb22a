#pragma once

#include "Engine/Core/Handler.h"
#include "Project/Global/Managers/Social/SocialConst.h"

#include <vector>

// Reports the player's achievements and scores to an online games service.
class ISocialManager
{
public:
    virtual ~ISocialManager() = default;

    // Whether the player is signed in to a service that can show achievements and leaderboards.
    virtual bool IsSignedIn() const = 0;
    virtual void Friends(Handler<const std::vector<std::string>&> friendsCallBack) = 0;
    // `IncreaseMulti` reports how many towns the player may own, `IncreaseHero` how many heroes a holding may hire.
    virtual void IncreaseMulti(int multiCount) = 0;
    virtual void IncreaseHero(int heroCount) = 0;
    virtual void Leaderboards(SocialConst::LeaderBoardType type, int64_t score) = 0;
    // Only records the count for a kind of achievement. CheckAchievements reports all recorded counts.
    virtual void SetAchievementCount(SocialConst::AchievementType type, int64_t count) = 0;
    virtual void CheckAchievements() = 0;
    virtual void ShowAchievements() = 0;
    virtual void ShowLeaderboard() = 0;
};

// Returns the manager for the player's kind of account, for example GoogleSocial.
ISocialManager& SocialMgr();
