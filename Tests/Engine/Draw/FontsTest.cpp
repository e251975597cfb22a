#include "Engine/Draw/Fonts.h"

#include "Tests/Support/AppTest.h"

#include <fontconfig/fontconfig.h>

using testing::ElementsAre;

namespace
{
struct FontsTest : AppTest
{
    // The glyph indexes. 0 is the crossed box that stands for a missing glyph.
    static std::vector<int> Shape(Fonts& fonts, Typeface typeface, std::u32string_view text)
    {
        std::vector<Glyph> glyphs(text.size());
        fonts.Shape(typeface, text, glyphs);
        std::vector<int> numbers;
        for (const Glyph& glyph : glyphs)
            numbers.push_back(glyph.index);
        return numbers;
    }
};
} // namespace

TEST_F(FontsTest, WhereOneIsMissingAnotherOfThatLanguageStandsIn)
{
    Fonts fonts;
    fonts.SetTitleFace("Brush of Yore");
    EXPECT_THAT(Shape(fonts, Typeface::Title, U"W비"), testing::Each(testing::Gt(0)));
    EXPECT_THAT(TakeWarnings(), ElementsAre(testing::StartsWith("the font Brush of Yore Bold is missing, and /")));
}

TEST_F(FontsTest, WhatThePlayerPrefersInOtherProgramsChangesNone)
{
    Fonts usual, fonts;
    const auto* rule = reinterpret_cast<const FcChar8*>(R"(
        <fontconfig>
          <match><edit name="family" mode="prepend" binding="strong"><string>Symbola</string></edit></match>
        </fontconfig>)");
    const std::vector<int> before = Shape(usual, Typeface::Sans, U"W");
    ASSERT_TRUE(FcConfigParseAndLoadFromMemory(FcConfigGetCurrent(), rule, FcTrue));
    EXPECT_EQ(Shape(fonts, Typeface::Sans, U"W"), before);
    FcInitReinitialize();
}
