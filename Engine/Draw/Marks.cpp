#include "Engine/Draw/Marks.h"

#include "Engine/Core/Text.h"

#include <algorithm>

namespace
{
// U+2060, the word joiner, which is not printed. Inside a mark such as [b], it makes the mark invalid.
constexpr char32_t GUARD = 0x2060;
constexpr std::string_view GUARD_TEXT = "\u2060";

struct Switch
{
    std::string_view name;
    bool TextRun::*field;
};
constexpr Switch SWITCHES[] = {{"c", &TextRun::untinted},
                               {"b", &TextRun::bold},
                               {"i", &TextRun::italic},
                               {"u", &TextRun::underlined},
                               {"sub", &TextRun::lowered}};

// How the next character looks, according to the marks before it, such as [b].
struct Pen
{
    TextRun run;
    std::vector<Color> colors;

    // Applies a mark, such as "b" for [b], to the characters that follow. Returns false if there is no such mark.
    bool Take(std::string_view mark)
    {
        const bool closes = mark.starts_with('/');
        for (const auto& [name, field] : SWITCHES)
            if (mark.substr(closes) == name)
            {
                run.*field = !closes;
                return true;
            }
        if (mark.starts_with("url="))
            run.link = std::make_shared<const std::string>(mark.substr(4));
        else if (mark == "/url")
            run.link.reset();
        else if (mark == "-")
            colors.resize(colors.empty() ? 0 : colors.size() - 1);
        else if (const std::optional<Color> color = mark.size() == 6 ? Color::Parse(mark) : std::nullopt)
            colors.push_back(*color);
        else
            return false;
        run.color = colors.empty() ? std::optional<Color>() : colors.back();
        return true;
    }
};
} // namespace

std::string Literal(std::string_view line)
{
    return LiteralLines(Text::Replace(line, "\n", " "));
}

std::string LiteralLines(std::string_view text)
{
    const std::string guard(GUARD_TEXT);
    const bool couldEndAMark = Pen().Take(text.substr(0, text.find(']')));
    return (couldEndAMark ? guard : "") + Text::Replace(text, "[", "[" + guard);
}

std::string WithoutMarks(std::string_view text)
{
    MarkedText marked;
    marked.Read(text, true);
    return Text::Encode(marked.characters);
}

void MarkedText::Read(std::string_view text, bool withMarks)
{
    characters.clear();
    runs.assign(1, {});
    Pen pen;
    // The next "]". It is searched for only once, even if many "[" come before it.
    auto close = text.begin();
    while (!text.empty())
    {
        const bool opens = withMarks && text.front() == '[';
        if (opens && close <= text.begin())
            close = std::find(text.begin(), text.end(), ']');
        if (opens && close != text.end() && pen.Take({text.begin() + 1, close}))
        {
            text = {close + 1, text.end()};
            pen.run.begin = characters.size();
            (runs.back().begin == pen.run.begin ? runs.back() : runs.emplace_back()) = pen.run;
        }
        else if (const char32_t character = Text::TakeCodePoint(text); character != GUARD || !withMarks)
            characters.push_back(character);
    }
}
