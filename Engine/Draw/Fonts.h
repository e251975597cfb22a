#pragma once

#include "Engine/Draw/Typeface.h"

#include <array>
#include <cstdint>
#include <memory>
#include <optional>
#include <span>
#include <unordered_map>
#include <vector>

// One glyph of one font file. Lengths are fractions of the font size.
struct Glyph
{
    static constexpr uint16_t BLANK = 0xFFFF;

    uint16_t face = 0;
    uint16_t index = BLANK;
    float advance = 0;
};

// Finds and measures glyphs in the system's Noto fonts, or in the fonts that replace missing ones. Font files are
// mapped into memory when they are first needed.
class Fonts
{
public:
    Fonts();
    ~Fonts();

    FontRegion Region() const { return m_Region; }
    void SetRegion(FontRegion region);
    void SetTitleFace(const std::string& family);
    // Increases when the region or the title font changes. Then every text must be measured again.
    int Edition() const { return m_Edition; }

    // Finds one glyph for each character. The glyphs are in the order in which they are drawn, so Hebrew and Arabic
    // passages are reversed.
    void Shape(Typeface typeface, std::u32string_view text, std::span<Glyph> glyphs);

    // For rendering: the bytes of the font file, and the index of the face in it.
    std::pair<std::string_view, int> FileOf(uint16_t face) const;

private:
    struct Face;
    struct Known
    {
        std::array<Glyph, 128> ascii;
        std::unordered_map<char32_t, Glyph> others;
    };

    uint16_t Open(const std::string& family, const char* language, Typeface typeface);
    uint16_t MainFace(Typeface typeface);
    Glyph Find(Typeface typeface, char32_t character);
    Glyph Search(Typeface typeface, char32_t character);
    float Kerning(uint16_t face, char32_t first, char32_t second);
    void ShapeJoined(uint16_t face, std::u32string_view text, std::span<Glyph> glyphs);

    FontRegion m_Region = FontRegion::Korean;
    std::optional<uint16_t> m_TitleFace;
    int m_Edition = 0;
    std::vector<std::unique_ptr<Face>> m_Faces;
    std::array<Known, 3> m_Known;
};
