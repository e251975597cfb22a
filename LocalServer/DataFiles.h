#pragma once

#include "Engine/Data/Json.h"

namespace LocalServer
{
// A JSON file below LocalServer/, such as "Data/Servers.json"; none when it is missing. One that is no JSON throws
// JsonError.
std::optional<Json> FindData(const std::string& path);
// The same, and a missing one throws too.
Json ReadData(const std::string& path);

// Of an object that has a text for each language by its name: this language's, or else the English one.
const std::string& InLanguage(const Json& texts, std::string_view language);
} // namespace LocalServer
