#include "Project/Global/Managers/Account/GuestLogin.h"

#include "Project/Data/ConfigData.h"
#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Global/Build.h"

std::string GuestLogin::FormerID()
{
    const ConfigData& config = Config();
    const bool wasGuest = config.LastLoginType() == GLEnum::LoginType::GuestID;
    return wasGuest && config.LoginID() != Build::DeviceUniqueID() ? config.LoginID() : "";
}

void GuestLogin::Login(Handler<bool> callback)
{
    SetIdentity(Build::DeviceUniqueID(), FormerID());
    callback(true);
}
