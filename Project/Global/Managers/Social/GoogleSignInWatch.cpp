#include "Project/Global/Managers/Social/GoogleSignInWatch.h"

#include "Engine/Device/GamesService.h"
#include "Project/Data/DM.h"
#include "Project/Data/GLEnum/StringIDs.h"
#include "Project/Global/GL.h"
#include "Project/Global/Managers/Account/AccountManager.h"
#include "Project/Global/Managers/Scene/SceneManager.h"
#include "Project/Popup/Dialogs/AlertPopup/AlertPopup.h"
#include "Project/Scenes/SceneBase.h"

namespace
{
// When the game resumes, the service needs a moment to notice that the player has signed out.
constexpr float WATCH_SECONDS = 2;
} // namespace

void GoogleSignInWatch::OnPause(bool paused)
{
    if (paused || m_IsAlertOpen || AccountMgr().LoginType() != GLEnum::LoginType::GooglePlayID)
        return;
    m_Check.Stop();
    m_Check = StartRoutine(LogoutCheck());
}

Routine GoogleSignInWatch::LogoutCheck()
{
    using enum Message;
    for (float watched = 0; watched < WATCH_SECONDS; watched += StepSeconds(Clock::Game))
    {
        co_await NextFrame();
        if (App().Single<GamesService>().IsSignedIn())
            continue;
        m_IsAlertOpen = true;
        co_return GL::Inst().ShowAlertPopup(AlertType::Alert, GooglePlayLogoutTitle, GooglePlayLogoutMessage,
                                            HANDLER(Logout), false);
    }
}

void GoogleSignInWatch::Logout()
{
    m_IsAlertOpen = false;
    AccountMgr().Logout(
        []
        {
            DM::Inst().ClearUserInfoData();
            if (const Ref<SceneBase> scene = SceneMgr().CurrScene())
                scene->LaunchNextScene(GLEnum::SceneType::LoginScene, false);
        });
}
