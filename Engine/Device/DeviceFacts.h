#pragma once

#include "Engine/Core/DateTime.h"
#include "Engine/Device/SystemLanguage.h"

#include <filesystem>

NAMED_ENUM(Platform, Other, Android, IPhone);

// What the application is told about its device when it starts. Each is a plain value, so every branch of the game
// can be run anywhere.
struct DeviceFacts
{
    Platform platform = Platform::Other;
    // The name of the market, such as "GooglePlay"; "" for none.
    std::string market;
    std::string packageName;
    int screenWidth = 1280;
    int screenHeight = 720;
    // How many frames a second it draws, where they are stepped by hand.
    float frameRate = 60;
    // The one private folder for settings and caches.
    std::filesystem::path dataFolder;

    // Names the system; on Android it holds "API-" and the level.
    std::string systemText;
    SystemLanguage language = SystemLanguage::English;
    // Two capitals, or "".
    std::string country;
    // "" when the device has none.
    std::string deviceID;
    // How its owner writes a date, such as "dd/MM/yyyy"; or "".
    std::string datePattern;
    // The program that is handed web addresses; "" when there is none.
    std::string linkOpener;

    TimeSpan utcOffset;
    // When set, the clock runs on from here by the application's real time, and the machine's is not asked.
    std::optional<DateTime> utcAtStart;

    DateTime UtcNow() const;
    DateTime LocalNow() const { return UtcNow() + utcOffset; }
    void SetLocalNow(DateTime time);

    // By its two letters, such as "ko"; Unknown for any other text.
    static SystemLanguage LanguageOf(const std::string& code);
    // This Linux machine, by its environment. The data folder is the one of this name among the user's own.
    static DeviceFacts OfThisMachine(std::string_view folderName);
};
