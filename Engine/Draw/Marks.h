#pragma once

#include "Engine/Core/Geometry.h"

#include <memory>
#include <string>
#include <vector>

// Escapes a name or a line that a player typed, so that a label shows marks in it, such as [b], as ordinary characters.
// Line breaks become blanks, since what follows them could look like a line of the game or of another player. The
// escaped text can safely be put between "[" and "]".
std::string Literal(std::string_view line);
// The same for a text that may have several lines, such as a letter.
std::string LiteralLines(std::string_view text);
// Either of these two functions.
using Escape = std::string (*)(std::string_view);
// Removes the marks. The result is the text that a label shows.
std::string WithoutMarks(std::string_view text);

// Neighbouring characters with the same style. The run ends where the next run begins.
struct TextRun
{
    size_t begin = 0;
    std::optional<Color> color;
    bool untinted = false;
    bool bold = false;
    bool italic = false;
    bool underlined = false;
    bool lowered = false;
    // The address of the link that the run belongs to, or null. All runs of one link share it.
    std::shared_ptr<const std::string> link;
};

// A text without its marks, and how each part of it looks. There is always at least one run.
struct MarkedText
{
    std::u32string characters;
    std::vector<TextRun> runs;

    void Read(std::string_view text, bool withMarks);
};
