#pragma once
// The facts of this build, and of the device that it runs on.

#include <string>

enum class Platform : int;
namespace GLEnum
{
enum class MarketType : int;
}

struct Build
{
    static std::string ClientVersion();
    // As the login scene and the options show it.
    static std::string ClientVersionForUI() { return ClientVersion(); }
    static GLEnum::MarketType ClientMarket();
    static ::Platform Platform();
    // The editions, as build.ini tells them.
    static bool IsDized();
    static bool IsFBGameroom();
    static bool IsGlobal();
    static bool IsNox();
    static bool CanFacebookShare();
    static bool IsDebugMode();
    static constexpr bool IsIncludeBundleData() { return false; }

    // The device's own ID, or else a made one, which lasts as long as the settings that it protects.
    static std::string DeviceUniqueID();
    static std::string DeviceDatePattern();
    static std::string DeviceCountryCode();
    // 16 on a system that tells none.
    static int GetAndroidSDKVer();
    static bool IsGooglePlaySupport() { return GetAndroidSDKVer() > 15; }
    static bool IsAdMobSupport() { return GetAndroidSDKVer() > 15; }
    static bool IsVideoPlaySupport() { return GetAndroidSDKVer() > 13; }
    static bool IsAndroidReqPermission() { return GetAndroidSDKVer() > 22; }
};
