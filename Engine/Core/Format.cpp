/*
 * Builds text from a pattern with numbered placeholders. TryFormatList walks the pattern from
 * brace to brace and passes the inside of each placeholder to Fill, which picks the argument, has
 * PrintAs format it and pads the result. Decimal numbers become digits first: DigitsOf makes them,
 * RoundAway cuts them to the wanted places, and Print adds zeros, commas, point and sign. A
 * nullopt from a step ends the whole attempt, and FormatList turns it into a warning.
 */
#include "Engine/Core/Format.h"

#include "Engine/Core/Log.h"
#include "Engine/Core/Numbers.h"
#include "Engine/Core/Text.h"

#include <algorithm>
#include <charconv>
#include <cmath>

namespace
{
// Limits for placeholders such as {0,12:N2}, so that a mistake in a translation can't produce a huge text.
constexpr int MOST_PLACES = 99;
constexpr int MOST_WIDTH = 999;

// Whole digits are filled up with zeros to leastWhole. The fraction is rounded to mostFraction
// digits, then loses trailing zeros until leastFraction are left, so leastFraction must not exceed
// mostFraction.
struct NumberShape
{
    size_t leastWhole = 1;
    size_t leastFraction = 0;
    size_t mostFraction = 0;
    bool grouped = false;
};

// A number as decimal digits, of which the first `whole` stand before the point.
struct Digits
{
    std::string text;
    size_t whole = 0;
};

// Drops the sign, which Print adds again. The number must be finite.
Digits DigitsOf(const AnyValue& number)
{
    if (number.IsInteger())
    {
        // Cuts the minus sign from the text instead of negating the number, since the smallest
        // integer has no positive counterpart.
        const std::string text = std::to_string(number.AsInteger()).substr(number.AsInteger() < 0);
        return {text, text.size()};
    }
    // Removes the error of the binary value: 2.675 is stored as 2.67499999..., but must later be rounded up to 2.68.
    const int precision = number.GetKind() == AnyValue::Kind::Float ? FLOAT_DIGITS : DOUBLE_DIGITS;
    const auto [mantissa, exponent] = SignificantDigits(std::abs(number.AsDouble()), precision);
    std::string text = std::to_string(mantissa);
    if (exponent >= 0)
        return {text + std::string(size_t(exponent), '0'), text.size() + size_t(exponent)};
    const auto fraction = size_t(-exponent);
    // Makes room for zeros after the point: mantissa 500 with exponent -4 becomes "0500" with no
    // whole digits, which is 0.0500.
    if (text.size() < fraction)
        text.insert(0, fraction - text.size(), '0');
    return {text, text.size() - fraction};
}

// Leaves exactly `fraction` digits after the point, and adds zeros if there are fewer. With one
// place, 9.96 is cut to "99", the 6 carries through both nines, and the result is "100" with two
// whole digits: 10.0.
void RoundAway(Digits& digits, size_t fraction)
{
    const size_t kept = digits.whole + fraction;
    // Must be read before the resize, which removes this digit.
    bool carry = kept < digits.text.size() && digits.text[kept] >= '5';
    digits.text.resize(kept, '0');
    for (size_t i = kept; carry && i-- > 0;)
    {
        carry = digits.text[i] == '9';
        digits.text[i] = carry ? '0' : char(digits.text[i] + 1);
    }
    // The carry has passed the first digit, or no digit was kept: 0.7 without places becomes 1.
    if (carry)
    {
        digits.text.insert(0, 1, '1');
        ++digits.whole;
    }
}

std::string Print(const AnyValue& number, const NumberShape& shape)
{
    Digits digits = DigitsOf(number);
    RoundAway(digits, shape.mostFraction);
    const size_t firstDigit = digits.text.find_first_not_of('0');

    // Without a digit other than 0, firstDigit is npos and the whole part becomes empty.
    // leastWhole then decides whether a 0 is printed.
    std::string whole = digits.text.substr(0, digits.whole).erase(0, firstDigit);
    if (whole.size() < shape.leastWhole)
        whole.insert(0, shape.leastWhole - whole.size(), '0');
    // Goes from right to left, so that a new comma doesn't shift the places still to come:
    // 1234567, 1234,567, 1,234,567.
    for (size_t i = whole.size(); shape.grouped && i > 3; i -= 3)
        whole.insert(i - 3, 1, ',');

    std::string fraction = digits.text.substr(digits.whole);
    while (fraction.size() > shape.leastFraction && fraction.back() == '0')
        fraction.pop_back();

    // Looks at the rounded digits, so that -0.004 with two places prints 0.00 and not -0.00.
    const bool negative = number.AsDouble() < 0 && firstDigit != std::string::npos;
    return (negative ? "-" : "") + whole + (fraction.empty() ? "" : ".") + fraction;
}

// For "#,##0.0#" this gives at least one whole digit, one to two fraction digits, and grouping.
// Every place after the first 0 of the whole part counts as required, but commas don't.
NumberShape ShapeOfPicture(std::string_view picture)
{
    const std::string_view whole = picture.substr(0, picture.find('.'));
    const std::string_view fraction = picture.substr(std::min(whole.size() + 1, picture.size()));
    const std::string_view padded = whole.substr(std::min(whole.find('0'), whole.size()));
    return {.leastWhole = padded.size() - size_t(std::ranges::count(padded, ',')),
            .leastFraction = fraction.rfind('0') + 1,
            .mostFraction = fraction.size(),
            .grouped = whole.find(',') != std::string_view::npos};
}

// A negative number prints as its 64-bit two's complement, so -1 gives sixteen F. That is also the
// longest result, and it fills the buffer exactly.
std::string PrintHex(int64_t number, size_t places)
{
    char digits[16];
    const std::string text(digits, std::to_chars(digits, std::end(digits), uint64_t(number), 16).ptr);
    return Text::PadLeft(Text::ToUpper(text), places, '0');
}

std::optional<std::string> PrintAs(const AnyValue& value, std::string_view format)
{
    if (format.empty() || !value.IsNumber() || !std::isfinite(value.AsDouble()))
        return value.ToText();
    if (format.find_first_not_of("0#,.") == std::string_view::npos)
        return Print(value, ShapeOfPicture(format));

    const char letter = format[0];
    const bool fractional = letter == 'N' || letter == 'F';
    // Without a count, N and F print two decimals, and the other letters ask for one digit.
    const std::optional<int> asked = format.size() > 1 ? Text::ParseInt(format.substr(1)) : fractional ? 2 : 1;
    if (!asked || *asked < 0 || *asked > MOST_PLACES)
        return std::nullopt;
    const auto places = size_t(*asked);
    if (fractional)
        return Print(value, {.leastFraction = places, .mostFraction = places, .grouped = letter == 'N'});
    // D0 still asks for one digit, since the number 0 would otherwise print as nothing.
    if (letter == 'D' && value.IsInteger())
        return Print(value, {.leastWhole = std::max<size_t>(places, 1)});
    if (letter == 'X' && value.IsInteger())
        return PrintHex(value.AsInteger(), places);
    return std::nullopt;
}

// Fills one placeholder. `place` is the text between its braces.
std::optional<std::string> Fill(std::string_view place, std::span<const AnyValue> arguments)
{
    // "0,-8:N1" splits into index 0, width -8 and format "N1".
    const std::string_view head = place.substr(0, place.find(':'));
    const std::string_view format = place.substr(std::min(head.size() + 1, place.size()));
    const size_t comma = head.find(',');
    const std::optional<int> index = Text::ParseInt(head.substr(0, comma));
    const std::optional<int> width = comma == std::string_view::npos ? 0 : Text::ParseInt(head.substr(comma + 1));
    // The cast turns a negative index into a huge one, so a single comparison rejects both.
    if (!index || size_t(*index) >= arguments.size() || !width || *width < -MOST_WIDTH || *width > MOST_WIDTH)
        return std::nullopt;

    const std::optional<std::string> text = PrintAs(arguments[size_t(*index)], format);
    if (!text || *width == 0)
        return text;
    return *width > 0 ? Text::PadLeft(*text, size_t(*width)) : Text::PadRight(*text, size_t(-*width));
}
} // namespace

