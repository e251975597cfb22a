#pragma once

#include <optional>
#include <string_view>

namespace LocalServer
{
// The table files contain enumeration values by name. Returns the number for such a name, which depends on the table
// and on the key. Returns nothing if the text is no such name.
std::optional<int> NumberOfName(std::string_view table, std::string_view key, std::string_view name);
} // namespace LocalServer
