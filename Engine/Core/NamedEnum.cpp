/*
 * Turns the text of an enumeration's declaration into tables for lookups in both directions. The
 * constructor fills them once, and Name and Value only read them. The names are views into the
 * declaration, which must therefore outlive the object.
 */
#include "Engine/Core/NamedEnum.h"

#include <algorithm>
#include <charconv>
#include <strings.h>

namespace
{
std::string_view WithoutBlanks(std::string_view text)
{
    text.remove_prefix(std::min(text.find_first_not_of(' '), text.size()));
    return text.substr(0, text.find_last_not_of(' ') + 1);
}

// The whole text must be a number that fits into an int; "12a" gives nullopt.
std::optional<int> Number(std::string_view text)
{
    const bool hexadecimal = text.starts_with("0x");
    const char* end = text.data() + text.size();
    int value = 0;
    const auto [stop, error] = std::from_chars(text.data() + (hexadecimal ? 2 : 0), end, value, hexadecimal ? 16 : 10);
    return error == std::errc() && stop == end ? std::optional(value) : std::nullopt;
}
} // namespace

EnumNames::EnumNames(std::string_view declaration)
{
    // Wider than int, so that counting on after the largest int doesn't overflow.
    long long next = 0;
    while (!WithoutBlanks(declaration).empty())
    {
        const std::string_view member = declaration.substr(0, declaration.find(','));
        declaration.remove_prefix(std::min(member.size() + 1, declaration.size()));

        const size_t equals = member.find('=');
        const std::string_view name = WithoutBlanks(member.substr(0, equals));
        const int value = equals == std::string_view::npos ? static_cast<int>(next)
                                                           : Value(WithoutBlanks(member.substr(equals + 1))).value();
        m_Members.push_back({name, value});
        // emplace keeps an existing entry, so the first name of a shared value stays.
        m_ByValue.emplace(value, name);
        m_ByName.emplace(name, value);
        next = value + 1LL;
    }
}

std::string EnumNames::Name(int value) const
{
    const auto found = m_ByValue.find(value);
    return found == m_ByValue.end() ? std::to_string(value) : std::string(found->second);
}

std::optional<int> EnumNames::Value(std::string_view name, bool ignoreCase) const
{
    // An exact match goes first, so that names differing only in case stay distinct.
    if (const auto found = m_ByName.find(name); found != m_ByName.end())
        return found->second;
    if (ignoreCase)
        for (const Member& member : m_Members)
            if (member.name.size() == name.size() && strncasecmp(member.name.data(), name.data(), name.size()) == 0)
                return member.value;
    return Number(name);
}
