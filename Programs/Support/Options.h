#pragma once

#include "Engine/Core/TimeSpan.h"
#include "Engine/Device/DeviceFacts.h"

#include <span>

// What the command line of ./run and ./look says.
struct Options
{
    static constexpr const char* HELP = R"(Options:
  --size 1280x720       the screen, in pixels
  --language en         the device's language, by its two letters
  --market GooglePlay   the market that the game came from
  --data DIR            where settings, caches and the local server's world are kept
  --lord veteran        what a new lord starts as: new, settled, veteran or transmitting; each has its own game
  --skip 8h             moves the local server's clock ahead for good, by so many s, m, h or d
)";

    // Changes these facts by the options among the arguments. A wrong one throws std::invalid_argument.
    Options(DeviceFacts facts, std::span<const char* const> arguments);

    // Such as "90s", "8h" or "1.5d". Anything else throws std::invalid_argument.
    static TimeSpan ParseSpan(const std::string& text);

    DeviceFacts device;
    std::string lord;
    TimeSpan skip;
    // The arguments that are no options.
    std::vector<std::string> words;
    bool wantsHelp = false;

private:
    void Take(const std::string& name, const std::string& value);
};
