#include "Engine/Draw/TextLayout.h"

#include "Engine/Core/Text.h"
#include "Engine/Scene/Application.h"

#include <algorithm>

namespace
{
constexpr std::u32string_view NEVER_FIRST =
    U"!%),.:;?]}»…、。，．：；！？）」』】〉》・ー～々ぁぃぅぇぉっゃゅょァィゥェォッャュョ";
constexpr std::u32string_view NEVER_LAST = U"([{«¿¡（「『【〈《";
// Rounding errors must not make a text too wide for a box that was made exactly for it.
constexpr float TOLERANCE = 0.01f;

// Korean is not included, since it separates words by blanks.
bool IsWrittenWithoutBlanks(char32_t c)
{
    return Text::IsHan(c) || Text::IsKana(c) || (c >= 0x3000 && c <= 0x303F) || (c >= 0xFF00 && c <= 0xFF60);
}

bool MayBreakBefore(std::u32string_view text, size_t index)
{
    const char32_t before = text[index - 1], after = text[index];
    const bool parts = before == ' ' || (before == '-' && Text::IsAsciiLetter(after)) ||
                       IsWrittenWithoutBlanks(before) || IsWrittenWithoutBlanks(after);
    if (!parts || after == ' ' || NEVER_FIRST.find(after) != text.npos)
        return false;
    // French has a blank after an opening quotation mark. So check the character before the blank.
    return NEVER_LAST.find(before == ' ' && index > 1 ? text[index - 2] : before) == text.npos;
}
} // namespace

void TextLayout::Measure(std::string_view source, bool withMarks, Typeface typeface)
{
    Fonts& fonts = App().Single<Fonts>();
    fontsEdition = fonts.Edition();
    text.Read(source, withMarks);
    glyphs.resize(text.characters.size());
    for (size_t i = 0; i < text.runs.size(); ++i)
    {
        const TextRun& run = text.runs[i];
        const size_t length = (i + 1 < text.runs.size() ? text.runs[i + 1].begin : glyphs.size()) - run.begin;
        const std::span<Glyph> ofRun = std::span(glyphs).subspan(run.begin, length);
        fonts.Shape(run.bold && typeface == Typeface::Sans ? Typeface::Bold : typeface,
                    std::u32string_view(text.characters).substr(run.begin, length), ofRun);
        if (run.lowered)
            for (Glyph& glyph : ofRun)
                glyph.advance *= LOWERED_SIZE;
    }
}

void TextLayout::Break(float size, float width, float narrowedTo)
{
    fontSize = size;
    narrowed = narrowedTo;
    lines.clear();
    splitsAWord = false;
    for (std::optional<size_t> next = 0; next;)
        next = AddLine(*next, width);
    // A single Chinese or Japanese character on the last line also counts as a split word.
    const auto [begin, end, lastWidth] = lines.back();
    splitsAWord |= end == begin + 1 && begin > 0 && IsWrittenWithoutBlanks(text.characters[begin]) &&
                   text.characters[begin - 1] != '\n';
}

std::optional<size_t> TextLayout::AddLine(size_t begin, float width)
{
    const std::u32string& characters = text.characters;
    size_t end = begin;
    float used = 0;
    for (; end < characters.size() && characters[end] != '\n'; ++end)
    {
        const float advance = WidthOf(end, end + 1);
        if (used + advance > width + TOLERANCE && end > begin && characters[end] != ' ')
            break;
        used += advance;
    }
    if (end == characters.size() || characters[end] == '\n')
    {
        lines.push_back({begin, end, std::min(used, std::max(width, WidthOf(begin, std::min(begin + 1, end))))});
        return end < characters.size() ? std::optional(end + 1) : std::nullopt;
    }

    size_t next = end;
    while (next > begin && !MayBreakBefore(characters, next))
        --next;
    if (next == begin)
    {
        next = end;
        splitsAWord = true;
    }
    for (end = next; end > begin && characters[end - 1] == ' ';)
        --end;
    lines.push_back({begin, end, WidthOf(begin, end)});
    return next;
}

float TextLayout::Width() const
{
    return std::ranges::max(lines, {}, &Line::width).width;
}

float TextLayout::WidthOf(size_t begin, size_t end) const
{
    float width = 0;
    for (size_t i = begin; i < end; ++i)
        width += glyphs[i].advance * fontSize * narrowed;
    return width;
}

const TextRun& TextLayout::RunAt(size_t index) const
{
    return *std::prev(std::ranges::upper_bound(text.runs, index, {}, &TextRun::begin));
}
