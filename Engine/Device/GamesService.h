// Achievements, leaderboards, and video recordings of the game. In the default implementation nobody is signed in.
#pragma once

#include "Engine/Device/Service.h"

class GamesService
{
public:
    enum class View
    {
        Achievements,
        Leaderboards
    };

    struct Achievement
    {
        std::string id;
        // Only incremental achievements have steps.
        bool isIncremental = false;
        int currentSteps = 0;
        int totalSteps = 0;
        bool isCompleted = false;
        bool isHidden = false;
    };

    enum class Status
    {
        Timeout = -5,
        VersionUpdateRequired,
        NotAuthorized,
        InternalError,
        LicenseCheckFailed,
        Success = 1,
        SuccessWithStale
    };

    // The reply to AskCanCapture and AskCaptureIsFree, which ask whether a video can be recorded.
    struct Capture
    {
        bool Succeeded() const { return status == Status::Success || status == Status::SuccessWithStale; }

        Status status = Status::Success;
        bool yes = false;
    };

    virtual ~GamesService() = default;

    virtual bool IsSignedIn() const { return false; }
    virtual void Show(View) {}
    // Loads the names of the player's friends. If this or LoadAchievements fails, `done` gets an empty list.
    virtual void LoadFriends(Handler<const std::vector<std::string>&> done)
    {
        AnswerLater(done, std::vector<std::string>());
    }
    virtual void LoadAchievements(Handler<const std::vector<Achievement>&> done)
    {
        AnswerLater(done, std::vector<Achievement>());
    }

    virtual void ReportScore(const std::string& /*leaderboard*/, int64_t /*score*/) {}
    // 0 reveals an achievement, 100 unlocks it.
    virtual void ReportProgress(const std::string& /*id*/, double /*percent*/, Handler<bool> done) { Refuse(done); }
    virtual void SetStepsAtLeast(const std::string& /*id*/, int /*steps*/, Handler<bool> done) { Refuse(done); }
    virtual void AddSteps(const std::string& /*id*/, int /*steps*/, Handler<bool> done) { Refuse(done); }

    // Asks whether the device can record the game as a video file of standard quality.
    virtual void AskCanCapture(Handler<Capture> done) { AnswerLater(done, Capture()); }
    virtual bool IsCaptureSupported() const { return false; }
    // Asks whether a recording can start now. The reply is no while one is running or being prepared.
    virtual void AskCaptureIsFree(Handler<Capture> done) { AnswerLater(done, Capture()); }
    virtual void ShowCaptureOverlay() {}

private:
    static void Refuse(const Handler<bool>& done) { AnswerLater(done, false); }
};
