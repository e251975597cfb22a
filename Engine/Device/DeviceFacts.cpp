#include "Engine/Device/DeviceFacts.h"

#include "Engine/Core/Text.h"
#include "Engine/Scene/Application.h"

#include <chrono>
#include <cstdlib>
#include <ctime>

namespace
{
// The two-letter code of each language, in the order of SystemLanguage.
constexpr std::string_view LANGUAGE_CODES = "af ar eu be bg ca zh cs da nl en et fo fi fr de el he hu is id it ja ko "
                                            "lv lt nb pl pt ro ru sr sk sl es sv th tr uk vi ";

// The first of these variables that is not empty.
std::string Environment(std::initializer_list<const char*> names)
{
    for (const char* name : names)
        if (const char* value = std::getenv(name); value && *value)
            return value;
    return "";
}

// The language and the country in a locale's name, such as "ko_KR.UTF-8". Only the name is parsed, so the locale need
// not be installed.
struct Locale
{
    explicit Locale(const char* category)
    {
        const std::string name = Environment({"LC_ALL", category, "LANG"});
        const std::vector<std::string> parts = Text::Split(name.substr(0, name.find_first_of(".@")), '_');
        language = parts[0];
        country = parts.size() > 1 && parts[1].size() == 2 ? parts[1] : "";
    }

    SystemLanguage Language() const
    {
        if (language == "zh")
            return country == "TW" || country == "HK" ? SystemLanguage::ChineseTraditional
                                                      : SystemLanguage::ChineseSimplified;
        return DeviceFacts::LanguageOf(language);
    }

    std::string DatePattern() const
    {
        if (country.empty())
            return "";
        if (Text::Contains("CA CN HU JP KR LT SE TW", country))
            return "yyyy-MM-dd";
        return Text::Contains("PH US", country) ? "MM/dd/yyyy" : "dd/MM/yyyy";
    }

    std::string language;
    std::string country;
};

TimeSpan ZoneOffset()
{
    const time_t now = time(nullptr);
    tm local{};
    tzset();
    localtime_r(&now, &local);
    return TimeSpan::FromSeconds(double(local.tm_gmtoff));
}

std::filesystem::path UserDataFolder()
{
    const std::filesystem::path chosen = Environment({"XDG_DATA_HOME"});
    return chosen.is_absolute() ? chosen : std::filesystem::path(Environment({"HOME"})) / ".local/share";
}
} // namespace

DateTime DeviceFacts::UtcNow() const
{
    if (utcAtStart)
        return utcAtStart->AddSeconds(App().Time().Now(Clock::Real));
    const std::chrono::duration<double> sinceEpoch = std::chrono::system_clock::now().time_since_epoch();
    return DateTime::FromUnixSeconds(sinceEpoch.count());
}

void DeviceFacts::SetLocalNow(DateTime time)
{
    utcAtStart = (time - utcOffset).AddSeconds(-App().Time().Now(Clock::Real));
}

SystemLanguage DeviceFacts::LanguageOf(const std::string& code)
{
    const size_t place = code.size() == 2 ? LANGUAGE_CODES.find(code + ' ') : std::string_view::npos;
    return place == std::string_view::npos ? SystemLanguage::Unknown : SystemLanguage(place / 3);
}

DeviceFacts DeviceFacts::OfThisMachine(std::string_view folderName)
{
    const Locale messages("LC_MESSAGES");
    return {.dataFolder = UserDataFolder() / folderName,
            .systemText = "Linux",
            .language = messages.Language(),
            .country = messages.country,
            .datePattern = Locale("LC_TIME").DatePattern(),
            .linkOpener = Environment({"DISPLAY", "WAYLAND_DISPLAY"}).empty() ? "" : "xdg-open",
            .utcOffset = ZoneOffset()};
}
