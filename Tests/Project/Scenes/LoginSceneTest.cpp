#include "Engine/Core/Text.h"
#include "Engine/Data/BuildSettings.h"
#include "Engine/Data/Resources.h"
#include "Engine/Data/Settings.h"
#include "Engine/Interface/Slider.h"
#include "Engine/Sound/Mixer.h"
#include "Project/Data/ConfigData.h"
#include "Project/Data/GLEnum/StringIDs.h"
#include "Project/Global/Managers/PopupManager/PopupManager.h"
#include "Project/Global/Managers/Scene/SceneManager.h"
#include "Project/Global/Managers/Time/TimeManager.h"
#include "Project/Global/Reply.h"
#include "Tests/Support/LoginTest.h"
#include "Tests/Support/PopupTest.h"
#include "Tests/Support/ScriptedServices.h"

#include <fstream>

using namespace HeaderIDs;
using GLEnum::SceneType;
using LocalServer::Conditions;
using LocalServer::Period;
using testing::AllOf, testing::Contains, testing::ContainsRegex, testing::HasSubstr, testing::IsSupersetOf,
    testing::SizeIs;

namespace
{
class LoginSceneTest : public LoginTest
{
protected:
    size_t Count(const LocalServer::Target& target) { return Server().Requests(target).size(); }
    void StartEarthquake(int64_t seconds)
    {
        Server().Change([&](Conditions& now) { now.maintenance = {Period::EARTHQUAKE, Server().Now(), seconds}; });
    }
    // Signs in and closes the game, so that the next start is that of a returning player.
    void BeReturningPlayer()
    {
        StartGame();
        SignInAsGuest();
        Restart();
    }
};

// ---- Starting the game and signing in

TEST_F(LoginSceneTest, TheFirstStartLeadsToAGuestAccountAndTheSecondSignsInByItself)
{
    StartGame();
    ReachStartButton(3);
    EXPECT_EQ(m_Player.Read("VersionLabel"), "Ver.1.0.36");
    EXPECT_THAT(App().Single<Mixer>().Playing(), Contains("BGM_LoginScene"));
    PlayAsGuest();
    EXPECT_EQ(SignedInAs(), "Plum Valley, GuestID");

    Restart();
    Server().Skip(TimeSpan::FromHours(2));
    const auto& analytics = InstallService<ScriptedAnalytics>();
    StartGame();
    EXPECT_EQ(SignedInAs(), "Plum Valley, GuestID");
    EXPECT_EQ(Count("/archives/") + Count("/languages/") + Count(FORMAT_CODE_DATA), 0u);
    EXPECT_NEAR((TimeMgr().ServerTime() - Server().Now()).TotalSeconds(), 0, 30);
    std::vector<std::string> steps;
    for (const std::string& line : analytics.calls)
        if (line.starts_with("event dataload type=") && !Text::Contains(line, "Bundle"))
            steps.push_back(line.substr(line.find('=') + 1));
    EXPECT_THAT(steps, IsSupersetOf({"LoadServerConfig data=-1", "LoadServerString data=-1", "ServerID data=3",
                                     "CreateSession data=10", "CodeDataHashList data=-1", "ServerLogin data=-1",
                                     "ServerTime data=-1", "UserInfo data=-1", "CheckTerrKingdomType data=-1",
                                     "VisualNovelLogList data=-1"}));
}

TEST_F(LoginSceneTest, ALaterPassLoadsAgainOnlyForAnotherServer)
{
    StartGame();
    ReachStartButton(1);
    Tap("BtnServerChange");
    PickServer(1);
    m_Player.Until("BtnStart");
    EXPECT_EQ(Count(CODE_DATA_HASH_LIST), 1u);

    PlayAsGuest();
    EXPECT_EQ(SignedInAs(), "Pine Terrace, GuestID");
    Config().ServerID.Set(ConfigData::SERVER_ID_NONE);
    SceneMgr().Reload(SceneType::LoginScene);
    PickServer(2);
    EXPECT_THAT(AnswerDialog(), AllOf(HasSubstr("Pine Terrace"), HasSubstr("Bamboo Ford")));
    EXPECT_EQ(SignedInAs(), "Bamboo Ford, GuestID") << "a live sign-in goes along";
    EXPECT_EQ(Count(CODE_DATA_HASH_LIST), 2u);
}

TEST_F(LoginSceneTest, ALoadThatFailedHalfWayLeavesNoServerAsLoaded)
{
    StartGame();
    ReachStartButton(1);
    Server().Spoil(CODE_DATA_HASH_LIST, Fault::Drop());
    Tap("BtnServerChange");
    PickServer(2);
    AnswerDialog();
    EXPECT_THAT(AnswerDialog(), HasSubstr("Can't connect"));
    PickServer(1);
    AnswerDialog();
    m_Player.Until("BtnStart");
    EXPECT_EQ(Count(CODE_DATA_HASH_LIST), 3u);
}

TEST_F(LoginSceneTest, TheDizedEditionAsksTheTermsBeforeItsStartButton)
{
    App().Single<BuildSettings>().Set("IsDized", "yes");
    const auto& analytics = InstallService<ScriptedAnalytics>();
    StartGame();
    PickServer();
    AcceptDownload();
    m_Player.Until("PolicyUI/CheckBtn", 90);
    EXPECT_THAT(analytics.calls, Contains(HasSubstr("ServerLogin")));
    AgreeToTerms();
    m_Player.Until("BtnStart");
}

// With JADE_SHOTS set to a folder, a picture of each screen goes there.
TEST_F(LoginSceneTest, EveryScreenIsTidyInEveryLanguage)
{
    using enum SystemLanguage;
    for (const auto& [language, width] :
         {std::pair(English, 1560), {Korean, 960}, {French, 1280}, {Spanish, 960}, {Japanese, 1280}})
    {
        const auto look = [&, language = language](const std::string& screen)
        {
            const std::string picture = Format("{0}.{1}.png", screen, language);
            SCOPED_TRACE(picture);
            m_Player.Until(screen);
            m_Player.Wait(1);
            ExpectTidy(*m_Player.Find(screen));
            if (const char* folder = std::getenv("JADE_SHOTS"))
                m_Player.Shot(std::filesystem::path(folder) / picture);
        };
        App().Device().language = language;
        App().Device().screenWidth = width;
        App().Single<Settings>().DeleteAll();
        Restart();
        StartGame();
        Tap("Server2");
        look("ServerListPopup");
        Tap("ButtonUI/Language");
        look("LanguageListPopup");
        m_Player.Back();
        Tap(SERVER_LIST_OK);
        AcceptDownload();
        Tap("PolicyUI/CheckBtn");
        look("ProvisionPopup");
        Tap("PrivacyUI/CheckBtn");
        m_Player.Until("BtnStart");
        look("LoginPanel");
        StartEarthquake(5000);
        PlayAsGuest();
        look("CrackInfoPopup");
    }
}

// ---- Failures while signing in

TEST_F(LoginSceneTest, WithoutAConfigurationItTriesBothHostsWithGrowingPausesAndTellsFromTheThirdTimeOn)
{
    App().Single<BuildSettings>().Set("SecondConfigHost", Server().Address() + "/second");
    Server().Spoil("Config.cfg", Fault::Status(502), 6);
    StartGame();
    ASSERT_TRUE(Arrived("Config.cfg"));
    size_t fetches = 1;
    for (const double pause : {1, 2, 4, 8, 10, 10})
    {
        const double start = App().Time().Now();
        if (fetches >= 3)
        {
            EXPECT_THAT(AnswerDialog(), HasSubstr("Can't connect"));
        }
        ASSERT_TRUE(Arrived("Config.cfg", ++fetches));
        // On a busy machine the fetch itself takes time too.
        EXPECT_THAT(App().Time().Now() - start, AllOf(testing::Ge(pause), testing::Lt(pause + 5)));
        EXPECT_EQ(Server().Requests("Config.cfg").back().path.starts_with("/second"), fetches % 2 == 0);
    }
    m_Player.Until("Server1");
}

TEST_F(LoginSceneTest, WithoutASecondHostItTriesTheFirstAgain)
{
    App().Single<BuildSettings>().Set("SecondConfigHost", "");
    // A third failure would open an alert, and the game would wait for the player.
    Server().Spoil("Config.cfg", Fault::Status(502), 2);
    StartGame();
    m_Player.Until("Server1");
}

TEST_F(LoginSceneTest, ALanguageFileThatIsBrokenIsFetchedAgainAfterPausesAndThenToldOf)
{
    Server().Spoil("/languages/", Fault::Body("<broken"), 3);
    StartGame();
    EXPECT_EQ(AnswerDialog(), Printed(Message::CantLoadLanguageMessage));
    EXPECT_EQ(Count("/languages/"), 3u);
    m_Player.Until("Server1");
}

TEST_F(LoginSceneTest, AServerThatWentDownIsEnteredWhenItIsBack)
{
    StartGame();
    m_Player.Until("Server1");
    Server().GoDown();
    PickServer();
    EXPECT_THAT(AnswerDialog(), HasSubstr("Can't connect"));
    EXPECT_THAT(AnswerDialog(), HasSubstr("Can't connect")) << "the new pass gets no configuration";
    Server().ComeBack();
    SignInAsGuest();
}

TEST_F(LoginSceneTest, AStoredServerUnderMaintenanceSaysSoAndTheListFollows)
{
    BeReturningPlayer();
    const Period routine{int(GLEnum::ServerState::Routine), Server().Now(), 3600};
    Server().Change([&](Conditions& conditions) { conditions.listedStates[1] = routine; });
    StartGame();
    EXPECT_THAT(AnswerDialog(), AllOf(HasSubstr("Pine Terrace is under routine maintenance"), HasSubstr("]~[")));
    EXPECT_EQ(Count(CREATE_SESSION), 0u);

    Server().Change([](Conditions& conditions) { conditions.listedStates.clear(); });
    Tap(SERVER_LIST_OK);
    EXPECT_EQ(SignedInAs(), "Pine Terrace, GuestID");
}

TEST_F(LoginSceneTest, AFullServerTurnsANewPlayerAwayToAnother)
{
    Server().Change([](Conditions& conditions) { conditions.listedStates[1].state = LocalServer::ListedState::FULL; });
    StartGame();
    ReachStartButton(1);
    PlayAsGuest();
    EXPECT_EQ(AnswerDialog(), Printed(Message::LoginNONEWID));
    PickServer(2);
    AnswerDialog();
    PlayAsGuest();
    EXPECT_EQ(SignedInAs(), "Bamboo Ford, GuestID");
}

TEST_F(LoginSceneTest, EachFailureIsShownAndLeadsSomewhere)
{
    const Fault maintenance = Fault::Answer(Json::Object({{"ResCode", CommonCBData::MAINTENANCE},
                                                          {"ResMessage", "Back at noon"},
                                                          {"State", 1},
                                                          {"StateStartTime", ""},
                                                          {"StateDurationTime", 0}}));
    const struct
    {
        LocalServer::Target target;
        Fault fault;
        std::string told;
        std::string wayOn;
        bool answer = true;
    } failures[] = {
        {CREATE_SESSION, Fault::Status(503), "Retrying connection", "Server1"},
        {CREATE_SESSION, maintenance, "Back at noon", "Server1"},
        {CREATE_SESSION, Fault::Refuse(CommonCBData::UNDEFINED_PROTOCOL), "update your game", "Server1", false},
        {CODE_DATA_HASH_LIST, Fault::Cut(), "Can't connect", "Server1"},
        {CODE_DATA_HASH_LIST, Fault::Refuse(CommonCBData::SESSION_TIMEOUT), "disconnected", ""},
        {LOGIN, maintenance, "Back at noon", "BtnStart"},
        {SERVER_TIME, Fault::Status(500), "An error occurred", "BtnStart"},
        {SERVER_TIME, maintenance, "Back at noon", "BtnStart"},
    };
    BeReturningPlayer();
    for (const auto& failure : failures)
    {
        SCOPED_TRACE(Format("{0}: {1}", *failure.target.protocolID, failure.told));
        Server().Spoil(failure.target, failure.fault);
        StartGame();
        EXPECT_THAT(AnswerDialog(failure.answer), HasSubstr(failure.told));
        if (failure.wayOn == "Server1")
            PickServer();
        else if (failure.wayOn == "BtnStart")
            PlayAsGuest();
        EXPECT_EQ(SignedInAs(), "Pine Terrace, GuestID");
        Restart();
    }
}

TEST_F(LoginSceneTest, ANoticeThatFailsAfterTheChainDoesNotTakeItsWayOut)
{
    BeReturningPlayer();
    Server().Change([](Conditions& conditions) { conditions.hasNotice = true; });
    Server().Spoil(CODE_DATA_HASH_LIST, Fault::Drop());
    Server().Spoil(NEW_NOTICE_INFO, {.status = 500, .isHeld = true});
    StartGame();
    ASSERT_TRUE(Arrived(NEW_NOTICE_INFO));
    ASSERT_TRUE(StepUntil([] { return PendingRequests() == 1; }));
    Server().Release();
    for (int alerts = 2; alerts > 0; --alerts)
    {
        WaitAnswered(1);
        m_Player.Back();
    }
    m_Player.Until("Server1");
}

TEST_F(LoginSceneTest, AServerThatRefusesAnyRequestWithOldTablesIsEntered)
{
    BeReturningPlayer();
    Server().Spoil(CREATE_SESSION, Fault::Refuse(CommonCBData::CODEDATA_VERSION));
    StartGame();
    EXPECT_EQ(AnswerDialog(), Printed(Message::NTMSG_ErrorCodeDataVersion));
    EXPECT_EQ(SignedInAs(), "Pine Terrace, GuestID");
    EXPECT_EQ(Server().Requests(CREATE_SESSION).back().fields.GetInt("CodeDataVersion"),
              ConfigData::CODEDATA_VERSION_NONE);
}

TEST_F(LoginSceneTest, ALaterPassLoadsTablesThatAreOutOfDate)
{
    StartGame();
    SignInAsGuest();
    const auto signInAgain = [this]
    {
        SceneMgr().Reload(SceneType::LoginScene);
        return SignedInAs();
    };
    // The server has refused the old tables, but another error opens the login scene before the game has restarted.
    GL::Inst().DefaultCTVersionErrorCallBack();
    EXPECT_EQ(signInAgain(), "Pine Terrace, GuestID");
    EXPECT_EQ(Count(CODE_DATA_HASH_LIST), 2u);
    // The server has a new language file. The tables contain texts too.
    Config().LanguageVer.Set(0);
    EXPECT_EQ(signInAgain(), "Pine Terrace, GuestID");
    EXPECT_EQ(Count(CODE_DATA_HASH_LIST), 3u);
}

TEST_F(LoginSceneTest, TablesThatDoNotArriveLeadBackToTheList)
{
    Server().Spoil(HEROUNIT_CODE_DATA, Fault::Drop());
    Server().Spoil(QUEST_CODE_DATA, Fault::Refuse(CommonCBData::UNDEFINED_PROTOCOL));
    Server().Spoil(EVENT_CODE_DATA, Fault::Hold());
    StartGame();
    PickServer();
    EXPECT_THAT(AnswerDialog(), HasSubstr("Can't connect"));
    PickServer();
    EXPECT_EQ(AnswerDialog(), Printed(Message::NTMSG_ErrorServer));

    PickServer();
    ASSERT_TRUE(Arrived(EVENT_CODE_DATA));
    for (int second = 0; second < 61; ++second)
        App().Step(1);
    EXPECT_NEAR(m_Player.Find("ProgressUI/ProgressBar")->Get<Slider>()->Value(), 12.f / 13, 0.01);
    EXPECT_EQ(AnswerDialog(), Printed(Message::NTMSG_ErrorTimeout));
    EXPECT_EQ(Config().CodeDataVersion(), ConfigData::CODEDATA_VERSION_NONE);
    Server().Release();
    SignInAsGuest();
}

TEST_F(LoginSceneTest, ADeclinedDownloadAndABrokenArchiveLeadBackToTheList)
{
    Server().Spoil("GuildMark_", Fault::Body("no archive"));
    StartGame();
    PickServer();
    AnswerDialog(false);
    PickServer();
    EXPECT_EQ(Count("/archives/"), 0u);
    AcceptDownload();
    EXPECT_THAT(AnswerDialog(), AllOf(HasSubstr("could not be downloaded"), HasSubstr("GuildMark")));

    Server().ForgetRequests();
    SignInAsGuest();
    EXPECT_EQ(Count("/archives/"), 1u) << "the others were kept";
}

TEST_F(LoginSceneTest, ALineThatGoesDuringTheDownloadIsNotWaitedForAgainWithEachArchive)
{
    Server().Spoil("/archives/", Fault::Hold());
    StartGame();
    PickServer();
    AcceptDownload();
    ASSERT_TRUE(Arrived("/archives/"));
    App().Step(31);
    EXPECT_THAT(AnswerDialog(), HasSubstr("could not be downloaded"));
    EXPECT_EQ(Count("/archives/"), 1u);
    Server().Release();
    SignInAsGuest();
}

TEST_F(LoginSceneTest, ABannedUserIsToldUntilWhenAndTheGameEnds)
{
    BeReturningPlayer();
    const Period ban{Period::BANNED_FOR_A_TIME, DateTime(2130, 5, 1, 12, 0, 0), 86400};
    Server().Change([&](Conditions& conditions) { conditions.bans[Config().LoginID()] = ban; });
    StartGame();
    EXPECT_THAT(AnswerDialog(), HasSubstr("2130-05-02 12:00:00"));
    EXPECT_TRUE(App().HasQuit());
}

TEST_F(LoginSceneTest, AnOldClientIsSentToTheStoreAndANewerVersionIsOfferedOnce)
{
    const auto start = [&](const std::string& oldest, const std::string& newest) -> const std::vector<std::string>&
    {
        Restart();
        Server().Change([&](Conditions& c) { std::tie(c.oldestClient, c.newestClient) = std::tie(oldest, newest); });
        const ScriptedLinks& links = InstallService<ScriptedLinks>();
        StartGame();
        return links.calls;
    };
    BeReturningPlayer();

    for (const auto& [oldest, told] :
         {std::pair("Ver.1.1.0", Message::NTMSG_ErrorClientVersion), {"", Message::NewVersionCheckMessage}})
    {
        const auto& opened = start(oldest, "Ver.1.1.0");
        EXPECT_EQ(AnswerDialog(), Printed(told));
        EXPECT_THAT(opened, SizeIs(1));
        EXPECT_TRUE(App().HasQuit());
    }

    start("", "Ver.1.0.100");
    EXPECT_EQ(AnswerDialog(false), Printed(Message::NewVersionCheckMessage));
    SignedInAs();
    // Neither version may be offered. The player has already declined the first. The second is older than the client,
    // though its text sorts after the client's.
    for (const char* version : {"Ver.1.0.100", "Ver.1.0.4"})
    {
        start("", version);
        SignedInAs();
    }
}

TEST_F(LoginSceneTest, ASceneChangeTakesTheTermsAwayWithoutAQuestionAndTheyAreAskedAgain)
{
    StartGame();
    PickServer();
    AcceptDownload();
    m_Player.Until("PolicyUI/CheckBtn", 90);
    SceneMgr().CurrScene()->LaunchNextScene(SceneType::LoginScene, true);
    EXPECT_TRUE(StepUntil([] { return !PopupMgr().HasPopup(); }, 0.5f));
    AgreeToTerms();
    m_Player.Until("BtnStart");
}

// ---- Waiting while the server is closed

class ServerWaitTest : public LoginSceneTest
{
protected:
    void MeetEarthquake(int64_t seconds)
    {
        StartEarthquake(seconds);
        StartGame();
        PickServer();
        m_Player.Until("TimeLabel");
        Server().ForgetRequests();
    }
};

TEST_F(ServerWaitTest, ItCountsDownAsksEveryMinuteAndStartsAnewWhenTheServerIsBack)
{
    MeetEarthquake(9030);
    EXPECT_THAT(m_Player.Read("TimeLabel"), ContainsRegex("ends in 2h (29|30)m"));
    m_Player.Back();
    EXPECT_EQ(AnswerDialog(false), Printed(Message::QuitGameConfirmMessage));
    WaitAnswered(125);
    EXPECT_THAT(m_Player.Read("TimeLabel"), ContainsRegex("2h 2[78]m"));
    EXPECT_EQ(Count(CREATE_SESSION), 2u);

    Server().Change([](Conditions& conditions) { conditions.maintenance.reset(); });
    ASSERT_TRUE(StepUntil([] { return SceneMgr().CurrSceneType() == SceneType::LogoScene; }, 80));
    EXPECT_FALSE(PopupMgr().HasPopup());
    AcceptDownload();
}

// The server is closed for the earthquake, an event in the game. Meanwhile the player's session expires.
TEST_F(ServerWaitTest, WhoIsSurprisedByItInHisTownIsBackThereWhenItIsOver)
{
    StartAs("settled");
    StartGame();
    SignInAsGuest();
    StartEarthquake(500);
    Gateway().MyGuildInfo(Reply());
    m_Player.Until("CrackInfoPopup/TimeLabel");
    Server().ForgetRequests();
    Server().Spoil(CHECK_SESSION, Fault::Refuse(CommonCBData::SESSION_TIMEOUT));
    WaitAnswered(65);
    EXPECT_EQ(std::pair(Count(CHECK_SESSION), Count(CREATE_SESSION)), std::pair(size_t(1), size_t(1)));
    m_Player.Until("CrackInfoPopup/TimeLabel");

    Server().Change([](Conditions& conditions) { conditions.maintenance.reset(); });
    ASSERT_TRUE(StepUntil([] { return SceneMgr().CurrSceneType() == SceneType::TerritoryScene; }, 100));
}

TEST_F(ServerWaitTest, PastItsExpectedEndItGoesOnWithPausesWhateverTheServerSays)
{
    MeetEarthquake(5);
    ASSERT_TRUE(StepUntil([&] { return Count(CREATE_SESSION) == 1; }, 40));
    WaitAnswered(8);
    EXPECT_EQ(Count(CREATE_SESSION), 1u) << "the countdown starts again";

    Server().Spoil(CREATE_SESSION, Fault::Status(503), LocalServer::Server::ALWAYS);
    ASSERT_TRUE(StepUntil([&] { return Count(CREATE_SESSION) == 2; }, 70));
    WaitAnswered(5);
    EXPECT_LE(Count(CREATE_SESSION), 8u);

    Tap("ContentsUI/ButtonUI");
    AnswerDialog();
    EXPECT_TRUE(App().HasQuit());
}
} // namespace
