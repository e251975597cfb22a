#pragma once

#include "Engine/Scene/Component.h"

class LoginScene;

// What stands below the name of the game: the server and the Start button.
class LoginSceneLoginUI : public Component
{
public:
    void ShowStart();

    Ref<LoginScene> m_LoginScene;

private:
    void OnCreate() override;
};
