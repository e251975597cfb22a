#pragma once

#include "Engine/Draw/Fonts.h"
#include "Engine/Draw/Texture.h"

// A glyph as it is to be formed, in pixels of the screen.
struct GlyphForm
{
    // A glyph is formed for this many places within a pixel, so that letters are both sharp and evenly spaced.
    static constexpr int PHASES = 3;
    static constexpr float LARGEST_SIZE = 255;

    Glyph glyph;
    float size = 0;
    int phase = 0;
    // How far it is widened on every side.
    float outline = 0;
    bool slanted = false;
    // A part of its own width; told apart in sixteenths.
    float narrowed = 1;
};

struct GlyphPicture
{
    // None for a glyph without ink.
    std::shared_ptr<Texture> sheet;
    Rect part;
    // From the pen on the baseline, y upwards.
    Rect area;
};

// Forms glyphs when they are first drawn, and packs them on textures.
class GlyphSheets
{
public:
    GlyphSheets();
    ~GlyphSheets();

    // Valid until the next call.
    const GlyphPicture& Get(const GlyphForm& form);

private:
    struct Rasteriser;

    Vec2 TakeRoom(int width, int height);

    std::unique_ptr<Rasteriser> m_Rasteriser;
    std::unordered_map<uint64_t, GlyphPicture> m_Pictures;
    std::shared_ptr<Texture> m_Sheet;
    int m_SheetCount = 0;
    // The shelf that is being filled.
    int m_Left = 0, m_Top = 0, m_Bottom = 0;
};
