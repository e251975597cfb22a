#pragma once

#include "Engine/Core/Geometry.h"

#include <memory>
#include <string>
#include <vector>

// What a player typed, made so that no part of it acts as a mark, even when it is put between brackets.
std::string Literal(std::string_view text);
// The text as it is printed.
std::string WithoutMarks(std::string_view text);

// A stretch of printed characters that look alike; it reaches to the next one.
struct TextRun
{
    size_t begin = 0;
    std::optional<Color> color;
    bool untinted = false;
    bool bold = false;
    bool italic = false;
    bool underlined = false;
    bool lowered = false;
    // Shared by all the runs of one link.
    std::shared_ptr<const std::string> link;
};

// A text parted into what is printed and how. There is always a first run.
struct MarkedText
{
    std::u32string characters;
    std::vector<TextRun> runs;

    void Read(std::string_view text, bool withMarks);
};
