#include "Tests/Support/Wording.h"

#include "Engine/Core/Geometry.h"
#include "Engine/Core/Text.h"

namespace
{
// The text between each opening bracket and the next closing one.
std::multiset<std::string> Bracketed(std::string_view text, char open, char close)
{
    std::multiset<std::string> found;
    for (const std::string& part : Text::Split(text.substr(std::min(text.find(open), text.size())), open))
        if (part.find(close) != std::string::npos)
            found.insert(part.substr(0, part.find(close)));
    return found;
}
} // namespace

std::set<std::string> PlacesOf(std::string_view text)
{
    const std::multiset<std::string> places = Bracketed(text, '{', '}');
    return {places.begin(), places.end()};
}

bool IsColorMark(const std::string& mark)
{
    return mark.size() == 6 && Color::Parse(mark);
}

std::multiset<std::string> MarksOf(std::string_view text)
{
    static const std::set<std::string> OTHERS = {"-",  "b", "/b", "c",   "/c",   "i",
                                                 "/i", "u", "/u", "sub", "/sub", "/url"};
    std::multiset<std::string> marks = Bracketed(Text::ToLower(text), '[', ']');
    std::erase_if(marks, [](const std::string& mark) { return !IsColorMark(mark) && !OTHERS.contains(mark); });
    return marks;
}
