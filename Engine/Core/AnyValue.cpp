#include "Engine/Core/AnyValue.h"

#include "Engine/Core/Numbers.h"

#include <algorithm>
#include <charconv>
#include <cmath>

namespace
{
std::string DecimalText(double value, int digits)
{
    if (std::isnan(value))
        return "NaN";
    if (std::isinf(value))
        return value < 0 ? "-Infinity" : "Infinity";
    if (value == 0)
        return "0";
    char text[32];
    char* end = std::to_chars(text, std::end(text), value, std::chars_format::general, digits).ptr;
    std::replace(text, end, 'e', 'E');
    return {text, end};
}
} // namespace

AnyValue::AnyValue(std::string_view value) : m_Kind(Kind::Text), m_Text(value) {}

int64_t AnyValue::AsInteger() const
{
    return IsDecimal() ? ToLong(m_Decimal) : m_Integer;
}

std::string AnyValue::ToText() const
{
    switch (m_Kind)
    {
    case Kind::Bool: return m_Integer ? "True" : "False";
    case Kind::Integer: return std::to_string(m_Integer);
    case Kind::Float: return DecimalText(m_Decimal, FLOAT_DIGITS);
    case Kind::Double: return DecimalText(m_Decimal, DOUBLE_DIGITS);
    case Kind::Enum: return m_NameOf(m_Integer);
    default: return m_Text;
    }
}

bool AnyValue::operator==(const AnyValue& other) const
{
    return m_Kind == other.m_Kind && m_Integer == other.m_Integer && m_Decimal == other.m_Decimal &&
           m_Text == other.m_Text && (m_Kind != Kind::Enum || *m_EnumType == *other.m_EnumType);
}
