// Finds mistakes in the files of Data/ when the server starts. Otherwise a player would be the first to meet them.
#pragma once

#include "Engine/Data/Json.h"

namespace LocalServer
{
class Book;

// Throws JsonError if a number in `value` has quotes. `place` is the file and the keys that lead to the value.
void CheckQuotes(const Json& value, const std::string& place);

// Reads all files in Data/ that aren't hidden. Throws JsonError if one isn't valid JSON or has a number in quotes.
void CheckData();

// Does what a player's first login does, in a world that is then discarded. Throws JsonError if a file in Data/ has a
// mistake that prevents the login, or if it gives a lord something that is in no table.
void TryFirstLogin(const Book& book, const std::string& start);
} // namespace LocalServer
