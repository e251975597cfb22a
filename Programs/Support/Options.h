#pragma once

#include "Engine/Core/TimeSpan.h"
#include "Engine/Device/DeviceFacts.h"

#include <span>

// What the command line of ./run and ./look says. Programs/Help/options.txt lists the options.
struct Options
{
    // Options such as --size replace values of `facts`. A wrong option throws std::invalid_argument.
    Options(DeviceFacts facts, std::span<const char* const> arguments);

    // Reads a time such as "90s", "8h" or "1.5d". Anything else throws std::invalid_argument.
    static TimeSpan ParseSpan(const std::string& text);

    DeviceFacts device;
    // Whether the command line names the size of the screen.
    bool hasSize = false;
    std::string lord;
    TimeSpan skip;
    // The arguments that are no options.
    std::vector<std::string> words;

private:
    void Take(const std::string& name, const std::string& value);
};
