#include "Project/Global/Managers/LocalString/StringUtil.h"

#include "Engine/Interface/Label.h"
#include "Project/Data/GLEnum/StringIDs.h"
#include "Project/Global/CLConst.h"
#include "Tests/Support/AppTest.h"

#include <ctime>
#include <regex>

using namespace StringUtil;
using testing::ElementsAre;

namespace
{
class StringUtilTest : public AppTest
{
protected:
    void Speak(SystemLanguage language)
    {
        App().Device().language = language;
        Restart();
    }
};

TimeSpan Span(int days, int hours, int minutes, double seconds)
{
    return TimeSpan::FromSeconds(((days * 24 + hours) * 60 + minutes) * 60 + seconds);
}
} // namespace

TEST_F(StringUtilTest, CutsCountsShortButNeverToZero)
{
    const std::tuple<int64_t, int64_t, const char*> cases[] = {{999, 999, "999"},
                                                               {999, 1000, "1K"},
                                                               {999, -1500, "-1K"},
                                                               {999, 99'999, "99K"},
                                                               {999, 100'000, "100K"},
                                                               {999, 1'000'000, "1M"},
                                                               {99, 500, "500"},
                                                               {99'999, 99'999, "99,999"},
                                                               {99'999, 9'999'999, "9,999K"},
                                                               {99'999, 123'456'789, "123M"},
                                                               {9999, 5'000'000'000, "5G"},
                                                               {999, INT64_MIN, "-9,223,372T"}};
    for (const auto& [most, count, text] : cases)
        EXPECT_EQ(GetCountString(most, count), text);

    EXPECT_EQ(GetCountString(999, 1500, true), "+1K");
    EXPECT_EQ(GetCountString(999, 0, true), "0");
    EXPECT_EQ(GetCountString(999, 5, false), "5");
    EXPECT_EQ(GetRankString(0), "-");
    EXPECT_EQ(GetRankString(1234), "1,234");
}

TEST_F(StringUtilTest, ColoursWhatIsLacking)
{
    const auto lack = [](const char* text) { return Colored(CLConst::LACK_CONDITION_COLOR, text); };
    const auto enough = [](const char* text) { return Colored(CLConst::DEFAULT_RESOURCES_COLOR, text); };
    EXPECT_EQ(Colored({255, 0, 51}, "x"), "[c][FF0033]x[-][/c]");
    EXPECT_EQ(GetCountString(999, 2000, 1999), lack("2K"));
    EXPECT_EQ(GetCountString(999, 2000, 2000), enough("2K"));
    EXPECT_EQ(GetOverString(1000, 1001), lack("1001"));
    EXPECT_EQ(GetOverString(1000, 1000), enough("1000"));
    EXPECT_EQ(GetKingdomActionConvoyString(3000, 500, 999), lack("3K / 500"));
    EXPECT_EQ(GetKingdomActionFoodString(3000, 4000, 999), enough("3K"));
}

TEST_F(StringUtilTest, WritesPercents)
{
    EXPECT_EQ(GetPercentString(0.1234, 2, false, true), "+12.34%");
    EXPECT_EQ(GetPercentString(0.1, 2, false, false), "10%");
    EXPECT_EQ(GetPercentString(12.5, 2, true, false), "1,250.00%");
    EXPECT_EQ(GetPercentString(-0.05, 1, false, true), "-5%");
    EXPECT_EQ(GetPercentString(0.125, 0, false, false), "13%");
}

TEST_F(StringUtilTest, WritesRanksAsEachLanguageDoes)
{
    std::vector<std::string> english;
    for (const int number : {-1, 1, 2, 3, 4, 10, 11, 13, 21, 112, 1001})
        english.push_back(GetRankText(number));
    EXPECT_THAT(english,
                ElementsAre("0", "1st", "2nd", "3rd", "4th", "10th", "11th", "13th", "21st", "112th", "1,001st"));

    Speak(SystemLanguage::French);
    EXPECT_EQ(GetRankText(1), "1er");
    EXPECT_EQ(GetRankText(2), "2ème");

    Speak(SystemLanguage::Korean);
    EXPECT_EQ(GetOderText(-2), "-2");
    EXPECT_EQ(GetRankText(2), "2위");
}

TEST_F(StringUtilTest, WritesDurations)
{
    const std::tuple<TimeSpan, const char*, const char*> cases[] = {
        {Span(0, 0, 0, -1), " 0s", "00:00:00"},   {Span(0, 0, 0, 0.4), " 0s", "00:00:00"},
        {Span(0, 1, 0, 5), " 1h 5s", "01:00:05"}, {Span(0, 23, 59, 59), " 23h 59m 59s", "23:59:59"},
        {Span(1, 0, 59, 0), "1d 59m", "1d"},      {Span(1, 2, 3, 4), "1d 2h 3m 4s", "1d 2h"}};
    for (const auto& [span, text, clock] : cases)
    {
        EXPECT_EQ(GetTextTime(span), text);
        EXPECT_EQ(GetBuildTimeString(span), clock);
    }
    Speak(SystemLanguage::Japanese);
    EXPECT_EQ(GetBuildTimeString(Span(1, 2, 3, 4)), "1日 2時間");
}

TEST_F(StringUtilTest, WrapsTheColourRunsThatStayOnALine)
{
    EXPECT_EQ(ProcessWidgetText("a [ffBF00][Sword][-] b [000000]c[-][-]"),
              "a [c][ffBF00][Sword][-][/c] b [c][000000]c[-][/c][-]");
    for (const char* plain : {"[FFBF00]a\nb[-]", "[FFBF00]open", "[Wizard]a[-]", "[FFBF0"})
        EXPECT_EQ(ProcessWidgetText(plain), plain);

    const std::regex run(GetWidgetColorStartRegexpPattern() + "a" + GetWidgetColorEndRegexpPattern());
    for (const char* text : {"[ffBF00]a[-]", "[Wizard]a[-]", "[FFBF000]a[-]", "[FFBF00]a[]"})
        EXPECT_EQ(std::regex_match(text, run), ProcessWidgetText(text) != text) << text;
}

TEST_F(StringUtilTest, JoinsATitleAndAValue)
{
    constexpr auto COLON = Caption::TitleAndValueFormatColon;
    EXPECT_EQ(GetTitleWithValue(Caption::Season, Caption::SeasonWinter, COLON), "Season : Winter");
    EXPECT_EQ(GetTitleWithValue("Season", Caption::SeasonWinter, COLON), "Season : ");
    EXPECT_EQ(GetTitleWithValue(nullptr, "3", COLON), " : 3");

    for (const SystemLanguage language : {SystemLanguage::English, SystemLanguage::French, SystemLanguage::Spanish})
    {
        Speak(language);
        EXPECT_EQ(GetTitleWithValue("A", "B", COLON), "A" + GetDelimiterSimbol(true) + "B") << NameOf(language);
    }
}

TEST_F(StringUtilTest, SplitsAndJoinsLists)
{
    EXPECT_THAT(CommaStringSplit("a,\"b,c\",,d"), ElementsAre("a", "\"b,c\"", "", "d"));
    EXPECT_THAT(CommaStringSplit("a,b\",c"), ElementsAre("a,b\"", "c"));
    EXPECT_EQ(arrayToString(std::vector{1, -2, 3}), "1,-2,3");
    EXPECT_EQ(GetPartString("{0} {1:Date} }", "{1:", "}"), "Date");
    EXPECT_EQ(GetPartString("} {1:", "{1:", "}"), "");
    EXPECT_EQ(GetBase64DecodedString(GetBase64EncodedString("옥관")), "옥관");
    EXPECT_THROW(GetBase64DecodedString("?"), std::invalid_argument);
}

TEST_F(StringUtilTest, CropsATextToItsLabel)
{
    const Ref<Label> label = Build(R"(<label name="Name" size="200 30" fit="wrap" max-lines="1"/>)")->Get<Label>();
    SetCroppedString(*label, "Lu Bu");
    EXPECT_EQ(label->Text(), "Lu Bu");
    SetCroppedString(*label, "관우 운장, the Lord of the Magnificent Beard");
    EXPECT_THAT(label->Text(), testing::AllOf(testing::StartsWith("관우 운장"), testing::EndsWith("..")));
    EXPECT_FALSE(label->IsCut());

    // Another player's own client may send a chat line of any length.
    const std::clock_t start = std::clock();
    SetCroppedString(*label, std::string(50'000, 'i'));
    EXPECT_LT((std::clock() - start) / CLOCKS_PER_SEC, 3) << "seconds of computing";
    EXPECT_THAT(label->Text(), testing::EndsWith("ii.."));
}

TEST_F(StringUtilTest, ChecksWhatPlayersType)
{
    for (const char* name : {"Lu9", "관우2", "かんウ", "關羽"})
        EXPECT_TRUE(InputStringValidate(name)) << name;
    for (const char* name : {"", "Lu Bu", "Lu\n", "Zoé", "[b]", "\xff"})
        EXPECT_FALSE(InputStringValidate(name)) << name;

    const std::regex address(GetMailCheckRegexPattern());
    EXPECT_TRUE(ContainsMailAddress("관우@촉.한국"));
    for (const char* text :
         {"a@b.cd", "write to <a@b.example>", "@ a@b.cd", "mei@t-online.de", "a-b@mail.x--y-z.co.uk"})
        EXPECT_TRUE(ContainsMailAddress(text) && std::regex_search(text, address)) << text;
    for (const char* text :
         {"", "a@b.c", "@b.cd", "a@.cd", "a@b", "a @b.cd", "a@-b.cd", "a@b-.cd", "a@b..cd", "a@b-cd"})
        EXPECT_FALSE(ContainsMailAddress(text) || std::regex_search(text, address)) << text;
}
