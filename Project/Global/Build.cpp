#include "Project/Global/Build.h"

#include "Engine/Data/BuildSettings.h"
#include "Engine/Device/DeviceFacts.h"
#include "Engine/Scene/Application.h"
#include "Project/Data/ConfigData.h"
#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Data/GLConst.h"

#include <charconv>

namespace
{
bool IsSwitchedOn(std::string_view edition)
{
    return App().Single<BuildSettings>().Get(edition) == "yes";
}
} // namespace

// ---- Version, app store, platform and build settings

std::string Build::ClientVersion()
{
    return std::string(GLConst::CLIENT_VERSION);
}

GLEnum::MarketType Build::ClientMarket()
{
    if (const std::optional<GLEnum::MarketType> market = ValueOf<GLEnum::MarketType>(App().Device().market))
        return *market;
    if (Platform() == ::Platform::Android)
        return GLConst::CLIENT_MARKET_ANDROID;
    return Platform() == ::Platform::IPhone ? GLConst::CLIENT_MARKET_IOS : GLConst::CLIENT_MARKET_WINDOWS;
}

Platform Build::Platform()
{
    return App().Device().platform;
}

bool Build::IsDized()
{
    return IsSwitchedOn("IsDized");
}

bool Build::IsFBGameroom()
{
    return IsSwitchedOn("IsFBGameroom");
}

bool Build::IsGlobal()
{
    return IsSwitchedOn("IsGlobal");
}

bool Build::IsNox()
{
    return IsSwitchedOn("IsNox");
}

bool Build::CanFacebookShare()
{
    return IsSwitchedOn("CanFacebookShare");
}

bool Build::IsDebugMode()
{
    return IsSwitchedOn("IsDebugMode");
}

// ---- Device ID, country and system version

std::string Build::DeviceUniqueID()
{
    ConfigData& config = Config();
    if (!App().Device().deviceID.empty())
    {
        config.RemoveDeviceUUID();
        return App().Device().deviceID;
    }
    return config.GetDeviceUUID().empty() ? config.MakeDeviceUUID() : config.GetDeviceUUID();
}

std::string Build::DeviceDatePattern()
{
    return App().Device().datePattern;
}

std::string Build::DeviceCountryCode()
{
    return App().Device().country;
}

int Build::GetAndroidSDKVer()
{
    constexpr std::string_view MARK = "API-";
    const std::string& system = App().Device().systemText;
    int level = 0;
    if (const size_t found = system.find(MARK); found != std::string::npos)
        std::from_chars(system.data() + found + MARK.size(), system.data() + system.size(), level);
    return level > 0 ? level : 16;
}
