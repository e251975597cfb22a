#pragma once

#include "Programs/Support/Player.h"
#include "Project/Data/GLEnum/Application.h"
#include "Project/Global/GL.h"
#include "Tests/Support/AppTest.h"

// The game as a player has it. A test sets the device's facts, then starts it one of two ways.
class GameTest : public AppTest
{
protected:
    // As the program does: the logos play, and the login scene follows.
    void StartGame();
    // Past the logos, in an empty scene of this type that has faded in: for a popup or a dialog on its own.
    void StartInEmptyScene(GLEnum::SceneType type = GLEnum::SceneType::KingdomScene);
    // Until a scene of this type is current, no switch is pending and no fade runs.
    [[nodiscard]] bool StepUntilScene(GLEnum::SceneType type);
    // Opens the built-in archives and builds the global sound list, as signing in does.
    void OpenArchives();

    static GL& Gl() { return GL::Inst(); }

    Player m_Player;
};
