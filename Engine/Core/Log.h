#pragma once

#include <functional>
#include <string>
#include <string_view>

// The log, for any thread. Warnings and errors are printed to the terminal, info messages only if the environment
// variable JADE_LOG is set; a release build prints nothing. A warning reports odd data. An error reports a bug in the
// program, and makes a test fail.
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

// Prints "***" in place of this text in all later messages.
void Mask(std::string secret);

// Sends all messages to the listener or, if it is null, to the terminal again. Each call also forgets all texts that
// were given to Mask.
using Listener = std::function<void(Level, const std::string&)>;
void Listen(Listener listener);
} // namespace Log
