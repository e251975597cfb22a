#pragma once
// The constants of the game. What differs from build to build (hosts, keys, identifiers) is in Resources/build.ini.

#include "Engine/Device/SystemLanguage.h"
#include "Engine/Scene/Camera.h"
#include "Project/Data/GLEnum/Application.h"

namespace GLConst
{
inline constexpr std::string_view CLIENT_VERSION = "Ver.1.0.36";
inline constexpr SystemLanguage DEFAULT_LANGUAGE = SystemLanguage::English;
inline constexpr int TEST_SERVER_ID = 99; // servers with this ID or a higher one are test servers
inline constexpr bool IS_TEST = false;
inline constexpr std::string_view URL_SCHEME = "voreljadecrown";
inline constexpr std::string_view SERVERDESC_FILENAME = "Server_{0}.xml";      // {0}: the language
inline constexpr std::string_view LANGUAGE_FILENAME = "JadeCrown_{0}_{1}.xml"; // {0}: the version, {1}: the language

inline constexpr GLEnum::Publisher GAME_PUBLISHER = GLEnum::Publisher::None;
inline constexpr GLEnum::MarketType CLIENT_MARKET_IOS = GLEnum::MarketType::AppleStore;
inline constexpr GLEnum::MarketType CLIENT_MARKET_ANDROID = GLEnum::MarketType::GooglePlay;
inline constexpr GLEnum::MarketType CLIENT_MARKET_WINDOWS = GLEnum::MarketType::None;

inline constexpr int TARGET_FRAME_RATE_LOW = 15;
inline constexpr int TARGET_FRAME_RATE_MID = 30;
inline constexpr int TARGET_FRAME_RATE_HIGH = 60;
inline constexpr bool ANIM_IGNORE_TIMESCALE = false;
inline constexpr bool POPUP_IGNORE_TIMESCALE = true;
inline constexpr float CAMSIZE_TO_PIXEL_COEF = 2;
inline constexpr float RES_RATIO_MINIMUM = Camera::NARROWEST_RATIO;
inline constexpr float RES_RATIO_MAXIMUM = Camera::WIDEST_RATIO;
inline constexpr float TIME_UI_UPDATE_INVERVAL = 1; // seconds

inline constexpr int SKILL_SLOT_COUNT = 4;

// The game's package name, by which app stores identify the game. If the device doesn't report a package name, returns
// the one in the build settings.
std::string PackageIdentifier();

// Compares the numbers in the two versions: negative if `a` is older, 0 if they are equal, positive if `a` is newer.
// "Ver.1.0.9" is older than "Ver.1.0.36".
int CompareVersions(std::string_view a, std::string_view b);
} // namespace GLConst
