#include "Project/Global/Managers/Social/GoogleSocial.h"

#include "Engine/Core/Format.h"
#include "Project/Global/GL.h"
#include "Project/Global/Managers/LocalString/Words.h"

namespace
{
GamesService& Service()
{
    return App().Single<GamesService>();
}

// Tells the player why no video can be recorded: `refusal`, or the error if the service has answered with one.
void TellNoCapture(GamesService::Capture answer, Message refusal)
{
    const Message error = answer.Succeeded() ? Message::None : GoogleSocial::GetErrorMessage(answer.status);
    std::string text = DisplayText(answer.Succeeded() ? refusal : Message::GoogleGameVideoCaptureFail);
    // The service may answer with an error that has no message here.
    if (error != Message::None)
        text += Format("\n({0})", std::string(DisplayText(error)));
    GL::Inst().ShowAlertPopup(Message::GoogleGameVideoCaptureTitle, text);
}

void OpenRecorderIfFree(GamesService::Capture isFree)
{
    if (isFree.Succeeded() && isFree.yes)
        Service().ShowCaptureOverlay();
    else
        TellNoCapture(isFree, Message::GoogleGameVideoCaptureAlready);
}
} // namespace

void GoogleSocial::Init()
{
    SocialBase::Init();
    Service().AskCanCapture({this, [this](GamesService::Capture answer) { m_CanCapture = answer; }});
}

bool GoogleSocial::IsSignedIn() const
{
    return Service().IsSignedIn();
}

void GoogleSocial::Friends(Handler<const std::vector<std::string>&> friendsCallBack)
{
    Service().LoadFriends(std::move(friendsCallBack));
}

void GoogleSocial::Leaderboards(SocialConst::LeaderBoardType type, int64_t score)
{
    if (IsSignedIn())
        Service().ReportScore(GPGConst::GetLeaderBoardType(type), score);
}

void GoogleSocial::ShowAchievements()
{
    Service().Show(GamesService::View::Achievements);
}

void GoogleSocial::ShowLeaderboard()
{
    Service().Show(GamesService::View::Leaderboards);
}

void GoogleSocial::SetStepsAtLeast(const std::string& achievementID, int steps, Handler<bool> callback)
{
    Service().SetStepsAtLeast(achievementID, steps, std::move(callback));
}

void GoogleSocial::IncrementAchievement(const std::string& achievementID, int steps, Handler<bool> callback)
{
    Service().AddSteps(achievementID, steps, std::move(callback));
}

void GoogleSocial::ReportProgress(const std::string& achievementID, double progress, Handler<bool> callback)
{
    Service().ReportProgress(achievementID, progress, std::move(callback));
}

void GoogleSocial::LoadAchievements()
{
    Service().LoadAchievements(HANDLER(LoadAchievementsCallBack));
}

// ---- Video recording

void GoogleSocial::CaptureVideo()
{
    if (!m_CanCapture.Succeeded() || !m_CanCapture.yes)
        TellNoCapture(m_CanCapture, Message::GoogleGameVideoCaptureFail);
    else if (Service().IsCaptureSupported())
        Service().AskCaptureIsFree(&OpenRecorderIfFree);
}

// ---- Messages for errors of the games service

Message GoogleSocial::GetErrorMessage(GamesService::Status status)
{
    using enum GamesService::Status;
    switch (status)
    {
    case Success: return Message::GPG_Res_Success;
    case SuccessWithStale: return Message::GPG_Res_SuccessWithStale;
    case LicenseCheckFailed: return Message::GPG_Res_LicenseCheckFailed;
    case InternalError: return Message::GPG_Res_InternalError;
    case NotAuthorized: return Message::GPG_Res_NotAuthorized;
    case VersionUpdateRequired: return Message::GPG_Res_VersionUpdateRequired;
    case Timeout: return Message::GPG_Res_Timeout;
    }
    return Message::None;
}
