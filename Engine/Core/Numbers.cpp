/*
 * Rounds and converts floating-point numbers, and calculates with decimals stored as mantissa x
 * 10^exponent. Sums and products are formed in 128 bits and then trimmed to DECIMAL_DIGITS.
 * DropDigits does all the rounding of decimals, with halves going to the even digit.
 */
#include "Engine/Core/Numbers.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <limits>
#include <string>

namespace
{
__extension__ using Wide = __int128;

constexpr int DECIMAL_DIGITS = 28;
constexpr int WIDE_DIGITS = 37; // The sum of two numbers with 37 digits still fits into a Wide.

// Clamps to the range of T, since converting a double outside it is undefined. The largest int64_t
// becomes 2^63 as a double, which no longer fits, hence the >=.
template <class T>
T Narrow(double value)
{
    using Limits = std::numeric_limits<T>;
    if (std::isnan(value))
        return 0;
    if (value >= double(Limits::max()))
        return Limits::max();
    return value <= double(Limits::min()) ? Limits::min() : T(value);
}

Wide PowerOfTen(int exponent)
{
    Wide power = 1;
    while (exponent-- > 0)
        power *= 10;
    return power;
}

// Returns the float or double that is nearest to mantissa x 10^exponent. Multiplying would round more than once, so a
// text is parsed instead.
template <class T>
T Nearest(Wide mantissa, int exponent)
{
    // Digits go in front, last one first: 2675 and -3 give "2675e-3". A mantissa of 0 leaves no
    // digits, so parsing fails and the value stays 0.
    std::string text = "e" + std::to_string(exponent);
    for (Wide rest = mantissa < 0 ? -mantissa : mantissa; rest != 0; rest /= 10)
        text.insert(0, 1, char('0' + rest % 10));
    T value = 0;
    // from_chars leaves the value unchanged here, so the exponent tells too large from too small.
    if (std::from_chars(text.data(), text.data() + text.size(), value).ec == std::errc::result_out_of_range)
        value = exponent > 0 ? std::numeric_limits<T>::max() : 0;
    return mantissa < 0 ? -value : value;
}
} // namespace

// In the default rounding mode halves go to the even neighbour: 2.5 gives 2, and 0.125 with two
// decimals gives 0.12.
double RoundEven(double value, int decimals)
{
    if (decimals == 0)
        return std::nearbyint(value);
    const auto scale = double(PowerOfTen(decimals));
    return std::nearbyint(value * scale) / scale;
}

int ToInt(double value)
{
    return Narrow<int>(value);
}

int64_t ToLong(double value)
{
    return Narrow<int64_t>(value);
}

int RoundToInt(double value)
{
    return ToInt(RoundEven(value));
}

int64_t RoundToLong(double value)
{
    return ToLong(RoundEven(value));
}

int FloorToInt(double value)
{
    return ToInt(std::floor(value));
}

int CeilToInt(double value)
{
    return ToInt(std::ceil(value));
}

ScaledInteger SignificantDigits(double value, int digits)
{
    if (!std::isfinite(value))
        return {};
    char text[40];
    char* end = std::to_chars(text, std::end(text), value, std::chars_format::scientific, digits - 1).ptr;
    // With four digits, 2.675 is written as "2.675e+00" and becomes "2675e00", then mantissa 2675
    // and exponent -3. The plus must go because from_chars doesn't accept it.
    end = std::remove_if(text, end, [](char c) { return c == '.' || c == '+'; });
    ScaledInteger result;
    std::from_chars(std::from_chars(text, end, result.mantissa).ptr + 1, end, result.exponent);
    result.exponent -= digits - 1;
    return result;
}

Decimal operator+(Decimal a, Decimal b)
{
    // A zero with a large exponent would otherwise cost the other number its digits.
    if (a.m_Mantissa == 0 || b.m_Mantissa == 0)
        return a.m_Mantissa == 0 ? b : a;
    if (a.m_Exponent < b.m_Exponent)
        std::swap(a, b);
    // Widens the number with the larger exponent as far as it fits; b then drops whatever still
    // lies below. 1 x 10^2 plus 5 x 10^-1 becomes 1000 + 5, with exponent -1.
    const int shift = std::min(a.m_Exponent - b.m_Exponent, WIDE_DIGITS - a.DigitCount());
    a.m_Mantissa *= PowerOfTen(shift);
    a.m_Exponent -= shift;
    b.DropDigits(a.m_Exponent - b.m_Exponent);
    a.m_Mantissa += b.m_Mantissa;
    return a.Trim();
}

Decimal operator*(Decimal a, Decimal b)
{
    // A product has at most as many digits as both factors together.
    while (a.DigitCount() + b.DigitCount() > WIDE_DIGITS)
        (a.DigitCount() > b.DigitCount() ? a : b).DropDigits(1);
    a.m_Mantissa *= b.m_Mantissa;
    a.m_Exponent += b.m_Exponent;
    return a.Trim();
}

float Decimal::ToFloat() const
{
    return Nearest<float>(m_Mantissa, m_Exponent);
}

double Decimal::ToDouble() const
{
    return Nearest<double>(m_Mantissa, m_Exponent);
}

int64_t Decimal::Floor() const
{
    // The limit keeps the scale and the product within a Wide. A product cut short by it is still
    // far beyond int64_t and gets clamped.
    const Wide scale = PowerOfTen(std::min(std::abs(m_Exponent), WIDE_DIGITS - (m_Exponent > 0 ? DigitCount() : 0)));
    // Division cuts towards 0, so a negative rest takes one more off: -2.5 gives -3.
    const Wide whole = m_Exponent > 0 ? m_Mantissa * scale : m_Mantissa / scale - (m_Mantissa % scale < 0);
    return int64_t(std::clamp<Wide>(whole, INT64_MIN, INT64_MAX));
}

int Decimal::DigitCount() const
{
    int count = 0;
    for (Wide rest = m_Mantissa; rest != 0; rest /= 10)
        ++count;
    return count;
}

void Decimal::DropDigits(int count)
{
    if (count <= 0)
        return;
    m_Exponent += count;
    const Wide divisor = PowerOfTen(std::min(count, WIDE_DIGITS + 1));
    const Wide sign = m_Mantissa < 0 ? -1 : 1;
    const Wide rest = sign * (m_Mantissa % divisor);
    m_Mantissa /= divisor;
    // Dropping one digit turns 25 into 2, but 35 into 4.
    if (rest > divisor / 2 || (rest == divisor / 2 && m_Mantissa % 2 != 0))
        m_Mantissa += sign;
}

Decimal& Decimal::Trim()
{
    DropDigits(DigitCount() - DECIMAL_DIGITS);
    return *this;
}
