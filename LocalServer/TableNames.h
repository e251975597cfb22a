#pragma once

#include "Engine/Data/Json.h"

#include <functional>
#include <optional>
#include <string_view>

namespace LocalServer
{
// The table files contain enumeration values by name. Returns the number for such a name, which depends on the table
// and on the key. Returns nothing if the key takes no names. Throws JsonError if it takes names, but not this one.
std::optional<int> NumberOfName(std::string_view table, std::string_view key, std::string_view name);

// Converts the contents of a table's file to what clients get: names of enumeration values become numbers, and texts in
// several languages become the result of `ofText`. Throws JsonError, whose text tells the row, if a name is wrong, if
// there is a text instead of a number or a number instead of a text, and if two rows have the same ID.
Json Translated(const Json& contents, std::string_view table, const std::function<Json(const Json& texts)>& ofText);
} // namespace LocalServer
