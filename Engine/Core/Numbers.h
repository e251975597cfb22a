// Rounding, narrowing and exact decimals, for results that must be the same on the client and the server.
#pragma once

#include <compare>
#include <concepts>
#include <cstdint>

// How many decimal digits of each type can be trusted.
inline constexpr int FLOAT_DIGITS = 7;
inline constexpr int DOUBLE_DIGITS = 15;

// Rounds to this many decimal places. A half is rounded to the even neighbour, so 2.5 becomes 2.
double RoundEven(double value, int decimals = 0);

// Truncate toward 0. Values out of range are clamped, and NaN gives 0.
int ToInt(double value);
int64_t ToLong(double value);

// Round, then convert like ToInt and ToLong.
int RoundToInt(double value);
int64_t RoundToLong(double value);
int FloorToInt(double value);
int CeilToInt(double value);

// The low bits, read as a signed number.
constexpr int Low32(int64_t value)
{
    return int32_t(value);
}

// NaN gives 0.
constexpr float Clamp01(float value)
{
    return value > 1 ? 1 : value > 0 ? value : 0;
}

// mantissa x 10^exponent
struct ScaledInteger
{
    int64_t mantissa = 0;
    int exponent = 0;
};

// Rounds to this many significant decimal digits, at most 18. A half is rounded to the even neighbour. Infinity and NaN
// give 0.
ScaledInteger SignificantDigits(double value, int digits);

// A decimal number of 28 digits. A float counts as its 7-digit value and a double as its 15-digit value, so
// Decimal(0.35f) + Decimal(0.45f) + Decimal(0.2f) is exactly 1.
class Decimal
{
public:
    Decimal() = default;
    explicit Decimal(float value) : Decimal(SignificantDigits(value, FLOAT_DIGITS)) {}
    explicit Decimal(double value) : Decimal(SignificantDigits(value, DOUBLE_DIGITS)) {}
    Decimal(std::integral auto value) : m_Mantissa(value) {}

    friend Decimal operator+(Decimal a, Decimal b);
    friend Decimal operator*(Decimal a, Decimal b);
    friend Decimal operator-(Decimal a, Decimal b) { return a + b * -1; }
    Decimal& operator+=(Decimal other) { return *this = *this + other; }

    bool operator==(Decimal other) const { return (*this - other).m_Mantissa == 0; }
    std::strong_ordering operator<=>(Decimal other) const { return (*this - other).m_Mantissa <=> 0; }

    float ToFloat() const;
    double ToDouble() const;
    // The largest whole number that is not above this one, clamped to 64 bits.
    int64_t Floor() const;

private:
    explicit Decimal(ScaledInteger value) : m_Mantissa(value.mantissa), m_Exponent(value.exponent) {}

    int DigitCount() const;
    void DropDigits(int count);
    Decimal& Trim();

    __extension__ __int128 m_Mantissa = 0;
    int m_Exponent = 0;
};
