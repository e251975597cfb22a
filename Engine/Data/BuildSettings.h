// The keys, hosts and other fixed values of a build, from Resources/build.ini. The game's own are
// App().Single<BuildSettings>(); making one needs no application.
#pragma once

#include <map>
#include <string>
#include <string_view>

class BuildSettings
{
public:
    BuildSettings();
    // Lines of "Name = value"; one that starts with "#" is a comment.
    explicit BuildSettings(std::string_view text);

    // Throws std::runtime_error when the build does not set it.
    const std::string& Get(std::string_view name) const;
    // The same, and from now on the log never shows it.
    const std::string& GetSecret(std::string_view name) const;
    // For this run only: this is how the game is pointed at the local server.
    void Set(std::string name, std::string value);

private:
    std::map<std::string, std::string, std::less<>> m_Values;
};
