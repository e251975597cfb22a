#include "Engine/Draw/Fonts.h"

#include "Engine/Core/Log.h"

#include <harfbuzz/hb.h>

#include <algorithm>

namespace
{
const std::string FOLDER = "/usr/share/fonts/";
// By typeface. Each holds a face for every region.
constexpr const char* MAIN_FILES[] = {"NotoSansCJK-Regular.ttc", "NotoSansCJK-Bold.ttc", "NotoSerifCJK-Bold.ttc"};
constexpr int FACE_OF_REGION[] = {1, 0, 2, 3};
constexpr const char* FALLBACKS[] = {"NotoSans", "NotoSansArabic", "NotoSansHebrew", "NotoSansThai"};
// Emoji as outlines, which take the colour of their text. Younger ones than this font are a plain mark.
constexpr const char* EMOJI_FILE = "truetype/ancient-scripts/Symbola_hint.ttf";
constexpr char32_t FIRST_EMOJI = 0x1F000, LAST_EMOJI = 0x1FAFF, PLAIN_MARK = 0x2022;

// Beyond the punctuation of Latin texts no pair is kerned.
constexpr char32_t LAST_KERNED = 0x206F;

// Hebrew, Arabic and Thai: a letter's form or place depends on its neighbours.
bool IsJoined(char32_t c)
{
    return (c >= 0x590 && c <= 0x6FF) || (c >= 0xE00 && c <= 0xE7F);
}

bool IsInvisible(char32_t c)
{
    return c < ' ' || (c >= 0x7F && c < 0xA0) || c == 0x34F || (c >= 0x200B && c <= 0x200F) ||
           (c >= 0x2028 && c <= 0x202E) || (c >= 0x2060 && c <= 0x206F) || (c >= 0xFE00 && c <= 0xFE0F) ||
           c == 0xFEFF || (c >= 0x1F3FB && c <= 0x1F3FF); // the skin colours of emoji
}

bool IsKerned(char32_t c)
{
    return c > ' ' && c <= LAST_KERNED && !IsInvisible(c);
}

// How many characters at the start are joined ones, with the blanks between them.
size_t JoinedLength(std::u32string_view text)
{
    size_t length = 0;
    for (size_t i = 0; i < text.size() && (IsJoined(text[i]) || text[i] == ' '); ++i)
        if (text[i] != ' ')
            length = i + 1;
    return length;
}
} // namespace

struct Fonts::Face
{
    std::string file;
    int number;
    std::unique_ptr<hb_blob_t, decltype(&hb_blob_destroy)> blob{hb_blob_create_from_file(file.c_str()),
                                                                hb_blob_destroy};
    std::unique_ptr<hb_face_t, decltype(&hb_face_destroy)> face{hb_face_create(blob.get(), number), hb_face_destroy};
    std::unique_ptr<hb_font_t, decltype(&hb_font_destroy)> font{hb_font_create(face.get()), hb_font_destroy};
    std::unique_ptr<hb_buffer_t, decltype(&hb_buffer_destroy)> buffer{hb_buffer_create(), hb_buffer_destroy};
    float unit = 1.f / hb_face_get_upem(face.get());
    std::unordered_map<uint32_t, float> kerning;

    // Into the buffer; gives the number of glyphs.
    unsigned Shape(std::u32string_view text)
    {
        static constexpr hb_feature_t NO_LIGATURES{HB_TAG('l', 'i', 'g', 'a'), 0, 0, HB_FEATURE_GLOBAL_END};
        hb_buffer_clear_contents(buffer.get());
        hb_buffer_add_utf32(buffer.get(), reinterpret_cast<const uint32_t*>(text.data()), int(text.size()), 0, -1);
        hb_buffer_guess_segment_properties(buffer.get());
        hb_shape(font.get(), buffer.get(), &NO_LIGATURES, 1);
        return hb_buffer_get_length(buffer.get());
    }
    hb_codepoint_t ShapedIndex(size_t i) const { return hb_buffer_get_glyph_infos(buffer.get(), nullptr)[i].codepoint; }
    float ShapedAdvance(size_t i) const
    {
        return hb_buffer_get_glyph_positions(buffer.get(), nullptr)[i].x_advance * unit;
    }
    float Advance(hb_codepoint_t index) const { return hb_font_get_glyph_h_advance(font.get(), index) * unit; }
};

Fonts::Fonts() = default;
Fonts::~Fonts() = default;

