// Achievements, leaderboards and sharing with friends. Here nobody is signed in, and all of it is "unavailable".
#pragma once

#include "Engine/Device/Service.h"

class GamesService
{
public:
    // Whether it was done, and the error text.
    using Answer = Handler<bool, const std::string&>;

    enum class View
    {
        Achievements,
        Leaderboards
    };

    struct Link
    {
        std::string url;
        std::string title;
        std::string description;
        std::string imageUrl;
    };

    virtual ~GamesService() = default;

    virtual bool IsSupported() const { return false; }
    virtual bool IsSignedIn() const { return false; }

    virtual void Show(View, Answer done) { Refuse(done); }
    virtual void ReportScore(const std::string& /*leaderboard*/, int64_t /*score*/, Answer done) { Refuse(done); }
    // 0 reveals an achievement, 100 unlocks it.
    virtual void ReportProgress(const std::string& /*achievement*/, double /*percent*/, Answer done) { Refuse(done); }
    virtual void SetStepsAtLeast(const std::string& /*achievement*/, int /*steps*/, Answer done) { Refuse(done); }
    virtual void AddSteps(const std::string& /*achievement*/, int /*steps*/, Answer done) { Refuse(done); }
    virtual void Share(const Link&, Answer done) { Refuse(done); }

private:
    static void Refuse(const Answer& done) { AnswerLater(done, false, std::string(SERVICE_UNAVAILABLE)); }
};
