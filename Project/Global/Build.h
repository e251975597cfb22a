#pragma once
// Information about this build, and about the device that it runs on.

#include <string>

enum class Platform : int;
namespace GLEnum
{
enum class MarketType : int;
}

struct Build
{
    static std::string ClientVersion();
    static std::string ClientVersionForUI() { return ClientVersion(); }
    static GLEnum::MarketType ClientMarket();
    static ::Platform Platform();
    // The edition of the game and what it can do, as set in build.ini.
    static bool IsDized();
    static bool IsFBGameroom();
    static bool IsGlobal();
    static bool IsNox();
    static bool CanFacebookShare();
    static bool IsDebugMode();
    static constexpr bool IsIncludeBundleData() { return false; }

    // The device's own ID. If the device has none, a random ID, which is kept in the settings.
    static std::string DeviceUniqueID();
    static std::string DeviceDatePattern();
    static std::string DeviceCountryCode();
    // The API level of Android, or 16 if the system doesn't tell it.
    static int GetAndroidSDKVer();
    static bool IsGooglePlaySupport() { return GetAndroidSDKVer() > 15; }
    static bool IsAdMobSupport() { return GetAndroidSDKVer() > 15; }
    static bool IsVideoPlaySupport() { return GetAndroidSDKVer() > 13; }
    static bool IsAndroidReqPermission() { return GetAndroidSDKVer() > 22; }
};
