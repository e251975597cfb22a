#include "Project/Global/GL.h"
#include "Engine/Data/BuildSettings.h"
#include "Engine/Device/DeviceFacts.h"
#include "Engine/Device/Display.h"
#include "Engine/Device/Vibration.h"
#include "Project/Data/ConfigData.h"
#include "Project/Data/DM.h"
#include "Project/Data/GLConst.h"
#include "Project/Global/Managers/Network/HttpNetworkManager.h"

#include <charconv>

// ---- The build

std::string GL::ClientVersion()
{
    return std::string(GLConst::CLIENT_VERSION);
}

GLEnum::MarketType GL::ClientMarket()
{
    if (const std::optional<GLEnum::MarketType> market = ValueOf<GLEnum::MarketType>(App().Device().market))
        return *market;
    if (Platform() == ::Platform::Android)
        return GLConst::CLIENT_MARKET_ANDROID;
    return Platform() == ::Platform::IPhone ? GLConst::CLIENT_MARKET_IOS : GLConst::CLIENT_MARKET_WINDOWS;
}

Platform GL::Platform()
{
    return App().Device().platform;
}

bool GL::IsTestServer()
{
    return HttpNetMgr().ServerID() >= GLConst::TEST_SERVER_ID;
}

bool GL::IsDized()
{
    return App().Single<BuildSettings>().Get("IsDized") == "yes";
}

bool GL::IsFBGameroom()
{
    return App().Single<BuildSettings>().Get("IsFBGameroom") == "yes";
}

// ---- The device

// No copy is kept: once the account is deleted, a copy would lock new credentials under an ID that no later run knows.
std::string GL::DeviceUniqueID()
{
    ConfigData& config = DM::Inst().ConfigData();
    if (!App().Device().deviceID.empty())
    {
        config.RemoveDeviceUUID();
        return App().Device().deviceID;
    }
    return config.GetDeviceUUID().empty() ? config.MakeDeviceUUID() : config.GetDeviceUUID();
}

std::string GL::DeviceDatePattern()
{
    return App().Device().datePattern;
}

std::string GL::DeviceCountryCode()
{
    return App().Device().country;
}

int GL::GetAndroidSDKVer()
{
    constexpr std::string_view MARK = "API-";
    const std::string& system = App().Device().systemText;
    int level = 0;
    if (const size_t found = system.find(MARK); found != std::string::npos)
        std::from_chars(system.data() + found + MARK.size(), system.data() + system.size(), level);
    return level > 0 ? level : 16;
}

int GL::FrameRate()
{
    return App().Single<Display>().frameRate;
}

void GL::SetFrameRate(int framesPerSecond)
{
    App().Single<Display>().frameRate = framesPerSecond;
}

float GL::ProgressIntevalTime(int64_t totalTime)
{
    const int frameRate = std::max(1, DM::Inst().ConfigData().FrameRate());
    return static_cast<float>(std::max(static_cast<double>(totalTime) / 200, 1.0 / frameRate));
}

void GL::Vibrate() const
{
    if (m_VibrateOn)
        App().Single<Vibration>().Vibrate();
}

void GL::ApplicationExit()
{
    App().Quit();
}
