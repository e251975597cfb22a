#include "Project/Global/Managers/Account/GuestLogin.h"

#include "Project/Data/ConfigData.h"
#include "Project/Data/DM.h"
#include "Project/Global/GL.h"

std::string GuestLogin::FormerID()
{
    const ConfigData& config = DM::Inst().ConfigData();
    const bool wasGuest = config.LastLoginType() == GLEnum::LoginType::GuestID;
    return wasGuest && config.LoginID() != GL::DeviceUniqueID() ? config.LoginID() : "";
}

void GuestLogin::Login(Handler<bool> callback)
{
    SetIdentity(GL::DeviceUniqueID(), FormerID());
    callback(true);
}
