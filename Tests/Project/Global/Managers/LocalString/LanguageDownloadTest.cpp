#include "Engine/Core/Format.h"
#include "Engine/Draw/Typeface.h"
#include "LocalServer/DataFiles.h"
#include "Project/Data/ConfigData.h"
#include "Project/Data/Current.h"
#include "Project/Data/FileManager.h"
#include "Project/Data/GLEnum/PopupType.h"
#include "Project/Data/GLEnum/StringIDs.h"
#include "Project/Global/Managers/LocalString/LocalStringManager.h"
#include "Project/Global/Managers/LocalString/SourceLocalString.h"
#include "Tests/Support/ServerTest.h"
#include "Tests/Support/Wording.h"

using enum SystemLanguage;

namespace
{
class LanguageDownloadTest : public ServerTest
{
protected:
    static constexpr int VERSION = 12;

    LanguageDownloadTest() { StartInBareScene(); }

    static std::string Cancel() { return LocalStringMgr().GetButtonString(Caption::Cancel); }

    void Load(SystemLanguage chosen, std::vector<SystemLanguage> offered = {English, French, Japanese, Spanish})
    {
        m_Results.clear();
        Config().LanguageCode.Set(chosen);
        LocalStringMgr().LoadServerString(
            {.Url = Server().Address() + "/JadeCrown/languages/", .Ver = VERSION, .SupportLangSet = std::move(offered)},
            [this](bool ok) { m_Results.push_back(ok); });
    }

    bool Outcome()
    {
        EXPECT_TRUE(StepUntil([this] { return !m_Results.empty(); }));
        EXPECT_EQ(m_Results.size(), 1u);
        return m_Results.at(0);
    }

    std::vector<bool> m_Results;
};
} // namespace

TEST_F(LanguageDownloadTest, AChosenLanguageIsFetchedOnceAndKept)
{
    Config().CodeDataVersion.Set(7);
    Load(French);
    ASSERT_TRUE(Outcome());
    EXPECT_EQ(Cancel(), "Annuler");
    EXPECT_THAT(Server().Requests().back().path, testing::EndsWith("/JadeCrown_12_French.xml"));
    EXPECT_EQ(Config().CodeDataVersion(), ConfigData::CODEDATA_VERSION_NONE);

    Config().CodeDataVersion.Set(7);
    Restart();
    EXPECT_EQ(Cancel(), "Annuler");
    EXPECT_EQ(LocalStringMgr().GetButtonString(Caption::Login_Vorel), "Avec un identifiant") << "only the file has it";
    Load(French);
    EXPECT_EQ(m_Results, std::vector{true});
    EXPECT_EQ(Config().CodeDataVersion(), 7);
}

TEST_F(LanguageDownloadTest, HanCharactersTakeTheFormsOfTheNewLanguageAtOnce)
{
    ASSERT_EQ(GetFontRegion(), FontRegion::Korean);
    Load(Japanese);
    ASSERT_TRUE(Outcome());
    EXPECT_EQ(GetFontRegion(), FontRegion::Japanese);
    Load(French);
    ASSERT_TRUE(Outcome());
    EXPECT_EQ(GetFontRegion(), FontRegion::Korean);

    // At the first start, the font follows the device's language.
    Config().SavedLanguageCode.Set(Unknown);
    App().Device().language = Japanese;
    LocalStringMgr().Init();
    EXPECT_EQ(GetFontRegion(), FontRegion::Japanese);
}

TEST_F(LanguageDownloadTest, AnOldOrLostFileIsFetchedAgain)
{
    Load(French);
    ASSERT_TRUE(Outcome());
    Config().LanguageVer.Set(VERSION - 1);
    Load(French);
    ASSERT_TRUE(Outcome());
    EXPECT_EQ(Config().LanguageVer(), VERSION);

    FileManager::DeleteLangXMLFile(French);
    Restart();
    EXPECT_EQ(Cancel(), "Annuler");
    Load(French);
    ASSERT_TRUE(Outcome());
    EXPECT_NE(FileManager::LoadLangXMLFromFile(French), "");
}

TEST_F(LanguageDownloadTest, WithoutAChoiceTheDevicesLanguageComesIfItIsOffered)
{
    for (const auto& [device, loaded] : {std::pair(Spanish, Spanish), std::pair(Korean, English)})
    {
        App().Device().language = device;
        for (const SystemLanguage chosen : {Unknown, device})
        {
            Load(chosen);
            ASSERT_TRUE(Outcome());
            EXPECT_EQ(Config().SavedLanguageCode(), loaded);
            EXPECT_EQ(Config().LanguageCode(), loaded);
        }
    }
}

TEST_F(LanguageDownloadTest, AServerWithoutEnglishIsPlayedInTheDevicesLanguageOrElseInItsFirst)
{
    for (const auto& [device, loaded] : {std::pair(Japanese, Japanese), std::pair(German, Korean)})
    {
        App().Device().language = device;
        Load(English, {Korean, Japanese});
        ASSERT_TRUE(Outcome());
        EXPECT_EQ(Config().LanguageCode(), loaded);
    }
}

// The local server replaces some texts. If the name of one were misspelt, the player would read the usual text, which
// isn't true on this server.
TEST_F(LanguageDownloadTest, EachOfTheServersOwnTextsTakesTheUsualOnesPlace)
{
    const SourceLocalString usual(French);
    Load(French);
    ASSERT_TRUE(Outcome());
    const Json own = LocalServer::ReadData("Data/Texts.json");
    const auto named = [](const char* section) { return testing::Field(&Json::Member::name, section); };
    EXPECT_THAT(own.Members(),
                testing::ElementsAre(named("ButtonString"), named("MessageString"), named("PopupTipString")));
    for (const auto& [name, texts] : own["MessageString"].Members())
    {
        const auto message = ValueOf<Message>(name).value();
        EXPECT_EQ(LocalStringMgr().GetMessageString(message), texts.GetString("French"));
        EXPECT_EQ(PlacesOf(texts.GetString("French")), PlacesOf(usual.GetMessageString(message))) << name;
    }
    for (const auto& [name, texts] : own["ButtonString"].Members())
        EXPECT_EQ(LocalStringMgr().GetButtonString(ValueOf<Caption>(name).value()), texts.GetString("French"));
    for (const auto& [name, tabs] : own["PopupTipString"].Members())
        for (const auto& [tab, texts] : tabs.Members())
            EXPECT_EQ(LocalStringMgr().GetPopupTipString(ValueOf<GLEnum::PopupType>(name).value(), std::stoi(tab)),
                      texts.GetString("French"));
}

TEST_F(LanguageDownloadTest, EveryFailureCallsBackAndChangesNothing)
{
    Server().Spoil("French", Fault::Body("<resources/>"));
    Load(French);
    EXPECT_FALSE(Outcome());

    for (const Fault& fault : {Fault::Status(404), Fault::Status(503), Fault::Cut(), Fault::Hold()})
    {
        Server().ForgetRequests();
        Server().Spoil("French", fault);
        Load(French);
        ASSERT_TRUE(Arrived("French"));
        if (fault.isHeld)
            App().Step(60);
        m_Player.Until("Btn00");
        EXPECT_TRUE(m_Results.empty());
        m_Player.Press("Btn00");
        EXPECT_FALSE(Outcome());
    }
    EXPECT_EQ(Cancel(), "Cancel");
    EXPECT_EQ(Config().SavedLanguageCode(), Unknown);
    EXPECT_EQ(FileManager::LoadLangXMLFromFile(French), "");
}
