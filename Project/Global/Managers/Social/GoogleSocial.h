#pragma once

#include "Project/Global/DisplayText.h"
#include "Project/Global/Managers/Social/SocialBase.h"

// For a player who has signed in with Google's games service. Only this service receives achievements and scores.
class GoogleSocial : public SocialBase
{
public:
    void Init() override;
    void Friends(Handler<const std::vector<std::string>&> friendsCallBack) override;
    void Leaderboards(SocialConst::LeaderBoardType type, int64_t score) override;
    bool IsSignedIn() const override;
    void ShowAchievements() override;
    void ShowLeaderboard() override;

    // Opens the service's recorder, or tells the player why it can't be opened.
    void CaptureVideo();
    static Message GetErrorMessage(GamesService::Status status);

private:
    void SetStepsAtLeast(const std::string& achievementID, int steps, Handler<bool> callback) override;
    void IncrementAchievement(const std::string& achievementID, int steps, Handler<bool> callback) override;
    void ReportProgress(const std::string& achievementID, double progress, Handler<bool> callback) override;
    void LoadAchievements() override;

    // Whether this device can record a video. "No" until the service has answered.
    GamesService::Capture m_CanCapture;
};
