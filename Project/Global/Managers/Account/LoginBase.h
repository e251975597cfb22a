#pragma once

#include "Engine/Core/Handler.h"
#include "Engine/Device/SignIn.h"
#include "Project/Data/GLEnum/Application.h"

// A provider: one way of telling who the player is. Only the AccountManager holds one, and only the manager writes the
// saved sign-in, so a provider that fails loses nothing.
class LoginBase : public Object
{
public:
    explicit LoginBase(GLEnum::LoginType loginType) : m_LoginType(loginType) {}

    GLEnum::LoginType LoginType() const { return m_LoginType; }
    virtual bool IsLogined() const { return m_Identity.success; }
    // What goes to the game server; empty while signed out.
    const SignInResult& Identity() const { return m_Identity; }
    // As the platform itself knows the player; none where it has no such profile.
    virtual const SignInResult* LocalUser() const { return nullptr; }
    // Counts as signed in with these from now on.
    void SetIdentity(std::string accessID, std::string accessToken)
    {
        m_Identity = {.success = true, .userID = std::move(accessID), .token = std::move(accessToken)};
    }

    // A failure that has something to tell calls back when the player has closed its alert.
    virtual void Login(Handler<bool> callback) = 0;
    // The platform's error text, when the player stays signed in.
    virtual std::string Logout()
    {
        m_Identity = {};
        return {};
    }
    // Always answers; with "" when there is no address to be had.
    virtual void GetEmailAddress(Handler<std::string> callback) { callback(""); }

    // The step, the number of steps, and the step's name.
    Handler<int, int, std::string> ProgressBar;

protected:
    SignInResult m_Identity;

private:
    GLEnum::LoginType m_LoginType;
};
