#include "Engine/Core/Text.h"

#include <utf8proc.h>

#include <algorithm>
#include <charconv>
#include <cmath>

namespace
{
int UnitsOf(char32_t c)
{
    return c > 0xFFFF ? 2 : 1;
}

size_t BytesOfUnits(std::string_view text, int units)
{
    std::string_view rest = text;
    while (!rest.empty())
    {
        std::string_view next = rest;
        const int needed = UnitsOf(Text::TakeCodePoint(next));
        if (needed > units)
            break;
        units -= needed;
        rest = next;
    }
    return text.size() - rest.size();
}

std::string Padding(std::string_view text, size_t units, char filler)
{
    return std::string(units - std::min(units, size_t(Text::Length(text))), filler);
}

std::string MapCharacters(std::string_view text, utf8proc_int32_t (*map)(utf8proc_int32_t))
{
    std::string result;
    while (!text.empty())
        Text::Append(result, char32_t(map(utf8proc_int32_t(Text::TakeCodePoint(text)))));
    return result;
}

// The letter in lower case and without its accent. A Hangul syllable stays whole, since its parts are letters, not
// accents.
utf8proc_int32_t PlainLetter(utf8proc_int32_t c)
{
    utf8proc_int32_t parts[4] = {utf8proc_tolower(c)};
    if (c >= 0x80 && !Text::IsHangul(char32_t(c)))
        utf8proc_decompose_char(parts[0], parts, std::ssize(parts), UTF8PROC_DECOMPOSE, nullptr);
    return parts[0];
}

int CompareMapped(std::string_view a, std::string_view b, utf8proc_int32_t (*map)(utf8proc_int32_t))
{
    while (!a.empty() && !b.empty())
    {
        const int first = map(utf8proc_int32_t(Text::TakeCodePoint(a)));
        const int second = map(utf8proc_int32_t(Text::TakeCodePoint(b)));
        if (first != second)
            return first < second ? -1 : 1;
    }
    return int(b.empty()) - int(a.empty());
}

template <class T>
std::optional<T> Parse(std::string_view text)
{
    constexpr std::string_view BLANKS = " \t\r\n";
    text.remove_prefix(std::min(text.find_first_not_of(BLANKS), text.size()));
    text = text.substr(0, text.find_last_not_of(BLANKS) + 1);
    if (text.starts_with('+') && !text.starts_with("+-"))
        text.remove_prefix(1);
    T value{};
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    if (error != std::errc() || end != text.data() + text.size() || !std::isfinite(double(value)))
        return std::nullopt;
    return value;
}
} // namespace

char32_t Text::TakeCodePoint(std::string_view& text)
{
    utf8proc_int32_t c = uint8_t(text[0]);
    utf8proc_ssize_t size = 1;
    if (c >= 0x80)
        size = utf8proc_iterate(reinterpret_cast<const uint8_t*>(text.data()), std::ssize(text), &c);
    text.remove_prefix(size > 0 ? size_t(size) : 1);
    return size > 0 ? char32_t(c) : REPLACEMENT_CHARACTER;
}

void Text::Append(std::string& text, char32_t codePoint)
{
    const bool valid = utf8proc_codepoint_valid(utf8proc_int32_t(codePoint));
    uint8_t bytes[4];
    const auto size = utf8proc_encode_char(utf8proc_int32_t(valid ? codePoint : REPLACEMENT_CHARACTER), bytes);
    text.append(reinterpret_cast<const char*>(bytes), size_t(size));
}

std::u32string Text::Decode(std::string_view text)
{
    std::u32string codePoints;
    while (!text.empty())
        codePoints += TakeCodePoint(text);
    return codePoints;
}

std::string Text::Encode(std::u32string_view codePoints)
{
    std::string text;
    for (const char32_t c : codePoints)
        Append(text, c);
    return text;
}

int Text::Length(std::string_view text)
{
    int units = 0;
    while (!text.empty())
        units += UnitsOf(TakeCodePoint(text));
    return units;
}

