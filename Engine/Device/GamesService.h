// Achievements, leaderboards, and recording a video of the game. Here nobody is signed in, and every report fails.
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
        // One that is not incremental has no steps.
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

    // The answer to a question about recording.
    struct Capture
    {
        bool Succeeded() const { return status == Status::Success || status == Status::SuccessWithStale; }

        Status status = Status::Success;
        bool yes = false;
    };

    virtual ~GamesService() = default;

    virtual bool IsSignedIn() const { return false; }
    virtual void Show(View) {}
    // Their names. Both loads answer with nothing when they fail.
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

    // Whether the device can record into a file of its storage, in standard quality.
    virtual void AskCanCapture(Handler<Capture> done) { AnswerLater(done, Capture()); }
    virtual bool IsCaptureSupported() const { return false; }
    // No, while a recording runs or is being prepared.
    virtual void AskCaptureIsFree(Handler<Capture> done) { AnswerLater(done, Capture()); }
    virtual void ShowCaptureOverlay() {}

private:
    static void Refuse(const Handler<bool>& done) { AnswerLater(done, false); }
};
