#pragma once

#include "Engine/Core/Handler.h"
#include "Engine/Device/SignIn.h"
#include "Project/Data/GLEnum/Application.h"

// Identifies the player. Each derived class does so in its own way, for example through Google Play. Only the
// AccountManager uses these classes. They never change the saved sign-in.
class LoginBase : public Object
{
public:
    explicit LoginBase(GLEnum::LoginType loginType) : m_LoginType(loginType) {}

    GLEnum::LoginType LoginType() const { return m_LoginType; }
    virtual bool IsLogined() const { return m_Identity.success; }
    // What the game server needs to know about the player. Empty while signed out.
    const SignInResult& Identity() const { return m_Identity; }
    // The player's profile on the platform, or null if there is none.
    virtual const SignInResult* LocalUser() const { return nullptr; }
    // From now on the player counts as signed in, with this ID and token.
    void SetIdentity(std::string accessID, std::string accessToken)
    {
        m_Identity = {.success = true, .userID = std::move(accessID), .token = std::move(accessToken)};
    }

    // If a failure shows an alert, the callback comes after the player has closed the alert.
    virtual void Login(Handler<bool> callback) = 0;
    // Returns the platform's error text if it refuses to sign the player out; otherwise "".
    virtual std::string Logout()
    {
        m_Identity = {};
        return {};
    }
    // Always calls back, with "" if there is no address.
    virtual void GetEmailAddress(Handler<std::string> callback) { callback(""); }

    // For step 2 of 4, this receives 2, 4 and the step's name.
    Handler<int, int, std::string> ProgressBar;

protected:
    SignInResult m_Identity;

private:
    GLEnum::LoginType m_LoginType;
};
