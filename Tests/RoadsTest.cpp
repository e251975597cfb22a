// Runs each script in Tests/Roads/. A script plays a part of the game as a player does: it taps, drags and types.
// With JADE_FRAMES=5 the game runs at five frames a second, as on a slow phone.

#include "Engine/Core/Log.h"
#include "Engine/Core/Text.h"
#include "Engine/Data/BuildSettings.h"
#include "Engine/Data/Resources.h"
#include "Engine/Device/DeviceFacts.h"
#include "Engine/Scene/Application.h"
#include "Programs/Support/GameRun.h"
#include "Programs/Support/Script.h"

#include <fstream>
#include <gtest/gtest.h>

namespace
{
std::filesystem::path RoadsFolder()
{
    return std::filesystem::canonical(Resources::Folder()).parent_path() / "Tests/Roads";
}

std::vector<std::string> Roads()
{
    std::set<std::string> names;
    for (const auto& file : std::filesystem::directory_iterator(RoadsFolder()))
        names.insert(file.path().stem());
    return {names.begin(), names.end()};
}

struct Road : testing::TestWithParam<std::string>
{
    Road()
    {
        Log::Listen(
            [](Log::Level level, const std::string& message)
            {
                EXPECT_NE(level, Log::Level::Error) << message;
                // The client reads a missing value as 0 (ReplyReading.h): a rule that forgets the diamonds would empty
                // the purse.
                EXPECT_FALSE(message.starts_with("JsonUtil::GetSafeObjectValue")) << message;
            });
    }
    ~Road() override { Log::Listen({}); }
};

TEST_P(Road, LeadsToItsEnd)
{
    const char* frames = std::getenv("JADE_FRAMES");
    GameRun run({.frameRate = frames ? std::stof(frames) : 60});
    // An operator's build.ini names his hosts, but no test may play there.
    App().Single<BuildSettings>().Set("ConfigHost", "");
    std::ifstream script(RoadsFolder() / (GetParam() + ".look"));
    std::ostringstream unread;
    PlayScript(script, unread, &run);
}

INSTANTIATE_TEST_SUITE_P(, Road, testing::ValuesIn(Roads()),
                         [](const auto& test) { return Text::Replace(test.param, "-", "_"); });
} // namespace
