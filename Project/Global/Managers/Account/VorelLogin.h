#pragma once

#include "Project/Global/Managers/Account/LoginBase.h"

// One of the game's own accounts. The AccountManager sets the ID and password; only the server can check them.
class VorelLogin : public LoginBase
{
public:
    VorelLogin() : LoginBase(GLEnum::LoginType::VorelID) {}

    bool IsLogined() const override { return !m_Identity.userID.empty() && !m_Identity.token.empty(); }
    void Login(Handler<bool> callback) override { callback(IsLogined()); }
};
