#pragma once

#include "Engine/Draw/Fonts.h"
#include "Engine/Draw/Texture.h"

// A glyph to be rendered. Sizes are in screen pixels.
struct GlyphForm
{
    // A glyph is rendered at this many positions within a pixel, so that letters are both sharp and evenly spaced.
    static constexpr int PHASES = 3;
    static constexpr float LARGEST_SIZE = 255;

    Glyph glyph;
    float size = 0;
    int phase = 0;
    // How far the glyph is widened on every side.
    float outline = 0;
    bool slanted = false;
    // The fraction of the glyph's normal width, in steps of 1/16.
    float narrowed = 1;
};

struct GlyphPicture
{
    // Null if the glyph is invisible, like a space.
    std::shared_ptr<Texture> sheet;
    Rect part;
    // Relative to the pen on the baseline; y grows upwards.
    Rect area;
};

// Renders glyphs when they are first drawn, and packs them into textures.
class GlyphSheets
{
public:
    GlyphSheets();
    ~GlyphSheets();

    // The returned reference is valid until the next call.
    const GlyphPicture& Get(const GlyphForm& form);

private:
    struct Rasteriser;

    Vec2 TakeRoom(int width, int height);

    std::unique_ptr<Rasteriser> m_Rasteriser;
    std::unordered_map<uint64_t, GlyphPicture> m_Pictures;
    std::shared_ptr<Texture> m_Sheet;
    int m_SheetCount = 0;
    // The row of glyphs that is being filled.
    int m_Left = 0, m_Top = 0, m_Bottom = 0;
};
