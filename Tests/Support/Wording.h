#pragma once

#include <set>
#include <string>

// The placeholders of a text, such as "1:N0" for "{1:N0}". A translation must have the same ones, each at least once.
std::set<std::string> PlacesOf(std::string_view text);
// The format marks of a text, such as "b" and "/b", but not the opening marks of links. A translation must have the
// same marks.
std::multiset<std::string> MarksOf(std::string_view text);
bool IsColorMark(const std::string& mark);
