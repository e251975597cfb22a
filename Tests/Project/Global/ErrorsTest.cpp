#include "Engine/Data/Settings.h"
#include "Programs/Support/BareScene.h"
#include "Project/Global/Managers/PopupManager/PopupManager.h"
#include "Project/Global/Managers/Scene/SceneManager.h"
#include "Project/Popup/Dialogs/AlertPopup/AlertPopup.h"
#include "Tests/Support/ScriptedServices.h"
#include "Tests/Support/ServerTest.h"

using GLEnum::SceneType;
using testing::ElementsAre;
using testing::HasSubstr;

namespace
{
constexpr const char* STORE_PAGE = "itms-apps://store.test/jade";

struct ErrorsTest : ServerTest
{
    ErrorsTest() { Begin(); }

    void Begin()
    {
        StartInBareScene();
        OpenSession();
    }

    // Sends a request under a loading cover, as every screen does, lets it fail, shows the error and returns its text.
    std::string MeetError(int code, int state = 0, const GL::CallBackDict& callBacks = {})
    {
        Server().Spoil(HeaderIDs::CHECK_SESSION, Fault::Answer(Json::Object({{"ResCode", code},
                                                                             {"ResMessage", "So says the server."},
                                                                             {"MarketURL", STORE_PAGE},
                                                                             {"State", state}})));
        Gl().ShowLoadingPopup();
        const Ptr<CommonCBData> result = ASK(CheckSession(callBack));
        EXPECT_FALSE(Gl().CheckNTCommonCBData(result, callBacks));
        App().StepFor(1);
        return result->ResMessage;
    }

    void Press(const char* button)
    {
        m_Player.Press(button);
        App().StepFor(1);
    }

    static int Popups() { return PopupMgr().GetPopupCount(); }
    static SceneType Scene() { return SceneMgr().CurrSceneType(); }
};
} // namespace

TEST_F(ErrorsTest, EachCodeEndsItsOwnWayAndLeavesNoCover)
{
    const struct
    {
        int code;
        const char* button;
        SceneType scene;
        bool quits;
        size_t linksOpened;
    } cases[] = {
        {1, "Btn00", SceneType::LogoScene, false, 0},      {2, "Btn00", SceneType::KingdomScene, true, 1},
        {3, "Btn00", SceneType::LogoScene, false, 0},      {4, "Btn00", SceneType::KingdomScene, false, 0},
        {10, "Btn00", SceneType::KingdomScene, true, 0},   {99, "Btn00", SceneType::KingdomScene, false, 0},
        {100, "Btn00", SceneType::KingdomScene, false, 0}, {101, "Btn00", SceneType::KingdomScene, true, 1},
        {101, "Btn01", SceneType::KingdomScene, false, 0}, {777, "Btn00", SceneType::KingdomScene, false, 0},
    };
    for (const auto& [code, button, scene, quits, linksOpened] : cases)
    {
        SCOPED_TRACE(std::to_string(code) + " " + button);
        const ScriptedLinks& links = InstallService<ScriptedLinks>();
        Gl().SetMarketURL(code == 101 ? STORE_PAGE : "https://store.test/outdated");
        const std::string message = MeetError(code, 1);
        EXPECT_THAT(m_Player.Read("SimpleUI"), HasSubstr(code == 101 ? "The feature is not supported." : message));
        Press(button);
        App().StepFor(0.6f);
        EXPECT_EQ(Popups(), 0);
        EXPECT_EQ(Scene(), scene);
        EXPECT_EQ(App().HasQuit(), quits);
        EXPECT_EQ(links.calls, std::vector<std::string>(linksOpened, STORE_PAGE));
        Restart();
        Begin();
    }
}

TEST_F(ErrorsTest, ALostSessionRestartsTheGameByItselfUnlessTheCallerHasAPlan)
{
    std::vector<bool> answers;
    MeetError(1, 0, {{1, [&](bool ok) { answers.push_back(ok); }}});
    App().StepFor(12);
    Press("Btn00");
    EXPECT_THAT(answers, ElementsAre(true));
    EXPECT_EQ(Scene(), SceneType::KingdomScene);

    MeetError(1);
    App().StepFor(8.5f);
    EXPECT_EQ(SceneMgr().NextSceneType(), SceneType::None);
    EXPECT_TRUE(StepUntil([] { return Scene() == SceneType::LogoScene; }, 3));
}

TEST_F(ErrorsTest, OfTwoAlertsEachKeepsItsOwnAction)
{
    std::string ran;
    MeetError(99, 0, {{99, [&](bool) { ran += "first"; }}});
    MeetError(99, 0, {{99, [&](bool) { ran += "second"; }}});
    Gl().HideLoadingPopup();
    for (int alerts = 0; alerts < 2; ++alerts)
    {
        App().StepFor(1);
        m_Player.Back();
    }
    App().StepFor(1);
    EXPECT_EQ(Popups(), 0);
    EXPECT_EQ(ran, "secondfirst");
}

TEST_F(ErrorsTest, ARefusedDuplicateIsSilentAndKeepsWhatIsPending)
{
    MeetError(99);
    const auto duplicate = MakePtr<CommonCBData>();
    duplicate->ResCode = CommonCBData::NT_ALREADY;
    EXPECT_FALSE(Gl().CheckNTCommonCBData(duplicate, [](bool) { FAIL() << "bound to code 99 only"; }));
    App().StepFor(1);
    EXPECT_EQ(Popups(), 1);
    Press("Btn00");
    EXPECT_EQ(Popups(), 0);
}

TEST_F(ErrorsTest, AnEarthquakeIsWaitedOutInTheLoginScene)
{
    struct WaitingScene : BareScene
    {
        bool ShowServerWait(const Ptr<CommonCBData>&) override { return waits = true; }
        bool waits = false;
    };
    const auto login = std::make_shared<WaitingScene>();
    SceneMgr().ReplaceScene(SceneType::LoginScene, [=] { return login; });
    MeetError(4, 2);
    ASSERT_TRUE(StepUntilScene(SceneType::LoginScene));
    EXPECT_EQ(Popups(), 0);
    MeetError(4, 2);
    EXPECT_TRUE(login->waits && login->IsAlive());
}

TEST_F(ErrorsTest, AnOldClientOnGooglePlayIsSentToItsListing)
{
    App().Device().market = "GooglePlay";
    const ScriptedLinks& links = InstallService<ScriptedLinks>();
    MeetError(2);
    Press("Btn00");
    EXPECT_THAT(links.calls, ElementsAre("market://details?id=com.rodevodava.JadeCrown"));
}

TEST_F(ErrorsTest, WhoseStorageIsFullReadsItOnceAndPlaysOn)
{
    const std::filesystem::path file = App().Device().dataFolder / Settings::FILE_NAME;
    std::filesystem::remove(file);
    std::filesystem::create_directory(file);
    App().Single<Settings>().SetInt("Any", 1);
    m_Player.Until("AlertPopup/Btn00");
    EXPECT_THAT(m_Player.Read("SimpleUI"), HasSubstr("storage is probably full"));
    App().Single<Settings>().SetInt("Any", 2);
    Press("Btn00");
    EXPECT_EQ(Popups(), 0);
}