std::string Text::Left(std::string_view text, int units)
{
    return std::string(text.substr(0, BytesOfUnits(text, units)));
}

std::string Text::PadLeft(std::string_view text, size_t units, char filler)
{
    return Padding(text, units, filler).append(text);
}

std::string Text::PadRight(std::string_view text, size_t units, char filler)
{
    return std::string(text) + Padding(text, units, filler);
}

std::string Text::Trim(std::string_view text)
{
    size_t begin = text.size();
    size_t end = text.size();
    for (std::string_view rest = text; !rest.empty();)
    {
        const size_t place = text.size() - rest.size();
        if (IsWhiteSpace(TakeCodePoint(rest)))
            continue;
        begin = std::min(begin, place);
        end = text.size() - rest.size();
    }
    return std::string(text.substr(begin, end - begin));
}

std::string Text::ToLower(std::string_view text)
{
    return MapCharacters(text, utf8proc_tolower);
}

std::string Text::ToUpper(std::string_view text)
{
    return MapCharacters(text, utf8proc_toupper);
}

int Text::CompareIgnoringCase(std::string_view a, std::string_view b)
{
    const int order = CompareMapped(a, b, PlainLetter);
    return order != 0 ? order : CompareMapped(a, b, utf8proc_tolower);
}

bool Text::EqualsIgnoringCase(std::string_view a, std::string_view b)
{
    return CompareIgnoringCase(a, b) == 0;
}

bool Text::EqualsIgnoringAccents(std::string_view a, std::string_view b)
{
    const auto map = [](utf8proc_int32_t c)
    {
        const utf8proc_int32_t plain = PlainLetter(c);
        return plain < 0x80 ? plain : utf8proc_tolower(c);
    };
    return CompareMapped(a, b, map) == 0;
}

bool Text::Contains(std::string_view text, std::string_view part)
{
    return text.find(part) != std::string_view::npos;
}

std::vector<std::string> Text::Split(std::string_view text, char separator)
{
    return Split(text, std::string_view(&separator, 1));
}

std::vector<std::string> Text::Split(std::string_view text, std::string_view separator)
{
    std::vector<std::string> parts;
    for (size_t at; !separator.empty() && (at = text.find(separator)) != std::string_view::npos;)
    {
        parts.emplace_back(text.substr(0, at));
        text.remove_prefix(at + separator.size());
    }
    parts.emplace_back(text);
    return parts;
}

std::string Text::Join(const std::vector<std::string>& parts, std::string_view separator)
{
    std::string text;
    for (size_t i = 0; i < parts.size(); ++i)
        text.append(i == 0 ? "" : separator).append(parts[i]);
    return text;
}

std::string Text::Replace(std::string_view text, std::string_view from, std::string_view to)
{
    return Join(Split(text, from), to);
}

std::optional<int> Text::ParseInt(std::string_view text)
{
    return Parse<int>(text);
}

std::optional<int64_t> Text::ParseLong(std::string_view text)
{
    return Parse<int64_t>(text);
}

std::optional<float> Text::ParseFloat(std::string_view text)
{
    return Parse<float>(text);
}

std::optional<double> Text::ParseDouble(std::string_view text)
{
    return Parse<double>(text);
}

bool Text::IsWhiteSpace(char32_t c)
{
    const utf8proc_category_t category = utf8proc_category(utf8proc_int32_t(c));
    return (c >= '\t' && c <= '\r') || c == 0x85 ||
           (category >= UTF8PROC_CATEGORY_ZS && category <= UTF8PROC_CATEGORY_ZP);
}

bool Text::IsWordCharacter(char32_t c)
{
    const utf8proc_category_t category = utf8proc_category(utf8proc_int32_t(c));
    return (category >= UTF8PROC_CATEGORY_LU && category <= UTF8PROC_CATEGORY_MC) || category == UTF8PROC_CATEGORY_ND ||
           category == UTF8PROC_CATEGORY_PC;
}
