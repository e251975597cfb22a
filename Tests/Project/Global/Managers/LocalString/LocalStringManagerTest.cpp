#include "Project/Global/Managers/LocalString/LocalStringManager.h"

#include "Engine/Draw/Marks.h"
#include "Project/Data/ConfigData.h"
#include "Project/Data/Current.h"
#include "Project/Data/FileManager.h"
#include "Project/Data/GLEnum/PopupType.h"
#include "Project/Data/GLEnum/StringIDs.h"
#include "Project/Data/JStruct.h"
#include "Tests/Support/AppTest.h"

using namespace GLEnum;
using enum SystemLanguage;
using testing::ElementsAre;
using testing::StartsWith;

namespace
{
class LocalStringManagerTest : public AppTest
{
protected:
    static LocalStringManager& Strings() { return LocalStringMgr(); }

    static void Cache(SystemLanguage language, std::string_view xml)
    {
        FileManager::SaveLangXMLToFile(language, xml);
        Config().SavedLanguageCode.Set(language);
        Config().LanguageVer.Set(12);
    }

    static const FormatCodeData& Formats(std::vector<JStruct::FormatCodeData::FormatData> records)
    {
        Strings().ExtractFormatData({std::move(records)});
        return Strings().FormatCode();
    }
};
} // namespace

TEST_F(LocalStringManagerTest, SpeaksTheDevicesLanguageOrEnglish)
{
    const std::tuple<SystemLanguage, SystemLanguage, const char*> cases[] = {
        {Korean, Korean, "거점방문"},  {Japanese, Japanese, "拠点訪問"}, {French, French, "Visite"},
        {Spanish, Spanish, "Visitar"}, {German, English, "Visit"},       {Unknown, English, "Visit"}};
    for (const auto& [device, spoken, text] : cases)
    {
        App().Device().language = device;
        Restart();
        EXPECT_EQ(Strings().GetKingdomActionName(KingdomActionType::BaseSelect), text);
        EXPECT_EQ(Config().LanguageCode(), spoken);
    }
}

TEST_F(LocalStringManagerTest, TheCachedFileComesBeforeTheDevice)
{
    Cache(German, R"(<resources>
        <data name="KingdomActionName" type="simple"/><data name="PopupTitle" type="simple"/>
        <data name="PopupTabTitle" type="multi"/><data name="PopupTipString" type="multi"/>
        <data name="ButtonString" type="simple"><string tag="Cancel">Abbrechen</string></data>
        <data name="MessageString" type="simple"/></resources>)");
    EXPECT_EQ(Strings().GetButtonString(Caption::Cancel), "Abbrechen");
    EXPECT_EQ(Config().LanguageCode(), German);
}

TEST_F(LocalStringManagerTest, ABrokenCachedFileGivesWayToItsBuiltInLanguage)
{
    Cache(Spanish, "<resources/>");
    EXPECT_EQ(Strings().GetButtonString(Caption::Cancel), "Cancelar");
    EXPECT_EQ(Config().LanguageCode(), Spanish);
    EXPECT_EQ(Config().SavedLanguageCode(), Unknown);
    EXPECT_EQ(Config().LanguageVer(), 0);
    EXPECT_EQ(FileManager::LoadLangXMLFromFile(Spanish), "");
}

TEST_F(LocalStringManagerTest, OnlyCaptionsAndMessagesWarnWhenMissing)
{
    EXPECT_EQ(Strings().GetKingdomActionName(KingdomActionType::Count), "");
    EXPECT_EQ(Strings().GetPopupTitle(PopupType::LoadingPopup), "");
    EXPECT_EQ(Strings().GetPopupTabTitle(PopupType::GuildManagerListPopup, 0), "");
    EXPECT_EQ(Strings().GetPopupTipString(PopupType::LoadingPopup, 0), "");
    EXPECT_EQ(Strings().TextIfAny(Caption::GuildQuestNoTarget), "");
    EXPECT_EQ(Strings().GetButtonString(Caption::GuildQuestNoTarget, 1), "");
    EXPECT_EQ(Strings().GetMessageString(Message::FormationPointer), "");
    EXPECT_THAT(TakeWarnings(),
                ElementsAre("LocalStringManager::GetButtonString ButtonString is empty!!! : GuildQuestNoTarget",
                            "LocalStringManager::GetMessageString MessageString is empty!!! : FormationPointer"));
}

