/*
 * Sends messages of every level through Write, which masks the secrets and then calls the listener
 * or Print. One mutex guards the secrets, the listener and the last printed message.
 */
#include "Engine/Core/Log.h"

#include <cstdio>
#include <cstdlib>
#include <mutex>
#include <set>

namespace Log
{
namespace
{
std::mutex mutex;
std::set<std::string> secrets;
Listener currentListener;

void Print([[maybe_unused]] Level level, [[maybe_unused]] const std::string& message)
{
#ifndef JADE_RELEASE
    static const bool verbose = std::getenv("JADE_LOG") != nullptr;
    static constexpr const char* HEADS[] = {"", "warning: ", "error: "};
    // The last printed message. A warning or error that repeats it is not printed, since a fault in a loop could
    // otherwise fill the terminal.
    static std::string last;
    if (level == Level::Info ? !verbose : message == last)
        return;
    std::fprintf(stderr, "%s%s\n", HEADS[static_cast<int>(level)], message.c_str());
    last = message;
#endif
}

void Write(Level level, std::string message)
{
    // Stays locked while the listener runs, so a listener must not call the log itself.
    const std::lock_guard lock(mutex);
    for (const std::string& secret : secrets)
        for (size_t at = message.find(secret); at != std::string::npos; at = message.find(secret, at + 3))
            message.replace(at, secret.size(), "***");
    if (currentListener)
        currentListener(level, message);
    else
        Print(level, message);
}
} // namespace

void Info(std::string_view message)
{
    Write(Level::Info, std::string(message));
}

void Warning(std::string_view message)
{
    Write(Level::Warning, std::string(message));
}

void Error(std::string_view message)
{
    Write(Level::Error, std::string(message));
}

void Mask(std::string secret)
{
    const std::lock_guard lock(mutex);
    // An empty text would be found at every position, and the loop in Write would never finish.
    if (!secret.empty())
        secrets.insert(std::move(secret));
}

void Listen(Listener listener)
{
    const std::lock_guard lock(mutex);
    currentListener = std::move(listener);
    secrets.clear();
}
} // namespace Log
