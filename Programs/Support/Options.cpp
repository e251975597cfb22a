#include "Programs/Support/Options.h"

#include "Engine/Core/Text.h"
#include "Engine/Data/Settings.h"
#include "LocalServer/Acts/Lords.h"

#include <stdexcept>

namespace fs = std::filesystem;

namespace
{
constexpr int SMALLEST_SIDE = 120;
constexpr int LARGEST_SIDE = 8192;

std::pair<int, int> ParseSize(const std::string& text)
{
    const std::vector<std::string> sides = Text::Split(text, 'x');
    const int width = Text::ParseInt(sides.front()).value_or(0);
    const int height = Text::ParseInt(sides.back()).value_or(0);
    if (sides.size() != 2 || std::min(width, height) < SMALLEST_SIDE || std::max(width, height) > LARGEST_SIDE)
        throw std::invalid_argument(text + " is no size of a screen, such as 1280x720");
    return {width, height};
}

SystemLanguage ParseLanguage(const std::string& code)
{
    const SystemLanguage language = DeviceFacts::LanguageOf(code);
    if (language == SystemLanguage::Unknown)
        throw std::invalid_argument(code + " is no code of a language, such as en or ko");
    return language;
}

// Whether this game has saved data in the folder.
bool IsOfTheGame(const fs::path& folder)
{
    for (const char* file : {"LocalServer/World.json", "LocalServer/World.json.lock", "BuildingCodeData.bytes"})
        if (fs::exists(folder / file))
            return true;
    // There may be only a settings file. It is this game's if it has this key.
    return Text::Contains(Files(folder).Read(Settings::FILE_NAME).value_or(""), "\"LastServerID\"");
}

// Returns the folder for the game's data. If the named folder is already used for something else, returns a subfolder,
// since the game would overwrite files that have the same names as its own.
fs::path ParseFolder(const std::string& name)
try
{
    fs::path folder = fs::absolute(name);
    while (fs::exists(folder) && fs::directory_iterator(folder) != fs::directory_iterator() && !IsOfTheGame(folder))
        folder /= "jade-crown";
    return folder;
}
catch (const fs::filesystem_error& error)
{
    throw std::invalid_argument(name + " can't hold the game: " + error.code().message());
}

std::string ParseLord(const std::string& name)
{
    LocalServer::DescriptionOf(name);
    return name;
}
} // namespace

Options::Options(DeviceFacts facts, std::span<const char* const> arguments) : device(std::move(facts))
{
    const fs::path usualFolder = device.dataFolder;
    for (size_t at = 0; at < arguments.size(); ++at)
    {
        const std::string argument = arguments[at];
        if (!argument.starts_with("--"))
            words.push_back(argument);
        else
            Take(argument, ++at < arguments.size() ? arguments[at] : "");
    }
    if (!lord.empty() && !usualFolder.empty() && device.dataFolder == usualFolder)
        device.dataFolder += "-" + lord;
}

TimeSpan Options::ParseSpan(const std::string& text)
{
    constexpr double TEN_YEARS = 3650.0 * 86400;
    const std::map<std::string, double> units = {{"s", 1}, {"m", 60}, {"h", 3600}, {"d", 86400}};
    char* rest = nullptr;
    const double count = std::strtod(text.c_str(), &rest);
    const auto unit = units.find(rest);
    if (unit == units.end() || !(count > 0 && count * unit->second <= TEN_YEARS))
        throw std::invalid_argument(text + " is no length of time, such as 90s, 20m, 8h or 2d");
    return TimeSpan::FromSeconds(count * unit->second);
}

void Options::Take(const std::string& name, const std::string& value)
{
    const std::map<std::string, std::function<void()>> options = {
        {"--size", [&] { std::tie(device.screenWidth, device.screenHeight) = ParseSize(value), hasSize = true; }},
        {"--language", [&] { device.language = ParseLanguage(value); }},
        {"--market", [&] { device.market = value; }},
        {"--data", [&] { device.dataFolder = ParseFolder(value); }},
        {"--lord", [&] { lord = ParseLord(value); }},
        {"--skip", [&] { skip = ParseSpan(value); }},
    };
    const auto option = options.find(name);
    if (option == options.end())
        throw std::invalid_argument("there is no option " + name + "; --help lists them");
    if (value.empty())
        throw std::invalid_argument(name + " needs a value");
    option->second();
}
