#include "Project/Global/Managers/LocalString/StringUtil.h"

#include "Engine/Core/Format.h"
#include "Project/Global/Managers/LocalString/LocalStringManager.h"

namespace StringUtil
{
namespace
{
constexpr std::string_view COLOR_END = "[-]";
constexpr size_t HEX_DIGITS = 6;

// The length of a coloured part "[RRGGBB]...[-]" at the start of the text. 0 if there is none, or if it doesn't end on
// the first line.
size_t LengthOfColorRun(std::string_view text)
{
    if (text.size() < HEX_DIGITS + 2 || text[0] != '[' || text[HEX_DIGITS + 1] != ']' ||
        !Color::Parse(text.substr(1, HEX_DIGITS)))
        return 0;
    const size_t end = text.substr(0, text.find('\n')).find(COLOR_END);
    return end == std::string_view::npos ? 0 : end + COLOR_END.size();
}
} // namespace

std::string GetPercentSimbol()
{
    return "%";
}

std::string GetLineFeedSimbol()
{
    return "\n";
}

std::string GetNoInfoSimbol()
{
    return "-";
}

std::string GetDelimiterSimbol(bool withSpace)
{
    const std::string colon = LocalStringMgr().Language() == SystemLanguage::Spanish ? ":" : " :";
    return colon + (withSpace ? " " : "");
}

std::string GetColorToHexString(Color color)
{
    return Format("{0:X2}{1:X2}{2:X2}", color.r, color.g, color.b);
}

std::string WidgetColorStartSimbol(Color color)
{
    return Format("[c][{0}]", GetColorToHexString(color));
}

std::string WidgetColorEndSimbol()
{
    return "[-][/c]";
}

std::string Colored(Color color, std::string_view text)
{
    return WidgetColorStartSimbol(color).append(text) + WidgetColorEndSimbol();
}

std::string ProcessWidgetText(std::string_view source)
{
    std::string text;
    while (!source.empty())
    {
        const size_t run = LengthOfColorRun(source);
        if (run > 0)
            text.append("[c]").append(source.substr(0, run)).append("[/c]");
        else
            text += source.front();
        source.remove_prefix(std::max<size_t>(run, 1));
    }
    return text;
}

std::string GetWidgetColorStartRegexpPattern()
{
    return R"(\[[a-fA-F0-9]{6}\])";
}

std::string GetWidgetColorEndRegexpPattern()
{
    return R"(\[\-\])";
}
} // namespace StringUtil
