#pragma once

#include "Engine/Core/DateTime.h"
#include "Engine/Device/SystemLanguage.h"

#include <filesystem>

NAMED_ENUM(Platform, Other, Android, IPhone);

// What the application knows about its device. A test can change the values to imitate any device.
struct DeviceFacts
{
    Platform platform = Platform::Other;
    // The name of the app store, such as "GooglePlay", or "" for none.
    std::string market;
    std::string packageName;
    int screenWidth = 1280;
    int screenHeight = 720;
    // Frames per second when a script or a test runs the game without a window.
    float frameRate = 60;
    // The application's private folder, which contains all settings and caches.
    std::filesystem::path dataFolder;

    // The name of the operating system. On Android it contains "API-" and the API level.
    std::string systemText;
    SystemLanguage language = SystemLanguage::English;
    // The country code in two capital letters, or "".
    std::string country;
    // "" when the device has none. Whoever knows this ID can sign in as the device's guest, so only the game's own
    // servers may get it.
    std::string deviceID;
    // The ID in Android's settings (ANDROID_ID), or "" on other systems. The cross-promotion service gets it, so
    // `deviceID` must be neither this ID nor derived from it.
    std::string androidID;
    // The user's date format, such as "dd/MM/yyyy", or "".
    std::string datePattern;
    // The program that opens web addresses, or "" if there is none.
    std::string linkOpener;

    TimeSpan utcOffset;
    // If set, UtcNow starts from this time and advances with the application's real time, instead of reading the
    // system's clock.
    std::optional<DateTime> utcAtStart;

    DateTime UtcNow() const;
    DateTime LocalNow() const { return UtcNow() + utcOffset; }
    void SetLocalNow(DateTime time);

    // Finds a language by its two-letter code, such as "ko". Any other text gives Unknown.
    static SystemLanguage LanguageOf(const std::string& code);
    // Describes this Linux machine, from its environment variables. `folderName` is the name of `dataFolder`, which
    // normally lies in ~/.local/share.
    static DeviceFacts OfThisMachine(std::string_view folderName);
};
