#pragma once

#include <functional>
#include <string>
#include <string_view>

// The log, for any thread. Warnings and errors go to the terminal, the rest too when JADE_LOG is set; a release build
// prints nothing. A warning tells of odd data; an error tells of a fault in the program, and fails a test.
namespace Log
{
enum class Level
{
    Info,
    Warning,
    Error
};

void Info(std::string_view message);
void Warning(std::string_view message);
void Error(std::string_view message);

// From now on this text reads "***" wherever a message holds it.
void Mask(std::string secret);

// Takes every message instead of the terminal; none gives them back to it. Masked texts are forgotten.
using Listener = std::function<void(Level, const std::string&)>;
void Listen(Listener listener);
} // namespace Log