void Fonts::SetRegion(FontRegion region)
{
    m_Region = region;
    m_Known = {};
    ++m_Edition;
}

void Fonts::SetTitleFace(const std::string& file, int number)
{
    m_TitleFace = Open(FOLDER + file, number);
    m_Known = {};
    ++m_Edition;
}

void Fonts::Shape(Typeface typeface, std::u32string_view text, std::span<Glyph> glyphs)
{
    for (size_t i = 0; i < text.size(); ++i)
    {
        const Glyph& glyph = glyphs[i] = Find(typeface, text[i]);
        if (IsJoined(text[i]))
        {
            const size_t length = JoinedLength(text.substr(i));
            ShapeJoined(glyph.face, text.substr(i, length), glyphs.subspan(i, length));
            i += length - 1;
        }
        else if (i > 0 && glyphs[i - 1].face == glyph.face && IsKerned(text[i - 1]) && IsKerned(text[i]))
            glyphs[i - 1].advance += Kerning(glyph.face, text[i - 1], text[i]);
    }
}

std::pair<std::string_view, int> Fonts::FileOf(uint16_t face) const
{
    unsigned size = 0;
    const char* bytes = hb_blob_get_data(m_Faces[face]->blob.get(), &size);
    return {{bytes, size}, m_Faces[face]->number};
}

uint16_t Fonts::Open(const std::string& file, int number)
{
    for (size_t i = 0; i < m_Faces.size(); ++i)
        if (m_Faces[i]->file == file && m_Faces[i]->number == number)
            return uint16_t(i);
    if (hb_blob_get_length(m_Faces.emplace_back(new Face{file, number})->blob.get()) == 0)
        Log::Error("the font " + file + " is missing: Tools/packages.txt lists its package");
    return uint16_t(m_Faces.size() - 1);
}

uint16_t Fonts::MainFace(Typeface typeface)
{
    if (typeface == Typeface::Title && m_TitleFace)
        return *m_TitleFace;
    return Open(FOLDER + "opentype/noto/" + MAIN_FILES[size_t(typeface)], FACE_OF_REGION[size_t(m_Region)]);
}

Glyph Fonts::Find(Typeface typeface, char32_t character)
{
    Known& known = m_Known[size_t(typeface)];
    Glyph& glyph = character < known.ascii.size() ? known.ascii[character] : known.others[character];
    if (glyph.index == Glyph::BLANK && glyph.advance == 0)
        glyph = Search(typeface, character);
    return glyph;
}

Glyph Fonts::Search(Typeface typeface, char32_t character)
{
    if (character == '\t')
        character = ' ';
    if (IsInvisible(character))
        return {};
    const uint16_t main = MainFace(typeface);
    uint16_t face = main;
    hb_codepoint_t index = 0;
    for (size_t next = 0; !hb_font_get_nominal_glyph(m_Faces[face]->font.get(), character, &index); ++next)
    {
        if (next > std::size(FALLBACKS))
            return character >= FIRST_EMOJI && character <= LAST_EMOJI ? Search(typeface, PLAIN_MARK)
                                                                       : Glyph{main, 0, m_Faces[main]->Advance(0)};
        const char* weight = typeface == Typeface::Sans ? "-Regular.ttf" : "-Bold.ttf";
        face = next == std::size(FALLBACKS) ? Open(FOLDER + EMOJI_FILE, 0)
                                            : Open(FOLDER + "truetype/noto/" + FALLBACKS[next] + weight, 0);
    }
    return {face, character == ' ' ? Glyph::BLANK : uint16_t(index), m_Faces[face]->Advance(index)};
}

float Fonts::Kerning(uint16_t number, char32_t first, char32_t second)
{
    Face& face = *m_Faces[number];
    const auto [known, isNew] = face.kerning.try_emplace(first << 16 | second, 0.f);
    const char32_t pair[] = {first, second};
    if (isNew && face.Shape({pair, 2}) == 2)
        known->second = face.ShapedAdvance(0) - face.Advance(face.ShapedIndex(0));
    return known->second;
}

void Fonts::ShapeJoined(uint16_t number, std::u32string_view text, std::span<Glyph> glyphs)
{
    Face& face = *m_Faces[number];
    const size_t count = face.Shape(text);
    for (size_t i = 0; i < glyphs.size(); ++i)
        glyphs[i] = i < count ? Glyph{number, uint16_t(face.ShapedIndex(i)), face.ShapedAdvance(i)} : Glyph{};
}
