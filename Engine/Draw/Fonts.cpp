#include "Engine/Draw/Fonts.h"

#include "Engine/Core/Log.h"

#include <fontconfig/fontconfig.h>
#include <harfbuzz/hb.h>

#include <algorithm>

// Fontconfig keeps its configuration in memory until the program ends. Without this function, the address sanitizer
// would report that as a leak.
extern "C" const char* __lsan_default_suppressions()
{
    return "leak:libfontconfig";
}

namespace
{
struct Family
{
    const char* name;
    // If the family is missing, its replacement should support this language.
    const char* language;
};

// One entry for each `FontRegion`. Its name is only the end of the font's name, such as KR in "Noto Sans CJK KR".
constexpr Family CUTS[] = {{"KR", "ko"}, {"JP", "ja"}, {"SC", "zh-cn"}, {"TC", "zh-tw"}};
// Symbola has emoji as outlines, which are drawn in the colour of the text. Emoji that are newer than this font are
// shown as a plain dot.
constexpr Family FALLBACKS[] = {{"Noto Sans", "en"},
                                {"Noto Sans Arabic", "ar"},
                                {"Noto Sans Hebrew", "he"},
                                {"Noto Sans Thai", "th"},
                                {"Symbola", "und-zsye"}};
constexpr char32_t FIRST_EMOJI = 0x1F000, LAST_EMOJI = 0x1FAFF, PLAIN_MARK = 0x2022;

using FontPattern = std::unique_ptr<FcPattern, decltype(&FcPatternDestroy)>;

// The system's font of this family or, if that is missing, the best replacement for the language. Only fonts with
// outlines are considered: those with pictures, like most emoji fonts, would draw nothing.
FontPattern Match(const FcChar8* family, const char* language, bool isBold)
{
    const FontPattern wanted(FcPatternBuild(nullptr, FC_LANG, FcTypeString, language, FC_WEIGHT, FcTypeInteger,
                                            isBold ? FC_WEIGHT_BOLD : FC_WEIGHT_REGULAR, FC_SCALABLE, FcTypeBool,
                                            FcTrue, FC_COLOR, FcTypeBool, FcFalse, nullptr),
                             FcPatternDestroy);
    FcConfigSubstitute(nullptr, wanted.get(), FcMatchPattern);
    FcDefaultSubstitute(wanted.get());
    // Add the family only now, at the front of the list. Otherwise the user's own font rules, which are applied above,
    // could replace it.
    FcPatternAdd(wanted.get(), FC_FAMILY, {FcTypeString, {family}}, FcFalse);
    FcResult result{};
    return {FcFontMatch(nullptr, wanted.get(), &result), FcPatternDestroy};
}

bool IsOf(const FcChar8* family, const FcPattern* font)
{
    FcChar8* name = nullptr;
    for (int i = 0; FcPatternGetString(font, FC_FAMILY, i, &name) == FcResultMatch; ++i)
        if (FcStrCmpIgnoreCase(name, family) == 0)
            return true;
    return false;
}

// The file of a font, and the index of its face in that file. HarfBuzz and FreeType use the same index.
std::pair<std::string, int> Locate(const std::string& family, const char* language, bool isBold)
{
    const auto* wanted = reinterpret_cast<const FcChar8*>(family.c_str());
    const FontPattern font = Match(wanted, language, isBold);
    const std::string missing = "the font " + family + (isBold ? " Bold" : "") + " is missing, and ";
    FcChar8* file = nullptr;
    int number = 0;
    if (!font || FcPatternGetString(font.get(), FC_FILE, 0, &file) != FcResultMatch)
    {
        Log::Error(missing + "the system has no other: Tools/packages.txt lists the packages");
        return {};
    }
    FcPatternGetInteger(font.get(), FC_INDEX, 0, &number);
    const std::string path(reinterpret_cast<const char*>(file));
    if (!IsOf(wanted, font.get()))
        Log::Warning(missing + path + " stands in for it");
    return {path, number};
}

// The last character that is kerned. Latin letters and their punctuation come before it.
constexpr char32_t LAST_KERNED = 0x206F;

// Whether the character is Hebrew, Arabic or Thai. In these scripts, a letter's form or place depends on its
// neighbours.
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

// The length of the Hebrew, Arabic or Thai passage at the start of the text, including the blanks between its words.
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
    std::string family;
    bool isBold;
    std::string file;
    int number;
    std::unique_ptr<hb_blob_t, decltype(&hb_blob_destroy)> blob{hb_blob_create_from_file(file.c_str()),
                                                                hb_blob_destroy};
    std::unique_ptr<hb_face_t, decltype(&hb_face_destroy)> face{hb_face_create(blob.get(), number), hb_face_destroy};
    std::unique_ptr<hb_font_t, decltype(&hb_font_destroy)> font{hb_font_create(face.get()), hb_font_destroy};
    std::unique_ptr<hb_buffer_t, decltype(&hb_buffer_destroy)> buffer{hb_buffer_create(), hb_buffer_destroy};
    float unit = 1.f / hb_face_get_upem(face.get());
    std::unordered_map<uint32_t, float> kerning;

    // Puts the glyphs of the text into `buffer` and returns their number.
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

void Fonts::SetTitleFace(const std::string& family)
{
    m_TitleFace = Open(family, CUTS[size_t(m_Region)].language, Typeface::Title);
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

uint16_t Fonts::Open(const std::string& family, const char* language, Typeface typeface)
{
    const bool isBold = typeface != Typeface::Sans;
    for (size_t i = 0; i < m_Faces.size(); ++i)
        if (m_Faces[i]->family == family && m_Faces[i]->isBold == isBold)
            return uint16_t(i);
    const auto [file, number] = Locate(family, language, isBold);
    m_Faces.emplace_back(new Face{family, isBold, file, number});
    return uint16_t(m_Faces.size() - 1);
}

uint16_t Fonts::MainFace(Typeface typeface)
{
    if (typeface == Typeface::Title && m_TitleFace)
        return *m_TitleFace;
    const auto& [cut, language] = CUTS[size_t(m_Region)];
    return Open((typeface == Typeface::Title ? "Noto Serif CJK " : "Noto Sans CJK ") + std::string(cut), language,
                typeface);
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
        if (next == std::size(FALLBACKS))
            return character >= FIRST_EMOJI && character <= LAST_EMOJI ? Search(typeface, PLAIN_MARK)
                                                                       : Glyph{main, 0, m_Faces[main]->Advance(0)};
        face = Open(FALLBACKS[next].name, FALLBACKS[next].language, typeface);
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
