#pragma once

#include <set>
#include <string>

// What a text keeps in every language. Its places, such as "1:N0" of "{1:N0}"; one may be filled twice.
std::set<std::string> PlacesOf(std::string_view text);
// Its marks, such as "b" and "/b", and of links only that there is one.
std::multiset<std::string> MarksOf(std::string_view text);
bool IsColorMark(const std::string& mark);
