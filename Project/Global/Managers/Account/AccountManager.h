#pragma once

#include "Engine/Core/Ptr.h"
#include "Engine/Scene/Component.h"
#include "Project/Data/GLEnum/Application.h"

class LoginBase;
struct CommonCBData;

// The player's account on this device, GL::Inst().AccountMgr(). Signing in has two steps: a provider tells who the
// player is, and the game login sends that to the server. It shows the alerts of its own failures.
class AccountManager : public Component
{
public:
    // The step, the number of steps, and the step's name.
    using ProgressHandler = Handler<int, int, std::string>;

    // Signs in with the provider of the last game login, without asking. ServerLogin tells how that went.
    void AutoLogin(Handler<> loginCallBack, ProgressHandler progressBar);
    // The game login that follows AutoLogin; false at once when that did not sign in.
    void ServerLogin(Handler<bool> loginCallBack);

    // Both steps. An error that restarts or ends the game does not call back.
    void Login(GLEnum::LoginType loginType, Handler<bool> loginCallBack);
    void Login(const std::string& id, const std::string& pass, Handler<bool> loginCallBack);

    // Adds another way of signing in to the account, which is used from then on.
    void Link(GLEnum::LoginType loginType, Handler<bool> linkCallBack);
    void Logout(Handler<bool> logoutCallBack);
    // Deletes the account on the server and resets the settings.
    void Unregister(Handler<bool> unregCallBack);

    GLEnum::LoginType LoginType() const;
    std::string LoginID() const;
    bool IsLogin() const;

private:
    Ptr<LoginBase> m_LoginManager;
};
