#include "Engine/Interface/Label.h"

#include "Engine/Core/Text.h"
#include "Engine/Draw/TextLayout.h"
#include "Engine/Interface/Inks.h"
#include "Engine/Scene/Theme.h"
#include "Tests/Support/AppTest.h"

#include <ctime>

using testing::ElementsAre;

namespace
{
struct LabelTest : AppTest
{
    Ref<Label> Make(const std::string& attributes, std::string_view text = "")
    {
        const Ref<Label> label = Build("<label name='L' font-size='20' line='30' " + attributes + "/>")->Get<Label>();
        label->SetText(text);
        return label;
    }

    float WidthOf(std::string_view text) { return Make("", text)->PrintedSize().x; }

    // Breaks the text into lines of this width, at a font size of 10: a Han character is 10 wide.
    static std::vector<std::string> LinesOf(std::string_view text, float width)
    {
        TextLayout layout;
        layout.Measure(text, true, Typeface::Sans);
        layout.Break(10, width);
        std::vector<std::string> lines;
        for (const TextLayout::Line& line : layout.lines)
            lines.push_back(Text::Encode(layout.text.characters.substr(line.begin, line.end - line.begin)));
        return lines;
    }
};
} // namespace

TEST(Marks, AreNotPrintedButOtherBracketsAre)
{
    const std::pair<const char*, const char*> cases[] = {
        {"[FFBF00][Iron Sword][-] breaks", "[Iron Sword] breaks"},
        {"[c][c][ffbf00]a[-][/c][/c][-]", "a"},
        {"[b]open [url=x]and cut [FF00", "open and cut [FF00"},
        {"[] [/] [12345] [FFBF00FF] [B] [[b]x", "[] [/] [12345] [FFBF00FF] [B] [x"},
    };
    for (const auto& [text, printed] : cases)
        EXPECT_EQ(WithoutMarks(text), printed);
}

TEST(Marks, ATextFullOfBracketsTakesNoLongerThanOthers)
{
    const std::string brackets(1 << 21, '[');
    const std::clock_t start = std::clock();
    EXPECT_EQ(WithoutMarks(brackets), brackets);
    EXPECT_EQ(WithoutMarks(brackets + "]"), brackets + "]");
    EXPECT_LT((std::clock() - start) / CLOCKS_PER_SEC, 5) << "seconds of computing";
}

TEST(Marks, ColoursNest)
{
    MarkedText text;
    text.Read("a[FF0000]b[00ff00]c[-]d[-]e", true);
    std::vector<std::optional<Color>> colors;
    for (const TextRun& run : text.runs)
        colors.push_back(run.color);
    const Color red = Color::Rgb(0xFF0000);
    EXPECT_THAT(colors, ElementsAre(std::nullopt, red, Color::Rgb(0x00FF00), red, std::nullopt));
}

TEST(Marks, WhatAPlayerTypedNeverActsAsOne)
{
    for (const std::string name : {"b", "FF0000", "-", "/c", "url=x", "[b]x", "b]x", "x[", "[[-]]"})
        for (const auto& [before, after] : {std::pair{"", ""}, {"[", "]"}, {"x", "b]"}})
            EXPECT_EQ(WithoutMarks(before + Literal(name) + after), before + name + after);
    EXPECT_EQ(Literal("Shen\nYi"), "Shen Yi") << "a name is one line";
    EXPECT_EQ(LiteralLines("Shen\nYi"), "Shen\nYi");
}

TEST_F(LabelTest, KnowsItsPrintedSizeAtOnceAlsoWhileHidden)
{
    const Ref<Label> label = Make("scale='3'");
    label->Node().SetActive(false);
    label->SetText("[FFBF00]翡翠冠[-]\n玉");
    EXPECT_EQ(label->PrintedSize(), (Vec2{60, 60}));
    label->SetFontSize(40);
    EXPECT_EQ(label->Size(), (Vec2{120, 120}));
    label->SetFit(LabelFit::Wrap);
    label->SetWidth(90);
    EXPECT_EQ(label->PrintedSize(), (Vec2{80, 180}));
    EXPECT_EQ(label->Size(), (Vec2{90, 180}));
    label->SetMaxLines(1);
    EXPECT_EQ(label->Height(), 60);
}

TEST_F(LabelTest, BreaksLinesByTheRulesOfEachScript)
{
    EXPECT_THAT(LinesOf("one two  three\n\nfour", 42), ElementsAre("one two", "three", "", "four"));
    EXPECT_THAT(LinesOf("翡翠冠。玉", 30), ElementsAre("翡翠", "冠。玉"));
    EXPECT_THAT(LinesOf("翡翠「冠」", 30), ElementsAre("翡翠", "「冠」"));
    EXPECT_THAT(LinesOf("가나 다라마", 35), ElementsAre("가나", "다라마"));
    EXPECT_THAT(LinesOf("oui non ?", 38), ElementsAre("oui", "non ?"));
    EXPECT_THAT(LinesOf("0000000", 20), ElementsAre("000", "000", "0"));
    EXPECT_THAT(LinesOf("ab", 0), ElementsAre("a", "b"));
}

