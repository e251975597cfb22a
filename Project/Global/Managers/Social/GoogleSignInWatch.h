#pragma once

#include "Engine/Scene/Component.h"

// While the game is paused, a player can sign out of the games service in the device's settings. This component notices
// that when the game resumes, tells the player, and returns to the login scene.
class GoogleSignInWatch : public Component
{
private:
    void OnPause(bool paused) override;
    Routine LogoutCheck();
    void Logout();

    RoutineHandle m_Check;
    bool m_IsAlertOpen = false;
};
