#include "Engine/Draw/GlyphSheets.h"

#include "Engine/Scene/Application.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_OUTLINE_H
#include FT_STROKER_H

#include <algorithm>
#include <cmath>
#include <map>

namespace
{
constexpr int SHEET_SIDE = 1024;
constexpr int MOST_SHEETS = 4;
constexpr float WIDEST_OUTLINE = 31;
// Sizes and outlines are rounded to 1/8 pixel, and then converted to FreeType's unit of 1/64 pixel.
constexpr int STEPS = 8;

uint64_t Steps(float pixels, float most)
{
    return uint64_t(std::clamp(pixels, 0.f, most) * STEPS + 0.5f);
}

uint64_t KeyOf(const GlyphForm& form)
{
    return uint64_t(form.glyph.face) << 48 | uint64_t(form.glyph.index) << 32 |
           Steps(form.size, GlyphForm::LARGEST_SIZE) << 16 | Steps(form.outline, WIDEST_OUTLINE) << 8 |
           uint64_t(form.narrowed * 16) << 3 | form.phase << 1 | form.slanted;
}

// A white picture of the glyph, with a transparent border of one pixel for the texture filter.
Image ImageOf(const FT_Bitmap& bitmap)
{
    Image image(int(bitmap.width) + 2, int(bitmap.rows) + 2);
    for (int y = 0; y < int(bitmap.rows); ++y)
        for (int x = 0; x < int(bitmap.width); ++x)
        {
            const uint8_t cover = bitmap.buffer[y * bitmap.pitch + x];
            image.At(x + 1, y + 1) = {cover, cover, cover, cover};
        }
    return image;
}
} // namespace

struct GlyphSheets::Rasteriser
{
    struct Formed
    {
        Image image;
        Vec2 upperLeft;
    };

    Rasteriser()
    {
        FT_Init_FreeType(&library);
        FT_Stroker_New(library, &stroker);
    }
    ~Rasteriser()
    {
        FT_Stroker_Done(stroker);
        FT_Done_FreeType(library);
    }

    FT_Face FaceOf(uint16_t number)
    {
        const auto [face, isNew] = faces.try_emplace(number);
        if (isNew)
        {
            const auto [file, index] = fonts.FileOf(number);
            FT_New_Memory_Face(library, reinterpret_cast<const FT_Byte*>(file.data()), FT_Long(file.size()), index,
                               &face->second);
        }
        return face->second;
    }

    FT_Glyph Load(const GlyphForm& form)
    {
        const FT_Face face = FaceOf(form.glyph.face);
        const auto size = FT_Long(Steps(form.size, GlyphForm::LARGEST_SIZE) * 64 / STEPS);
        FT_Glyph glyph = nullptr;
        if (!face || FT_Set_Char_Size(face, 0, size, 72, 72) ||
            FT_Load_Glyph(face, form.glyph.index, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP) ||
            FT_Get_Glyph(face->glyph, &glyph))
            return nullptr;
        const FT_Matrix shape{FT_Fixed(form.narrowed * 0x10000), form.slanted ? 0x3600 : 0, 0, 0x10000};
        const FT_Vector shift{form.phase * 64 / GlyphForm::PHASES, 0};
        FT_Glyph_Transform(glyph, &shape, &shift);
        if (const auto radius = FT_Fixed(Steps(form.outline, WIDEST_OUTLINE) * 64 / STEPS))
        {
            FT_Stroker_Set(stroker, radius, FT_STROKER_LINECAP_ROUND, FT_STROKER_LINEJOIN_ROUND, 0);
            FT_Glyph_StrokeBorder(&glyph, stroker, false, true);
        }
        return glyph;
    }

    std::optional<Formed> Form(const GlyphForm& form)
    {
        FT_Glyph glyph = Load(form);
        std::optional<Formed> formed;
        if (glyph && !FT_Glyph_To_Bitmap(&glyph, FT_RENDER_MODE_NORMAL, nullptr, true))
            if (const auto* drawn = reinterpret_cast<FT_BitmapGlyph>(glyph); drawn->bitmap.width > 0)
                formed = Formed{ImageOf(drawn->bitmap), {float(drawn->left - 1), float(drawn->top + 1)}};
        FT_Done_Glyph(glyph);
        return formed;
    }

    Fonts& fonts = App().Single<Fonts>();
    FT_Library library = nullptr;
    FT_Stroker stroker = nullptr;
    std::map<uint16_t, FT_Face> faces;
};

GlyphSheets::GlyphSheets() : m_Rasteriser(std::make_unique<Rasteriser>()) {}

GlyphSheets::~GlyphSheets() = default;

const GlyphPicture& GlyphSheets::Get(const GlyphForm& form)
{
    const uint64_t key = KeyOf(form);
    if (const auto known = m_Pictures.find(key); known != m_Pictures.end())
        return known->second;
    const auto formed = m_Rasteriser->Form(form);
    if (!formed || std::max(formed->image.width, formed->image.height) > SHEET_SIDE)
        return m_Pictures[key];

    const Vec2 size{float(formed->image.width), float(formed->image.height)};
    const Vec2 place = TakeRoom(formed->image.width, formed->image.height);
    m_Sheet->Paste(formed->image, int(place.x), int(place.y));
    const Vec2 corner = formed->upperLeft - Vec2{0, size.y};
    return m_Pictures[key] = {m_Sheet, {place, place + size}, {corner, corner + size}};
}

Vec2 GlyphSheets::TakeRoom(int width, int height)
{
    if (m_Left + width > SHEET_SIDE)
    {
        m_Left = 0;
        m_Top = m_Bottom;
    }
    if (!m_Sheet || m_Top + height > SHEET_SIDE)
    {
        // When all sheets are full, forget them and start again, which is cheap. A label keeps an old sheet alive while
        // it still shows glyphs from it.
        if (m_SheetCount++ % MOST_SHEETS == 0)
            m_Pictures.clear();
        m_Sheet = std::make_shared<Texture>(Image(SHEET_SIDE, SHEET_SIDE));
        m_Left = m_Top = m_Bottom = 0;
    }
    m_Bottom = std::max(m_Bottom, m_Top + height);
    return {float(std::exchange(m_Left, m_Left + width)), float(m_Top)};
}
