// A number, bool, text or member of an enumeration, for functions such as `Format` that take arguments of any type.
// Values of different kinds are never equal: for example 1 and 1.0, or members of two enumerations with the same
// number.
#pragma once

#include "Engine/Core/NamedEnum.h"

#include <concepts>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <typeinfo>

class AnyValue
{
public:
    enum class Kind : uint8_t
    {
        None,
        Bool,
        Integer,
        Float,
        Double,
        Text,
        Enum
    };

    AnyValue() = default;
    AnyValue(std::nullptr_t) {}
    AnyValue(float value) : m_Kind(Kind::Float), m_Decimal(value) {}
    AnyValue(double value) : m_Kind(Kind::Double), m_Decimal(value) {}
    AnyValue(char value) : AnyValue(std::string_view(&value, 1)) {}
    AnyValue(const char* value) : AnyValue(std::string_view(value)) {}
    AnyValue(const std::string& value) : AnyValue(std::string_view(value)) {}
    AnyValue(std::string_view value);

    template <std::integral T>
    AnyValue(T value) : m_Kind(std::same_as<T, bool> ? Kind::Bool : Kind::Integer), m_Integer(int64_t(value))
    {
    }

    template <NamedEnum E>
    AnyValue(E value)
        : m_Kind(Kind::Enum), m_Integer(int64_t(value)), m_EnumType(&typeid(E)),
          m_NameOf([](int64_t number) -> std::string { return NameOf(E(number)); })
    {
    }

    template <class T>
    AnyValue(const std::optional<T>& value) : AnyValue(value ? AnyValue(*value) : AnyValue())
    {
    }

    Kind GetKind() const { return m_Kind; }
    bool IsText() const { return m_Kind == Kind::Text; }
    bool IsInteger() const { return m_Kind == Kind::Integer; }
    bool IsDecimal() const { return m_Kind == Kind::Float || m_Kind == Kind::Double; }
    bool IsNumber() const { return IsInteger() || IsDecimal(); }

    // Whether the value is a member of exactly this enumeration.
    template <NamedEnum E>
    bool Is() const
    {
        return m_EnumType && *m_EnumType == typeid(E);
    }

    // Converts a number, a bool or a member of any enumeration to the enumeration `E`.
    template <NamedEnum E>
    E As() const
    {
        return E(AsInteger());
    }

    // A decimal number is truncated toward 0. A text or an empty value gives 0.
    int64_t AsInteger() const;
    double AsDouble() const { return IsDecimal() ? m_Decimal : double(m_Integer); }

    // The text that `Format` prints for "{0}": an enumeration's name, "True" or "False" for a bool, and nothing for an
    // empty value.
    std::string ToText() const;

    bool operator==(const AnyValue& other) const;

private:
    Kind m_Kind = Kind::None;
    int64_t m_Integer = 0;
    double m_Decimal = 0;
    std::string m_Text;
    const std::type_info* m_EnumType = nullptr;
    std::string (*m_NameOf)(int64_t) = nullptr;
};
