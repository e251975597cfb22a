#pragma once

#include "Project/Data/Current.h"
#include "Project/Global/DisplayText.h"
#include "Tests/Support/ServerTest.h"

// The game against the local server, played through the title screen. The server has no notice unless a test asks.
class LoginTest : public ServerTest
{
protected:
    LoginTest() { SwitchNoticeOff(); }
    void Restart() override;

    // ---- A new player's way, after StartGame. Each of the last two includes what comes before it.

    void PickServer(int serverID = 1);
    void AcceptDownload();
    void AgreeToTerms();
    void ReachStartButton(int serverID = 1);
    void SignInAsGuest(int serverID = 1);

    // From the Start button.
    void PlayAsGuest();
    // Waits for a dialog, answers it, and gives its message once it is gone.
    std::string AnswerDialog(bool yes = true);
    void Tap(std::string_view path);
    // "server, account" once the player is signed in and the first scene has faded in.
    std::string SignedInAs();

    // As a label prints it.
    static std::string Printed(const DisplayText& text);

    static constexpr char SERVER_LIST_OK[] = "ServerListPopup/PopupPanel/ContentsUI/Anchor_MM/Offset/ButtonUI/OK";

private:
    void SwitchNoticeOff();
};
