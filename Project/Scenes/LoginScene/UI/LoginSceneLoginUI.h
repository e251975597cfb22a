#pragma once

#include "Engine/Scene/Component.h"

class LoginScene;

// What stands below the name of the game: the server, and the Start button or the account that is signed in.
class LoginSceneLoginUI : public Component
{
public:
    void ShowStart() { Show(false); }
    void ShowAccount() { Show(true); }

    Ref<LoginScene> m_LoginScene;

private:
    void OnCreate() override;
    void Show(bool isSignedIn);
    void UpdateUIData();
    void OnBtnStartClick();
    void OnBtnServerChangeClick();
};