TEST_F(LabelTest, ShrinksIntoItsBoxAndGrowsBack)
{
    const Ref<Label> label = Make("fit='shrink' size='60 24'", "翡翠冠翡翠冠");
    EXPECT_EQ(label->LineCount(), 1);
    EXPECT_EQ(label->PrintedSize(), (Vec2{60, 15}));
    EXPECT_EQ(label->Size(), (Vec2{60, 24}));
    label->SetHeight(50);
    EXPECT_EQ(label->PrintedSize(), (Vec2{60, 60}));

    label->SetText("Champions");
    EXPECT_EQ(label->LineCount(), 1) << "a word is set smaller rather than split";
    label->SetText("翡翠冠翡");
    EXPECT_EQ(label->LineCount(), 1) << "nor is a last letter left alone";

    label->SetText(std::string(50, '\n') + "冠");
    EXPECT_TRUE(label->IsCut());
    EXPECT_EQ(label->LineCount(), 5) << "what doesn't fit even in the smallest letters covers nothing";
}

TEST_F(LabelTest, ASingleLineIsNarrowedBeforeItGetsTooSmallToRead)
{
    const Ref<Label> label = Make("fit='line' font-size='24' line='24' size='200 30'", "翡翠冠翡翠冠翡翠");
    for (const Vec2 printed : {Vec2{176, 22}, {160, 20}, {140, 20}, {120, 20}, {96, 16}})
    {
        label->SetWidth(int(printed.x));
        EXPECT_EQ(label->PrintedSize(), printed);
    }
}

TEST_F(LabelTest, KernsJoinsAndFollowsTheRegion)
{
    EXPECT_LT(WidthOf("ToToToToTo"), WidthOf("TTTTT") + WidthOf("ooooo") - 5);
    EXPECT_LT(WidthOf("ببببب"), 3 * WidthOf("ب")) << "joined letters are narrower than single ones";
    EXPECT_GT(WidthOf("a[b]bbbbbb"), WidthOf("abbbbbb"));

    // Characters that print nothing take no space, and must not make the text narrower either.
    for (const char32_t character : std::u32string_view(U"\u200B\u2060\u034F\uFE0F"))
        EXPECT_GE(WidthOf("T" + Text::Encode(std::u32string(9, character)) + "o"), WidthOf("To"));
    // The font has the first emoji, but not the second, which is newer. Neither may print the crossed box of a missing
    // glyph.
    for (const char* emoji : {"😀", "🥰"})
        EXPECT_NE(WidthOf(emoji), WidthOf("\uE000")) << "a crossed box";

    const Ref<Label> quote = Make("font='title'", "“");
    EXPECT_LT(quote->Width(), 20);
    SetFontRegion(FontRegion::SimplifiedChinese);
    EXPECT_EQ(quote->Width(), 20);
}

TEST_F(LabelTest, FindsLinksAndCaretsByPlace)
{
    const Ref<Label> label = Make("pivot='topleft' at='100 100' scale='2'", "翡[url=http://a/b]翠[/url]冠\n玉");
    EXPECT_EQ(label->LinkAt({150, 90}), "http://a/b");
    for (const Vec2 beside : {Vec2{130, 90}, {190, 90}, {150, 110}, {150, 20}, {90, 90}})
        EXPECT_EQ(label->LinkAt(beside), std::nullopt);

    EXPECT_EQ(label->CaretAt(3), (Rect{{60, -30}, {60, 0}}));
    EXPECT_EQ(label->CaretAt(4), (Rect{{0, -60}, {0, -30}}));
    EXPECT_EQ(label->IndexAt({155, 90}), 1);
    EXPECT_EQ(label->IndexAt({165, 900}), 2);
    EXPECT_EQ(label->IndexAt({900, -900}), 5);
}

TEST_F(LabelTest, OnPaperEachColourKeepsItsMeaning)
{
    const std::pair<unsigned, const char*> cases[] = {
        {0xFF3D3D, "red-ink"},  {0xFF5000, "red-ink"},   {0xFF6364, "red-ink"},  {0xFF7000, "gold-ink"},
        {0xFFBF00, "gold-ink"}, {0x76C422, "green-ink"}, {0x36A3DC, "blue-ink"}, {0xE351E5, "violet-ink"},
    };
    for (const auto& [color, twin] : cases)
        EXPECT_EQ(Inks().OnPaper(Color::Rgb(color)), Theme::Current().FindColor(twin)) << std::hex << color;
}

// The contrast ratio of WCAG 2, from 1 to 21. Small letters need 4.5.
double Contrast(Color one, Color other)
{
    const auto [darker, lighter] = std::minmax({Inks::Luminance(one), Inks::Luminance(other)});
    return (lighter + 0.05) / (darker + 0.05);
}

TEST_F(LabelTest, SmallLettersCanBeReadOnTheirBackgrounds)
{
    const auto named = [](const char* color) { return Theme::Current().FindColor(color).value(); };
    const std::pair<const char*, const char*> onPaper[] = {
        {"faint", "paper"},    {"wash", "fold"},     {"gold-ink", "fold"},  {"red-ink", "fold"},
        {"green-ink", "slip"}, {"blue-ink", "fold"}, {"violet-ink", "fold"}};
    for (const auto& [ink, ground] : onPaper)
        EXPECT_GE(Contrast(named(ink), named(ground)), 4.5) << ink << " on " << ground;

    constexpr Color STROKE_ON_A_MAP = Color::Rgb(0x4A3F34);
    for (const unsigned color : {0xFA4646, 0x36A3DC, 0xDD9C00, 0xE351E5, 0xA99276})
        EXPECT_GE(Contrast(Inks().Lightened(Color::Rgb(color)), STROKE_ON_A_MAP), 4.5) << std::hex << color;
    for (const unsigned red : {0xFF0000, 0xC00000})
        EXPECT_GE(Contrast(Inks().OnDark(Color::Rgb(red)), named("lacquer")), 4.5) << std::hex << red;
}
