#pragma once

#include "Engine/Core/OrderedMap.h"
#include "Engine/Device/GamesService.h"
#include "Project/Global/Managers/Social/ISocialManager.h"

#include <deque>
#include <map>

// Computes the progress of achievements from counts, such as the number of archers. Only the derived class GoogleSocial
// sends the progress to a games service.
class SocialBase : public Object, public ISocialManager
{
public:
    using AchievementType = SocialConst::AchievementType;

    // Called once, when `SocialMgr()` begins to use this manager.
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
    // The answer goes to `LoadAchievementsCallBack`.
    virtual void LoadAchievements() {}
    void LoadAchievementsCallBack(const std::vector<GamesService::Achievement>& achievements);

private:
    // An achievement as the service last described it. `value` is the number of steps to report to the service.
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

// For kinds of account without a manager of their own, such as guest accounts. Ignores all counts.
class DummySocial : public SocialBase
{
public:
    void IncreaseMulti(int) override {}
    void IncreaseHero(int) override {}
    void SetAchievementCount(AchievementType, int64_t) override {}
};
