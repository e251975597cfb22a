#pragma once

#include <optional>
#include <string_view>

// The local server's table files spell enumerations by name. This knows which key takes which enumeration.
namespace TableNames
{
// None for a key that takes no enumeration, and for a name that is no member of it.
std::optional<int> NumberOf(std::string_view table, std::string_view key, std::string_view name);
} // namespace TableNames
