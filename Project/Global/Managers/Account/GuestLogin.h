#pragma once

#include "Project/Global/Managers/Account/LoginBase.h"

// A guest is known by the ID of the device.
class GuestLogin : public LoginBase
{
public:
    GuestLogin() : LoginBase(GLEnum::LoginType::GuestID) {}

    // When the device's ID has changed since the guest last played: the one that the server still knows. Else "".
    static std::string FormerID();

    void Login(Handler<bool> callback) override;
};
