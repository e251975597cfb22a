// The keys, hosts and other fixed values of a build, from Resources/build.ini. The game uses
// App().Single<BuildSettings>(), but the class also works without an application.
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

    // Throws std::runtime_error if the build does not set this value.
    const std::string& Get(std::string_view name) const;
    // Whether the build sets this value, and not to an empty text.
    bool Has(std::string_view name) const { return m_Values.contains(name) && !Get(name).empty(); }
    // Like Get, and masks the value in the log from now on.
    const std::string& GetSecret(std::string_view name) const;
    // Changes a value for this run only, for instance to connect the game to the local server.
    void Set(std::string name, std::string value);

private:
    std::map<std::string, std::string, std::less<>> m_Values;
};
