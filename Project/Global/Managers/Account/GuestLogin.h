#pragma once

#include "Project/Global/Managers/Account/LoginBase.h"

// A guest is identified by the ID of the device.
class GuestLogin : public LoginBase
{
public:
    GuestLogin() : LoginBase(GLEnum::LoginType::GuestID) {}

    // The ID that the device had when the guest last played. The server knows the guest by that ID. "" if the device
    // still has the same ID.
    static std::string FormerID();

    void Login(Handler<bool> callback) override;
};
