#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <unordered_map>
#include <vector>

// Declares an enumeration together with its names, at namespace scope:
//     NAMED_ENUM(SceneType, None = -1, LogoScene, LoginScene);
// After "=", only a decimal or hexadecimal number or the name of an earlier member is allowed. The names are read from
// the declaration's own text when first asked for, so even a thousand members cost the compiler nothing.
#define NAMED_ENUM(Type, ...)                                                                                          \
    enum class Type : int;                                                                                             \
    [[maybe_unused]] constexpr const char* DeclarationOf(Type)                                                         \
    {                                                                                                                  \
        return #__VA_ARGS__;                                                                                           \
    }                                                                                                                  \
    enum class Type : int                                                                                              \
    {                                                                                                                  \
        __VA_ARGS__                                                                                                    \
    }

template <class E>
concept NamedEnum = std::is_enum_v<E> && requires(E value)
{
    DeclarationOf(value);
};

class EnumNames
{
public:
    struct Member
    {
        std::string_view name;
        int value;
    };

    explicit EnumNames(std::string_view declaration);

    template <NamedEnum E>
    static const EnumNames& Of()
    {
        static const EnumNames names(DeclarationOf(E{}));
        return names;
    }

    const std::vector<Member>& Members() const { return m_Members; }
    bool Has(int value) const { return m_ByValue.contains(value); }
    std::string Name(int value) const;
    std::optional<int> Value(std::string_view name, bool ignoreCase = false) const;

private:
    std::vector<Member> m_Members;
    std::unordered_map<int, std::string_view> m_ByValue;
    std::unordered_map<std::string_view, int> m_ByName;
};

// The name of the member with this value, or the number as text if there is none. If several members have this value,
// the first one counts.
template <NamedEnum E>
std::string NameOf(E value)
{
    return EnumNames::Of<E>().Name(static_cast<int>(value));
}

// The member with this name. A name such as "3" or "0x10" gives that value, even if no member has it.
template <NamedEnum E>
std::optional<E> ValueOf(std::string_view name, bool ignoreCase = false)
{
    const std::optional<int> value = EnumNames::Of<E>().Value(name, ignoreCase);
    return value ? std::optional(static_cast<E>(*value)) : std::nullopt;
}

template <NamedEnum E>
bool IsMember(E value)
{
    return EnumNames::Of<E>().Has(static_cast<int>(value));
}

// Returns all members, in the order of their declaration.
template <NamedEnum E>
std::vector<E> MembersOf()
{
    std::vector<E> values;
    for (const EnumNames::Member& member : EnumNames::Of<E>().Members())
        values.push_back(static_cast<E>(member.value));
    return values;
}
