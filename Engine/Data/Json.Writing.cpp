#include "Engine/Data/Json.h"
#include "Engine/Core/Text.h"

#include <charconv>
#include <cmath>

namespace
{
void WriteUnit(std::string& out, char32_t unit)
{
    out += "\\u";
    for (int shift = 12; shift >= 0; shift -= 4)
        out += "0123456789abcdef"[(unit >> shift) & 15];
}

void WriteString(std::string& out, std::string_view text)
{
    constexpr std::u32string_view ESCAPED = U"\"\\\b\f\n\r\t";
    out += '"';
    while (!text.empty())
    {
        const char32_t c = Text::TakeCodePoint(text);
        if (c >= ' ' && c <= '~' && c != '"' && c != '\\')
            out += char(c);
        else if (const size_t escape = ESCAPED.find(c); escape != std::u32string_view::npos)
            out += {'\\', "\"\\bfnrt"[escape]};
        else if (c <= 0xFFFF)
            WriteUnit(out, c);
        else
        {
            WriteUnit(out, 0xD800 + ((c - 0x10000) >> 10));
            WriteUnit(out, 0xDC00 + (c & 0x3FF));
        }
    }
    out += '"';
}

// Writes no exponent and always a point, since the reader takes a number without a point for an integer.
void WriteDecimal(std::string& out, double value)
{
    if (!std::isfinite(value))
    {
        out += "null";
        return;
    }
    char digits[400];
    const std::string_view text(digits, std::to_chars(digits, std::end(digits), value, std::chars_format::fixed).ptr);
    out.append(text).append(Text::Contains(text, ".") ? "" : ".0");
}

void Write(std::string& out, const Json& json);

void Write(std::string& out, const Json::Member& member)
{
    WriteString(out, member.name);
    out += ':';
    Write(out, member.value);
}

template <class T>
void WriteAll(std::string& out, char open, const std::vector<T>& parts, char close)
{
    out += open;
    for (const T& part : parts)
    {
        if (&part != parts.data())
            out += ',';
        Write(out, part);
    }
    out += close;
}

void Write(std::string& out, const Json& json)
{
    switch (json.GetKind())
    {
    case Json::Kind::Null: out += "null"; break;
    case Json::Kind::Bool: out += json.AsBool() ? "true" : "false"; break;
    case Json::Kind::Integer: out += std::to_string(json.AsLong()); break;
    case Json::Kind::Decimal: WriteDecimal(out, json.AsDouble()); break;
    case Json::Kind::String: WriteString(out, json.AsString()); break;
    case Json::Kind::List: WriteAll(out, '[', json.Items(), ']'); break;
    case Json::Kind::Object: WriteAll(out, '{', json.Members(), '}'); break;
    }
}
} // namespace

std::string Json::ToText() const
{
    std::string text;
    Write(text, *this);
    return text;
}
