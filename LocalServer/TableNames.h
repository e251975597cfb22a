#pragma once

#include <optional>
#include <string_view>

namespace LocalServer
{
// The table files spell enumerations by name. This gives the number that a name stands for under this key of this
// table, or none when it is a plain text.
std::optional<int> NumberOfName(std::string_view table, std::string_view key, std::string_view name);
} // namespace LocalServer
