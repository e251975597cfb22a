#pragma once

#include "Engine/Scene/Component.h"

// A player can sign out of the games service in the device's settings while the game is paused. This notices it on
// the return, says so, and leads back to the login. It watches for as long as its object lives.
class GoogleSignInWatch : public Component
{
private:
    void OnPause(bool paused) override;
    Routine LogoutCheck();
    void Logout();

    RoutineHandle m_Check;
    bool m_IsAlertOpen = false;
};
