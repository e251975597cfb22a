#pragma once

#include "Engine/Draw/Fonts.h"
#include "Engine/Draw/Marks.h"

#include <limits>

// A text measured once, and then broken into lines for any size and width.
struct TextLayout
{
    static constexpr float ANY_WIDTH = std::numeric_limits<float>::infinity();
    // The size of what stands in [sub].
    static constexpr float LOWERED_SIZE = 0.75f;

    // Characters from begin up to end; the break and the blanks at which it was wrapped lie beyond.
    struct Line
    {
        size_t begin = 0;
        size_t end = 0;
        float width = 0;
    };

    MarkedText text;
    // One for each character.
    std::vector<Glyph> glyphs;
    int fontsEdition = 0;

    float fontSize = 0;
    // The part of their width that the letters keep.
    float narrowed = 1;
    // At least one.
    std::vector<Line> lines;
    // Whether a word was wider than a line, or has left its last letter alone on one.
    bool splitsAWord = false;
    // Whether its label has dropped lines.
    bool isCut = false;

    void Measure(std::string_view source, bool withMarks, Typeface typeface);
    void Break(float size, float width, float narrowedTo = 1);

    float Width() const;
    float WidthOf(size_t begin, size_t end) const;
    const TextRun& RunAt(size_t index) const;

private:
    // Adds the line that starts here, and tells where the next one starts; none after the last.
    std::optional<size_t> AddLine(size_t begin, float width);
};
