#include "Engine/Device/Links.h"

#include "Engine/Core/Text.h"
#include "Engine/Device/DeviceFacts.h"
#include "Engine/Scene/Application.h"

#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <thread>

namespace
{
bool HasScheme(const std::string& url, std::initializer_list<std::string> schemes)
{
    const std::string lower = Text::ToLower(url);
    return std::ranges::any_of(schemes, [&](const std::string& scheme) { return lower.starts_with(scheme + "://"); }) &&
           std::ranges::none_of(url, [](unsigned char c) { return c < ' '; });
}
} // namespace

bool Links::Open(const std::string& url)
{
    return HasScheme(url, {"http", "https"}) && Launch(url);
}

bool Links::OpenStorePage(const std::string& url)
{
    return HasScheme(url, {"http", "https", "market", "itms-apps", "onestore", "amzn"}) && Launch(url);
}

bool Links::Launch(const std::string& url)
{
    std::string opener = App().Device().linkOpener;
    std::string address = url;
    char* const arguments[] = {opener.data(), address.data(), nullptr};
    pid_t child = 0;
    if (opener.empty() || posix_spawnp(&child, opener.c_str(), nullptr, nullptr, arguments, environ) != 0)
        return false;
    // A thread waits for the opener to end, since the opener may keep running until the browser is closed.
    std::thread([child] { waitpid(child, nullptr, 0); }).detach();
    return true;
}
