#pragma once

#include "Programs/Support/Player.h"
#include "Project/Data/GLEnum/Application.h"
#include "Project/Global/GL.h"
#include "Project/Global/Managers/PopupManager/PopupManager.h"
#include "Tests/Support/AppTest.h"

// Expects each text in this object to lie on its dialog's paper, overlap no other text, and not be scaled down much.
void ExpectTidy(SceneObject& screen);

// For tests that run the whole game. Before the game starts, a test can set properties of the device, such as
// `App().Device().language`.
class GameTest : public AppTest
{
protected:
    // Starts as the program does: the logos play, and the login scene follows.
    void StartGame();
    // Skips the logos and waits in an empty scene of this type: for a test of a popup or a dialog on its own.
    void StartInBareScene(GLEnum::SceneType type = GLEnum::SceneType::KingdomScene);
    // Runs the game until a scene of this type is open and has faded in. Returns false if that takes too long.
    [[nodiscard]] bool StepUntilScene(GLEnum::SceneType type);
    // Opens the built-in archives and builds the global sound list, as signing in does.
    void OpenArchives();

    static GL& Gl() { return GL::Inst(); }
    // Waits long enough for popups to finish opening or closing.
    static void Settle() { App().StepFor(0.9f); }
    // Settles, and then tells whether a loading cover is still up.
    static bool Covered();

    template <class T>
    static Ref<T> Open(const std::function<void(T&)>& setUp = [](T&) {})
    {
        const Ref<T> popup = PopupMgr().ShowPopup<T>();
        setUp(*popup);
        Settle();
        return popup;
    }
    // Taps the corner of the screen, where no dialog reaches.
    static void TapBeside();
    // The number of draw calls that a picture of the whole screen takes now.
    static int DrawCalls();
    // How often this clip was played.
    static int Played(const std::string& clip);

    // Runs `show` as a new player for each language and screen width, and checks the result with `ExpectTidy`. If
    // JADE_SHOTS names a folder, a picture of each is written there.
    void ExpectTidyOn(const std::vector<std::pair<SystemLanguage, int>>& screens, const std::string& name,
                      const std::function<void()>& show);

    Player m_Player;
};
