#include "Project/Global/Managers/LocalString/ServerLocalString.h"

#include "Engine/Core/Text.h"
#include "Project/Data/GLEnum/PopupType.h"
#include "Project/Data/GLEnum/StringIDs.h"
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
    <string tag="Attack">Angriff</string>
  </data>
  <!-- between sections -->
  <data name="PopupTitle" type="simple"><string tag="BuildingPopup">Bau</string></data>
  <data name="PopupTabTitle" type="multi">
    <target tag="BuildingPopup"><string tag="first">Feld</string><string tag="4">Bauen</string></target>
    <target tag="LaterPopup"><string tag="0">Neu</string></target>
  </data>
  <data name="PopupTipString" type="multi">
    <target tag="BuildingPopup"><string tag="1">Tipp</string></target>
  </data>
  <data name="ButtonString" type="multi"><string tag="OK">Falsch</string></data>
  <data name="ButtonString" type="simple">
    <entry tag="OK">Ja &amp; <![CDATA[<gut>]]></entry>
    <string tag="84">Zahl</string>
    <string tag="quit">Klein</string>
  </data>
  <data name="MessageString" type="simple"><string tag="NTMSG_ErrorServer">Fehler</string></data>
</resources>)";
} // namespace

TEST_F(ServerLocalStringTest, ReadsEverySectionAndPassesOverWhatItDoesNotKnow)
{
    const auto table = ServerLocalString::ParseXMLData(SMALL_FILE);
    ASSERT_TRUE(table);
    EXPECT_EQ(table->GetButtonString(Caption::OK), "Ja & <gut>");
    EXPECT_EQ(table->GetButtonString(Caption::Cancel), "");
    EXPECT_EQ(table->GetButtonString(Caption::Quit), "");
    EXPECT_EQ(table->GetMessageString(Message::NTMSG_ErrorServer), "Fehler");
    EXPECT_EQ(table->GetKingdomActionName(KingdomActionType::Attack), "Angriff");
    EXPECT_EQ(table->GetPopupTitle(PopupType::BuildingPopup), "Bau");
    EXPECT_EQ(table->GetPopupTipString(PopupType::BuildingPopup, 1), "Tipp");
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
