#include "Engine/Device/Links.h"

#include "Engine/Core/Text.h"
#include "Engine/Device/DeviceFacts.h"
#include "Engine/Scene/Application.h"

#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <thread>

bool Links::Open(const std::string& url)
{
    const std::string lower = Text::ToLower(url);
    const bool isWeb = lower.starts_with("http://") || lower.starts_with("https://");
    return isWeb && std::ranges::none_of(url, [](unsigned char c) { return c < ' '; }) && Launch(url);
}

bool Links::Launch(const std::string& url)
{
    std::string opener = App().Device().linkOpener;
    std::string address = url;
    char* const arguments[] = {opener.data(), address.data(), nullptr};
    pid_t child = 0;
    if (opener.empty() || posix_spawnp(&child, opener.c_str(), nullptr, nullptr, arguments, environ) != 0)
        return false;
    // An opener may stay for as long as the browser does.
    std::thread([child] { waitpid(child, nullptr, 0); }).detach();
    return true;
}
