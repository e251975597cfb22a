#pragma once

#include "Engine/Data/Json.h"

namespace LocalServer
{
// Returns the line of the first mistake in a text that isn't valid JSON: "line 5". If everything before that line is
// correct, a comma may also be missing at the end of the text before it: "line 4 or 5".
std::string LinesOfMistake(std::string_view json);

// Reads a JSON file in LocalServer/, such as "Data/Servers.json". Returns nothing if the file is missing, and throws
// JsonError if it isn't valid JSON.
std::optional<Json> FindData(const std::string& path);
// Like `FindData`, but a missing file throws JsonError too.
Json ReadData(const std::string& path);

// `texts` contains a text under the name of each language. Returns the text in `language`, or the English one if there
// is none.
const std::string& InLanguage(const Json& texts, std::string_view language);
} // namespace LocalServer