std::optional<std::string> TryFormatList(std::string_view pattern, std::span<const AnyValue> arguments)
{
    std::string result;
    for (size_t brace; (brace = pattern.find_first_of("{}")) != std::string_view::npos;)
    {
        result += pattern.substr(0, brace);
        pattern.remove_prefix(brace);
        if (pattern.starts_with("{{") || pattern.starts_with("}}"))
        {
            result += pattern[0];
            pattern.remove_prefix(2);
            continue;
        }
        const size_t end = pattern.find('}');
        // The pattern now starts with a single brace. If that is "}", end is 0; if it is a "{"
        // that is never closed, end is npos.
        if (end == 0 || end == std::string_view::npos)
            return std::nullopt;
        const std::optional<std::string> filled = Fill(pattern.substr(1, end - 1), arguments);
        if (!filled)
            return std::nullopt;
        // Goes straight to the result, so braces inside an argument are not read as placeholders.
        result += *filled;
        pattern.remove_prefix(end + 1);
    }
    result += pattern;
    return result;
}

std::string FormatList(std::string_view pattern, std::span<const AnyValue> arguments)
{
    if (std::optional<std::string> text = TryFormatList(pattern, arguments))
        return std::move(*text);
    Log::Warning("Format: the text does not fit its arguments: " + std::string(pattern));
    return std::string(pattern);
}
