// Parses texts with the library simdjson. It rejects texts with an invalid character or a number that is too long, and
// reads numbers such as 1e3 differently from what Json.h promises. `Mend` repairs such texts.
#include "Engine/Data/Json.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/Text.h"

#include <simdjson.h>

#include <charconv>

namespace
{
namespace dom = simdjson::dom;

constexpr size_t MOST_DEPTH = 128;

bool IsDigitAndE(const char* two)
{
    return (uint8_t(two[0] - '0') < 10) & ((two[1] | ' ') == 'e');
}

// Whether the text may contain a number with an exponent but without a point, such as 1e3. Sometimes also true if such
// a number only occurs inside a string; then parsing only takes longer.
bool MayHoldBareExponent(std::string_view text)
{
    // The compiler turns a loop of fixed length without branches into a few vector instructions.
    constexpr size_t BLOCK = 64;
    for (size_t start = 0; start + 1 < text.size(); start += BLOCK)
    {
        uint8_t suspect = start + BLOCK >= text.size();
        if (!suspect)
            for (size_t i = 0; i < BLOCK; ++i)
                suspect |= IsDigitAndE(text.data() + start + i);
        for (size_t i = start; suspect && i < start + BLOCK && i + 1 < text.size(); ++i)
        {
            if (!IsDigitAndE(text.data() + i))
                continue;
            const size_t before = text.find_last_not_of("-0123456789", i);
            if (before == std::string_view::npos || Text::Contains(":,[ \t\r\n", text.substr(before, 1)))
                return true;
        }
    }
    return false;
}

// The UTF-16 unit of the \u escape with which the text starts, or 0.
unsigned EscapedUnit(std::string_view text)
{
    unsigned unit = 0;
    if (text.size() >= 6 && text.starts_with("\\u"))
        std::from_chars(text.data() + 2, text.data() + 6, unit, 16);
    return unit;
}

void MendEscape(std::string_view& text, std::string& out)
{
    const auto isHalf = [](std::string_view escape, unsigned first) { return (EscapedUnit(escape) & 0xFC00) == first; };
    const bool pair = isHalf(text, 0xD800) && isHalf(text.substr(6), 0xDC00);
    const bool lone = !pair && (isHalf(text, 0xD800) || isHalf(text, 0xDC00));
    const std::string_view escape = text.substr(0, pair ? 12 : lone ? 6 : 2);
    out += lone ? "\\ufffd" : escape;
    text.remove_prefix(escape.size());
}

// Copies the rest of a string with its closing quote, and repairs broken characters.
void MendString(std::string_view& text, std::string& out)
{
    while (!text.empty())
    {
        if (text[0] == '\\')
        {
            MendEscape(text, out);
            continue;
        }
        const char32_t c = Text::TakeCodePoint(text);
        if (c < ' ')
            out += {'\\', 'u', '0', '0', char('0' + c / 16), "0123456789abcdef"[c % 16]};
        else
            Text::Append(out, c);
        if (c == '"')
            return;
    }
}

// Copies a number, or writes 0 if it can't be read.
void MendNumber(std::string_view& text, std::string& out, std::string_view& unreadable)
{
    const std::string_view number = text.substr(0, text.find_first_not_of("+-.eE0123456789"));
    text.remove_prefix(number.size());
    if (Text::Contains(number, "."))
        out += Text::ParseDouble(number) ? number : "0.0";
    else if (const std::optional<int64_t> whole = Text::ParseLong(number))
        out += std::to_string(*whole);
    else
    {
        out += '0';
        if (unreadable.empty())
            unreadable = number;
    }
}

std::string Mend(std::string_view text)
{
    std::string out;
    std::string_view unreadable;
    while (!text.empty())
    {
        if (text[0] == '-' || Text::IsAsciiDigit(text[0]))
        {
            MendNumber(text, out, unreadable);
            continue;
        }
        out += text[0];
        text.remove_prefix(1);
        if (out.back() == '"')
            MendString(text, out);
    }
    // Log only the first unreadable number, since a text can contain any number of them.
    if (!unreadable.empty())
        Log::Warning("Json: " + std::string(unreadable) + " reads as 0; a decimal needs its point");
    return out;
}

Json ValueOf(dom::element element);

std::vector<Json> ItemsOf(dom::array array)
{
    std::vector<Json> items;
    items.reserve(array.size());
    for (const dom::element item : array)
        items.push_back(ValueOf(item));
    return items;
}

std::vector<Json::Member> MembersOf(dom::object object)
{
    std::vector<Json::Member> members;
    members.reserve(object.size());
    for (const auto [name, value] : object)
        members.push_back({std::string(name), ValueOf(value)});
    return members;
}

Json ValueOf(dom::element element)
{
    switch (element.type())
    {
    case dom::element_type::OBJECT: return Json(MembersOf(element.get_object().value_unsafe()));
    case dom::element_type::ARRAY: return ItemsOf(element.get_array().value_unsafe());
    case dom::element_type::STRING: return element.get_string().value_unsafe();
    case dom::element_type::INT64: return element.get_int64().value_unsafe();
    case dom::element_type::UINT64: return 0;
    case dom::element_type::DOUBLE: return element.get_double().value_unsafe();
    case dom::element_type::BOOL: return element.get_bool().value_unsafe();
    default: return {};
    }
}

std::optional<Json> ParseStrictly(std::string_view text)
{
    dom::parser parser;
    dom::element root;
    if (text.empty() || parser.allocate(text.size(), MOST_DEPTH) || parser.parse(text.data(), text.size()).get(root))
        return std::nullopt;
    return ValueOf(root);
}
} // namespace

std::optional<Json> Json::Parse(std::string_view text)
{
    constexpr std::string_view BYTE_ORDER_MARK = "\xEF\xBB\xBF";
    if (text.starts_with(BYTE_ORDER_MARK))
        text.remove_prefix(BYTE_ORDER_MARK.size());

    if (!MayHoldBareExponent(text))
        if (std::optional<Json> json = ParseStrictly(text))
            return json;
    return ParseStrictly(Mend(text));
}
