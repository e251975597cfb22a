#pragma once

#include "Engine/Core/NamedEnum.h"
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
    SystemLanguage language = SystemLanguage::English;
    int screenWidth = 1280;
    int screenHeight = 720;
    // The one private folder for settings and caches.
    std::filesystem::path dataFolder;
};
