#pragma once

#include "Engine/Draw/Fonts.h"
#include "Engine/Draw/Marks.h"

#include <limits>

// A text measured once, and then broken into lines for any size and width.
struct TextLayout
{
    static constexpr float ANY_WIDTH = std::numeric_limits<float>::infinity();
    // The relative size of text inside [sub].
    static constexpr float LOWERED_SIZE = 0.75f;

    // `end` is the index after the line's last character. The line break isn't part of the line, and neither are the
    // blanks at which the text was wrapped.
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
    // The fraction of their normal width that the glyphs keep.
    float narrowed = 1;
    // There is always at least one line.
    std::vector<Line> lines;
    // Whether a word was split because it is wider than a line. A single Chinese or Japanese character on the last line
    // also counts as a split word.
    bool splitsAWord = false;
    // Whether the label has removed lines because there were more than it may show.
    bool isCut = false;

    void Measure(std::string_view source, bool withMarks, Typeface typeface);
    void Break(float size, float width, float narrowedTo = 1);

    float Width() const;
    float WidthOf(size_t begin, size_t end) const;
    const TextRun& RunAt(size_t index) const;

private:
    // Adds the line that starts at `begin`. Returns the start of the next line, or nullopt after the last one.
    std::optional<size_t> AddLine(size_t begin, float width);
};
