#pragma once

#include "Project/Data/Current.h"
#include "Project/Global/DisplayText.h"
#include "Tests/Support/ServerTest.h"

// For tests that begin at the title screen and use the local server.
class LoginTest : public ServerTest
{
protected:
    LoginTest() { SwitchNoticeOff(); }
    void Restart() override;

    // ---- Steps of signing in
    // Call them after StartGame. ReachStartButton and SignInAsGuest include the earlier steps.

    void PickServer(int serverID = 1);
    void AcceptDownload();
    void AgreeToTerms();
    void ReachStartButton(int serverID = 1);
    void SignInAsGuest(int serverID = 1);

    // Signs in as a guest, beginning at the Start button.
    void PlayAsGuest();
    // Waits for a dialog, answers it, and returns its message once the dialog is gone.
    std::string AnswerDialog(bool yes = true);
    void Tap(std::string_view path);
    // Waits until the player is signed in and the first scene has faded in. Returns "server, account".
    std::string SignedInAs();

    // The text as a label prints it.
    static std::string Printed(const DisplayText& text);

    static constexpr char SERVER_LIST_OK[] = "ServerListPopup/PopupPanel/ContentsUI/Anchor_MM/Offset/ButtonUI/OK";

private:
    void SwitchNoticeOff();
};
