#pragma once

#include "Engine/Core/OrderedMap.h"
#include "Engine/Device/GamesService.h"
#include "Project/Global/Managers/Social/ISocialManager.h"

#include <deque>
#include <map>

// Turns counts into the steps and unlocks of achievements, and reports them one after the other. Each player's last
// counts lie in the settings, so an unchanged one costs nothing. By itself it has no service, and so only records them.
class SocialBase : public Object, public ISocialManager
{
public:
    using AchievementType = SocialConst::AchievementType;

    // Once, when it has been chosen.
    virtual void Init() { LoadAchievements(); }

    bool IsSignedIn() const override { return false; }
    void Friends(Handler<const std::vector<std::string>&> friendsCallBack) override { friendsCallBack({}); }
    void IncreaseMulti(int multiCount) override { Increase("Multi", AchievementType::MultiNone, multiCount); }
    void IncreaseHero(int heroCount) override { Increase("Hero", AchievementType::HeroNone, heroCount); }
    void Leaderboards(SocialConst::LeaderBoardType, int64_t) override {}
    void SetAchievementCount(AchievementType type, int64_t count) override;
    void CheckAchievements() override;
    void ShowAchievements() override {}
    void ShowLeaderboard() override {}

protected:
    virtual void SetStepsAtLeast(const std::string& /*achievementID*/, int /*steps*/, Handler<bool>) {}
    virtual void IncrementAchievement(const std::string& /*achievementID*/, int /*steps*/, Handler<bool>) {}
    virtual void ReportProgress(const std::string& /*achievementID*/, double /*progress*/, Handler<bool>) {}
    // Its answer goes to the next operation.
    virtual void LoadAchievements() {}
    void LoadAchievementsCallBack(const std::vector<GamesService::Achievement>& achievements);

private:
    // As the service last told, with the steps that it is to be told.
    struct AchievementData : GamesService::Achievement
    {
        bool IsNews(int steps) const;

        int value = 0;
    };

    void Increase(std::string_view word, AchievementType kind, int count);
    void Evaluate(AchievementType kind, int64_t count);
    void EvaluateUnlocks(AchievementType kind, int64_t count);
    void EvaluateSteps(AchievementType kind, int64_t count);
    AchievementData* GetAchievementData(AchievementType type);

    void StartReporting();
    void ReportNext();
    void ChangeStatus(const AchievementData& data);
    void GoOn();
    Routine ReportInNextFrame();

    std::deque<AchievementType> m_AchievementsQueue;
    std::map<AchievementType, AchievementData> m_AchievementDataDict;
    OrderedMap<AchievementType, int64_t> m_AchievementCountDict;
};

class GameCenterSocial : public SocialBase
{
};

// For a sign-in without a platform: it does not even record.
class DummySocial : public SocialBase
{
public:
    void IncreaseMulti(int) override {}
    void IncreaseHero(int) override {}
    void SetAchievementCount(AchievementType, int64_t) override {}
};
