#include "LocalServer/DataFiles.h"

#include "Engine/Core/Format.h"
#include "Engine/Data/Files.h"
#include "Engine/Data/Resources.h"

#include <algorithm>

namespace LocalServer
{
namespace
{
constexpr std::string_view BLANKS = " \t\r\n";
// Some editors write it at the start of a file.
constexpr std::string_view BYTE_ORDER_MARK = "\xEF\xBB\xBF";

// Removes this many characters and the blanks behind them. Returns false if there is nothing to remove.
bool Take(std::string_view& text, size_t length)
{
    text.remove_prefix(length);
    text.remove_prefix(std::min(text.find_first_not_of(BLANKS), text.size()));
    return length > 0;
}

bool TakeMark(std::string_view& text, char mark)
{
    return Take(text, text.starts_with(mark));
}

// Removes the string, number or word at the start of the text. Returns false if it is wrong.
bool TakePlain(std::string_view& text)
{
    size_t end = text.find_first_of(" \t\r\n,:[]{}\"");
    if (text.starts_with('"'))
    {
        end = 1;
        while (end < text.size() && text[end] != '"' && text[end] != '\n')
            end += text[end] == '\\' ? 2 : 1;
        ++end;
    }
    const std::string_view plain = text.substr(0, end);
    return Json::Parse(plain) && Take(text, plain.size());
}

// Removes the value at the start of the text. If there is a mistake in it, returns false, and the text begins there.
bool TakeValue(std::string_view& text)
{
    const bool isObject = TakeMark(text, '{');
    if (!isObject && !TakeMark(text, '['))
        return TakePlain(text);
    const char end = isObject ? '}' : ']';
    if (TakeMark(text, end))
        return true;
    do
    {
        const bool hasKey = !isObject || (text.starts_with('"') && TakePlain(text) && TakeMark(text, ':'));
        if (!hasKey || !TakeValue(text))
            return false;
    } while (TakeMark(text, ','));
    return TakeMark(text, end);
}
} // namespace

std::string LinesOfMistake(std::string_view json)
{
    std::string_view rest = json;
    Take(rest, rest.starts_with(BYTE_ORDER_MARK) ? BYTE_ORDER_MARK.size() : 0);
    TakeValue(rest);
    const std::string_view correct = json.substr(0, json.size() - rest.size());
    const auto lineAt = [&](size_t place) { return 1 + std::ranges::count(correct.substr(0, place), '\n'); };
    const auto first = lineAt(correct.find_last_not_of(BLANKS) + 1);
    const auto last = lineAt(correct.size());
    return first == last ? Format("line {0}", last) : Format("line {0} or {1}", first, last);
}

std::optional<Json> FindData(const std::string& path)
{
    const std::optional<Bytes> text = ReadFile(Resources::Folder().parent_path() / "LocalServer" / path);
    if (!text)
        return std::nullopt;
    std::optional<Json> data = Json::Parse(*text);
    if (!data)
        throw JsonError(Format("LocalServer/{0} is no JSON: see {1}", path, LinesOfMistake(*text)));
    return data;
}

Json ReadData(const std::string& path)
{
    std::optional<Json> data = FindData(path);
    if (!data)
        throw JsonError("LocalServer/" + path + " is missing");
    return std::move(*data);
}

const std::string& InLanguage(const Json& texts, std::string_view language)
{
    return texts[texts.Has(language) ? language : "English"].AsString();
}
} // namespace LocalServer
