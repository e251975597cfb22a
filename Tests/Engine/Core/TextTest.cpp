#include "Engine/Core/Text.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

TEST(Text, CountsAndCutsByUtf16Units)
{
    const std::string text = "a가😀b";
    EXPECT_EQ(Text::Length(text), 5);
    EXPECT_EQ(Text::Left(text, 3), "a가");
    EXPECT_EQ(Text::Left(text, 4), "a가😀");
    EXPECT_EQ(Text::Left(text, -1), "");
    EXPECT_EQ(Text::Encode(Text::Decode(text)), text);
    EXPECT_EQ(Text::Decode("\xEA\xB0z"), U"\uFFFD\uFFFDz");
}

TEST(Text, KnowsBlanksCaseAndWordsOfAllScripts)
{
    EXPECT_EQ(Text::Trim("\u3000\t 관 우\u00A0\n"), "관 우");
    EXPECT_EQ(Text::Trim(" \r\n"), "");
    EXPECT_EQ(Text::ToLower("ÉCOLE Ñ 漢"), "école ñ 漢");
    EXPECT_TRUE(Text::EqualsIgnoringCase("École", "éCOLE"));
    EXPECT_FALSE(Text::EqualsIgnoringCase("École", "ecole"));
    EXPECT_TRUE(Text::EqualsIgnoringAccents("École", "ecole"));
    EXPECT_FALSE(Text::EqualsIgnoringAccents("はは", "ばば"));
    for (const char32_t c : std::u32string_view(U"aZ7_é가カ漢"))
        EXPECT_TRUE(Text::IsWordCharacter(c)) << int(c);
    for (const char32_t c : std::u32string_view(U" @.-。😀"))
        EXPECT_FALSE(Text::IsWordCharacter(c)) << int(c);
}

TEST(Text, OrdersNamesAsAListDoes)
{
    const std::vector<std::string> names = {"apple", "Banana", "cote", "côté", "cotes", "Élodie", "ètienne", "fin",
                                            "Li",    "liu",    "ñu",   "Oz",   "漢",    "가람",   "각",      "나"};
    for (size_t i = 1; i < names.size(); ++i)
    {
        EXPECT_LT(Text::CompareIgnoringCase(names[i - 1], names[i]), 0) << names[i];
        EXPECT_GT(Text::CompareIgnoringCase(names[i], names[i - 1]), 0) << names[i];
    }
}

TEST(Text, SplitsJoinsAndReplaces)
{
    EXPECT_THAT(Text::Split("", ','), ElementsAre(""));
    EXPECT_THAT(Text::Split("a,,b,", ','), ElementsAre("a", "", "b", ""));
    EXPECT_EQ(Text::Replace("aaa-aa", "aa", "aab"), "aaba-aab");
    EXPECT_EQ(Text::Replace("abc", "", "x"), "abc");
}

TEST(Text, ParsesWholeNumbersOnly)
{
    EXPECT_EQ(Text::ParseInt(" +12 "), 12);
    EXPECT_EQ(Text::ParseLong("-9223372036854775808"), INT64_MIN);
    EXPECT_EQ(Text::ParseFloat("0.1"), 0.1f);
    for (const char* text : {"", " ", "+", "+-1", "1.0", "1,000", "12a", "2147483648"})
        EXPECT_EQ(Text::ParseInt(text), std::nullopt) << text;
    for (const char* text : {"nan", "inf", "1e999", "1,5"})
        EXPECT_EQ(Text::ParseDouble(text), std::nullopt) << text;
}