TEST_F(LocalStringManagerTest, FillsPlacesOrGivesNothing)
{
    using enum Caption;
    EXPECT_EQ(Strings().GetButtonString(KingdomAddress, "Wei", 12), "[City 12, Wei]");
    EXPECT_EQ(Strings().GetButtonString(KingdomAddress), "[City {1}, {0}]");
    EXPECT_EQ(Strings().GetTitleValueString(HeroAtk, "12"), "Attack  [FFBF00]12[-]");

    EXPECT_EQ(Strings().GetButtonString(KingdomAddress, "Wei"), "");
    EXPECT_EQ(Strings().GetTitleValueString(nullptr, "12"), "");
    EXPECT_EQ(Strings().GetTitleValueString("Attack", 12), "");
    EXPECT_THAT(TakeWarnings(),
                ElementsAre("LocalStringManager::GetButtonString string.Format Error!!! : [City {1}, {0}]",
                            "LocalStringManager::GetTitleValueString - Title is Empty",
                            "LocalStringManager::GetTitleValueString - Value is Empty"));
}

TEST_F(LocalStringManagerTest, DrawsEveryRandomTip)
{
    EXPECT_EQ(Strings().GetRandomTipString(), "");
    Strings().SetRandomTips({1, 2});
    // The texts are replaced, as after a change of language.
    Formats({{1, "a"}, {2, "b"}});
    std::set<std::string> drawn;
    for (int i = 0; i < 64; ++i)
        drawn.insert(Strings().GetRandomTipString());
    EXPECT_THAT(drawn, ElementsAre("a", "b"));
}

TEST_F(LocalStringManagerTest, ANameInAServersTextIsNoMarkUp)
{
    const FormatCodeData& formats = Formats({{1, "[{0}] attacked you."}});
    EXPECT_EQ(WithoutMarks(formats.GetFormatContents(1, "\"FACADE\"")), "[FACADE] attacked you.");
    EXPECT_EQ(WithoutMarks(formats.GetFormatContents(1, "\"[b]Cao\nSun\"")), "[[b]Cao Sun] attacked you.");
    EXPECT_EQ(WithoutMarks(formats.GetFormatContents(7, "\"[b]Cao\"")), "\"[b]Cao\"") << "an unknown text";
    TakeWarnings();
}

TEST_F(LocalStringManagerTest, ResolvesFormatCodes)
{
    Formats({{9, "replaced"}});
    const FormatCodeData& formats = Formats({{1, "{0} took {1}."}, {5, "Luoyang"}, {5, "second"}});
    EXPECT_THAT(TakeWarnings(), ElementsAre("LocalStringManager::AddFormatData(5) key has already existed!"));

    EXPECT_EQ(formats.GetFormatContents(9), "");
    EXPECT_EQ(formats.GetFormatContents("5"), "Luoyang");
    EXPECT_EQ(formats.GetFormatContents("\"5\""), "5");
    EXPECT_EQ(formats.GetFormatContents(1, "\"Lu, {1}\", 5"), "Lu, {1} took Luoyang.");
    EXPECT_EQ(formats.GetFormatContents({{1, "5,-7"}, {0, " As typed."}}), "Luoyang took . As typed.");
    EXPECT_THAT(TakeWarnings(), ElementsAre());

    const std::tuple<int64_t, const char*, const char*, const char*> faults[] = {
        {1, "", "", "contents is NULL!!! : 1"},
        {2, "5", "5", "formatData is NULL!!! : 2"},
        {1, "5", "5", "Format Exception Error : {0} took {1}.(1) / 5"},
        {1, "0,5", "0 took Luoyang.", "long.Parse Fail : 0"},
        {1, "5, \"Wu\"", "Luoyang took  \"Wu\".", "long.Parse Fail :  \"Wu\""},
        {1, "5,\"2026-13-01 00:00:00\"", "Luoyang took \"2026-13-01 00:00:00\".", "DateTime.ParseExact Error!!!"}};
    for (const auto& [formatID, contents, text, warning] : faults)
    {
        EXPECT_EQ(formats.GetFormatContents(formatID, contents), text);
        EXPECT_THAT(TakeWarnings(), ElementsAre(testing::HasSubstr(warning)));
    }
}

TEST_F(LocalStringManagerTest, ShowsAServerTimeInTheDevicesZoneAsItsPlaceAsks)
{
    App().Device().utcOffset = TimeSpan::FromHours(1);
    const FormatCodeData& formats = Formats({{1, "{0} at {1:Time}"}, {2, "<{0}>"}});
    EXPECT_THAT(formats.GetFormatContents(1, "\"Lu\",\"2026-03-01 09:30:00\""), StartsWith("Lu at 01:30"));
    EXPECT_EQ(formats.GetFormatContents(2, "\"2026-03-01 09:30:00\""), "<>");
}
