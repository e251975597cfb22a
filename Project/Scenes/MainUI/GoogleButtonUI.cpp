#include "Project/Scenes/MainUI/GoogleButtonUI.h"

#include "Project/Global/Managers/Social/GoogleSignInWatch.h"
#include "Project/Global/Managers/Social/GoogleSocial.h"
#include "Project/Popup/Common/View.h"

namespace
{
void CaptureVideo()
{
    if (auto* social = dynamic_cast<GoogleSocial*>(&SocialMgr()))
        social->CaptureVideo();
}
} // namespace

void GoogleButtonUI::OnCreate()
{
    Node().Add<GoogleSignInWatch>();
    const View view(Node());
    view.OnTap("VideoCapture", {this, CaptureVideo});
    view.OnTap("LeaderBoard", {this, [] { SocialMgr().ShowLeaderboard(); }});
    view.OnTap("Achievements", {this, [] { SocialMgr().ShowAchievements(); }});
}
