// Operations on UTF-8 texts. They give the same result on every machine, whatever its locale.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace Text
{
inline constexpr char32_t REPLACEMENT_CHARACTER = 0xFFFD;

// Removes the first character from a text that is not empty, and returns it. An invalid UTF-8 byte becomes U+FFFD.
char32_t TakeCodePoint(std::string_view& text);
void Append(std::string& text, char32_t codePoint);
std::u32string Decode(std::string_view text);
std::string Encode(std::u32string_view codePoints);

// The length in UTF-16 units. The length limits of text fields use the same unit.
int Length(std::string_view text);
// The first `units` UTF-16 units, or one less if the last one is half of a surrogate pair.
std::string Left(std::string_view text, int units);
std::string PadLeft(std::string_view text, size_t units, char filler = ' ');
std::string PadRight(std::string_view text, size_t units, char filler = ' ');

// Removes white space, of any script, at both ends.
std::string Trim(std::string_view text);
std::string ToLower(std::string_view text);
std::string ToUpper(std::string_view text);

// Compares names alphabetically: negative if `a` comes first, 0 if they are equal, else positive. Case doesn't count.
// An accented letter comes right after the plain one.
int CompareIgnoringCase(std::string_view a, std::string_view b);
bool EqualsIgnoringCase(std::string_view a, std::string_view b);
// Ignores case and the accents of Latin letters. Marks in other scripts count, since they make a different letter, as
// in Japanese.
bool EqualsIgnoringAccents(std::string_view a, std::string_view b);
bool Contains(std::string_view text, std::string_view part);

// Keeps empty parts, so an empty text has one part.
std::vector<std::string> Split(std::string_view text, char separator);
std::vector<std::string> Split(std::string_view text, std::string_view separator);
std::string Join(const std::vector<std::string>& parts, std::string_view separator);
std::string Replace(std::string_view text, std::string_view from, std::string_view to);

// These four read the whole text as a number. A sign is allowed, and so is white space before and after the number.
// They return nullopt if the text is no number, or if the number is out of range.
std::optional<int> ParseInt(std::string_view text);
std::optional<int64_t> ParseLong(std::string_view text);
std::optional<float> ParseFloat(std::string_view text);
std::optional<double> ParseDouble(std::string_view text);

bool IsWhiteSpace(char32_t c);
// A letter, digit, accent or underscore of any script.
bool IsWordCharacter(char32_t c);

constexpr bool IsAsciiDigit(char32_t c)
{
    return c >= '0' && c <= '9';
}

constexpr bool IsAsciiLetter(char32_t c)
{
    return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z');
}

constexpr bool IsHangul(char32_t c)
{
    return c >= 0xAC00 && c <= 0xD7AF;
}

// Hiragana or Katakana.
constexpr bool IsKana(char32_t c)
{
    return c >= 0x3040 && c <= 0x30FF;
}

constexpr bool IsHan(char32_t c)
{
    return c >= 0x4E00 && c <= 0x9FFF;
}
} // namespace Text
