#pragma once

#include "Programs/Support/Player.h"
#include "Project/Data/GLEnum/Application.h"
#include "Project/Global/GL.h"
#include "Project/Global/Managers/PopupManager/PopupManager.h"
#include "Tests/Support/AppTest.h"

// Each text at and below this object lies on its paper and clear of the others, and is not set much smaller to fit.
void ExpectTidy(SceneObject& screen);

// The game as a player has it. A test sets the device's facts, then starts it one of two ways.
class GameTest : public AppTest
{
protected:
    // As the program does: the logos play, and the login scene follows.
    void StartGame();
    // Past the logos, in a bare scene of this type that has faded in: for a popup or a dialog on its own.
    void StartInBareScene(GLEnum::SceneType type = GLEnum::SceneType::KingdomScene);
    // Until a scene of this type is current, no switch is pending and no fade runs.
    [[nodiscard]] bool StepUntilScene(GLEnum::SceneType type);
    // Opens the built-in archives and builds the global sound list, as signing in does.
    void OpenArchives();

    static GL& Gl() { return GL::Inst(); }
    // Until nothing is about to open, opening or closing.
    static void Settle() { App().StepFor(0.9f); }
    // Whether a loading cover is up, once all has settled.
    static bool Covered();

    template <class T>
    static Ref<T> Open(const std::function<void(T&)>& setUp = [](T&) {})
    {
        const Ref<T> popup = PopupMgr().ShowPopup<T>();
        setUp(*popup);
        Settle();
        return popup;
    }
    // In the corner of the screen, where no dialog reaches.
    static void TapBeside();
    // That a picture of all that is seen now takes.
    static int DrawCalls();
    // How often this clip was played.
    static int Played(const std::string& clip);

    // Runs `show` as a new player in each language at its screen's width, and holds what is seen then to be tidy. With
    // JADE_SHOTS set to a folder, a picture of each goes there.
    void ExpectTidyOn(const std::vector<std::pair<SystemLanguage, int>>& screens, const std::string& name,
                      const std::function<void()>& show);

    Player m_Player;
};
