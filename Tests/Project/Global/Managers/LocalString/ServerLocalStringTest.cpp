#include "Project/Global/Managers/LocalString/ServerLocalString.h"

#include "Engine/Core/Text.h"
#include "Project/Global/Managers/LocalString/BuiltInTexts.h"
#include "Project/Global/Managers/LocalString/LanguageFile.h"
#include "Tests/Support/AppTest.h"

using namespace GLEnum;
using testing::ElementsAre;
using testing::HasSubstr;
using ServerLocalStringTest = AppTest;

namespace
{
constexpr std::string_view SMALL_FILE = R"(<?xml version="1.0"?><!-- a comment -->
<resources>
  <data name="KingdomActionName" type="simple">
  </data>
  <!-- between sections -->
  <data name="PopupTitle" type="simple"/>
  <data name="PopupTabTitle" type="multi">
    <target tag="BuildingPopup"><string tag="first">Feld</string><string tag="4">Bauen</string></target>
    <target tag="LaterPopup"><string tag="0">Neu</string></target>
  </data>
  <data name="PopupTipString" type="multi"/>
  <data name="ButtonString" type="multi"><string tag="OK">Falsch</string></data>
  <data name="ButtonString" type="simple">
    <entry tag="OK">Ja &amp; <![CDATA[<gut>]]></entry>
    <string tag="84">Zahl</string>
    <string tag="quit">Klein</string>
  </data>
  <data name="MessageString" type="simple"/>
</resources>)";
} // namespace

TEST_F(ServerLocalStringTest, APrintedFileReadsBackAsItsRows)
{
    for (const SystemLanguage language : BuiltInTexts::SUPPORT_LANGUAGE)
    {
        const auto table = ServerLocalString::ParseXMLData(LanguageFile::Print(language));
        ASSERT_TRUE(table);
        const auto expectAll = [&](auto rows, auto lookUp)
        {
            for (const auto& row : rows)
                EXPECT_EQ(lookUp(row), row.texts[BuiltInTexts::ColumnFor(language)]) << NameOf(row.key);
        };
        expectAll(BuiltInTexts::MarchNames(), [&](auto& row) { return table->GetKingdomActionName(row.key); });
        expectAll(BuiltInTexts::Titles(), [&](auto& row) { return table->GetPopupTitle(row.key); });
        expectAll(BuiltInTexts::Tabs(), [&](auto& row) { return table->GetPopupTabTitle(row.key, row.tab); });
        expectAll(BuiltInTexts::Tips(), [&](auto& row) { return table->GetPopupTipString(row.key, row.tab); });
        expectAll(BuiltInTexts::Captions(), [&](auto& row) { return table->GetButtonString(row.key); });
        expectAll(BuiltInTexts::Messages(), [&](auto& row) { return table->GetMessageString(row.key); });
    }
    EXPECT_THAT(TakeWarnings(), ElementsAre());
}

TEST_F(ServerLocalStringTest, PassesOverWhatItDoesNotKnow)
{
    const auto table = ServerLocalString::ParseXMLData(SMALL_FILE);
    ASSERT_TRUE(table);
    EXPECT_EQ(table->GetButtonString(Caption::OK), "Ja & <gut>");
    EXPECT_EQ(table->GetButtonString(Caption::Cancel), "");
    EXPECT_EQ(table->GetButtonString(Caption::Quit), "");
    EXPECT_EQ(table->GetPopupTabTitle(PopupType::BuildingPopup, 0), "Feld");
    EXPECT_EQ(table->GetPopupTabTitle(PopupType::BuildingPopup, 4), "Bauen");
    EXPECT_THAT(TakeWarnings(), ElementsAre("ServerLocalString::SetMultiLocalString Tag Not defined : LaterPopup",
                                            "ServerLocalString::SetSimpleLocalString Tag Not defined : 84",
                                            "ServerLocalString::SetSimpleLocalString Tag Not defined : quit"));
}

TEST_F(ServerLocalStringTest, RefusesABrokenFileAsAWhole)
{
    const std::pair<std::string_view, std::string_view> damages[] = {
        {SMALL_FILE, ""},
        {"</resources>", ""},
        {"resources", "texts"},
        {"MessageString", "Messages"},
        {"<string tag=\"84\">", "<!-- between entries --><string tag=\"84\">"},
        {"<string tag=\"84\">", "stray<string tag=\"84\">"},
        {"\"84\"", "\"OK\""},
        {"\"4\"", "\"0\""},
        {"LaterPopup", "BuildingPopup"}};
    for (const auto& [from, to] : damages)
    {
        EXPECT_FALSE(ServerLocalString::ParseXMLData(Text::Replace(SMALL_FILE, from, to))) << from << " as " << to;
        EXPECT_THAT(TakeWarnings(), testing::Contains(HasSubstr("ParseXMLData Error resources parsing")));
    }
}
