#pragma once

#include "Project/Global/Managers/Account/LoginBase.h"

// The game's own accounts. It is given the ID and password, typed or saved, and only the server can judge them.
class VorelLogin : public LoginBase
{
public:
    VorelLogin() : LoginBase(GLEnum::LoginType::VorelID) {}

    bool IsLogined() const override { return !m_Identity.userID.empty() && !m_Identity.token.empty(); }
    void Login(Handler<bool> callback) override { callback(IsLogined()); }
};
