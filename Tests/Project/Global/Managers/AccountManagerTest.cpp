#include "Project/Global/Managers/Account/AccountManager.h"

#include "Engine/Data/Files.h"
#include "Project/Data/ConfigData.h"
#include "Project/Data/Current.h"
#include "Project/Data/Edit.h"
#include "Project/Data/GLEnum/StringIDs.h"
#include "Project/Data/UserInfoData.h"
#include "Project/Global/Build.h"
#include "Project/Global/Managers/Account/PlatformLogin.h"
#include "Project/Global/Managers/PopupManager/PopupManager.h"
#include "Project/Global/Managers/Scene/SceneManager.h"
#include "Project/Network/Http/Protocol/Account.h"
#include "Project/Popup/Account/AccountPopup/AccountPopup.h"
#include "Project/Popup/Account/GameIDPopup/GameIDPopup.h"
#include "Project/Popup/Dialogs/LoadingPopup/LoadingPopup.h"
#include "Project/Popup/Options/GameOptionPopup/GameOptionPopup.h"
#include "Tests/Support/LoginTest.h"
#include "Tests/Support/ScriptedServices.h"

using enum GLEnum::LoginType;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace
{
const SignInResult LIU{.success = true, .userID = "liu", .token = "first-code"};

// Signs in through the title screen, as a player does.
class AccountRoadTest : public LoginTest
{
protected:
    static AccountManager& Account() { return AccountMgr(); }

    // Replaces the texts of these fields.
    void Fill(const std::vector<std::pair<std::string, std::string>>& rows)
    {
        for (const auto& [row, text] : rows)
        {
            m_Player.Erase(row + "/InputBGSprite");
            m_Player.Type(row + "/InputBGSprite", text);
        }
    }

    void TypeAccount(const std::string& id, const std::string& password)
    {
        m_Player.Until("ID/InputBGSprite");
        Fill({{"ID", id}, {"Password", password}});
        m_Player.Press("Offset/OK");
    }

    // Signs out, and chooses how the next player signs in on the title screen.
    void ChangePlayer(const char* button)
    {
        Account().Logout({});
        SceneMgr().Reload(GLEnum::SceneType::LoginScene);
        Tap("BtnStart");
        Tap(button);
        AnswerDialog();
    }

    // A guest plays on the first server, and then his brother on the second, who has an account of his own. Returns the
    // guest's user ID.
    int64_t LetTwoPlayOnTwoServers()
    {
        StartGame();
        SignInAsGuest(1);
        const int64_t guest = UserID();
        Account().Logout({});
        SceneMgr().Reload(GLEnum::SceneType::LoginScene);
        Tap("BtnServerChange");
        PickServer(2);
        AnswerDialog();
        Tap("BtnStart");
        Tap("VorelID");
        AnswerDialog();
        TypeAccount("brother", "plum-blossom");
        AnswerDialog();
        m_Player.Type("Password/InputBGSprite", "plum-blossom\n");
        EXPECT_EQ(SignedInAs(), "Bamboo Ford, brother");
        return guest;
    }

    void TypeChange(const std::string& password, const std::string& again, const std::string& email)
    {
        m_Player.Until("Password/InputBGSprite");
        Fill({{"Password", password}, {"PasswordAgain", again}, {"Email", email}});
        m_Player.Press("ButtonUI/OK");
    }

    static void OpenAccountPopup(AccountPopup::AccountType mode, Handler<> onEnd = {})
    {
        const Ref<AccountPopup> popup = PopupMgr().ShowPopup<AccountPopup>();
        popup->m_AccountType = mode;
        popup->m_EndProcessCallBack = std::move(onEnd);
    }

    // The values of these fields in the latest request with this ID, separated by bars.
    std::string Sent(const std::vector<std::string>& keys, int protocolID = HeaderIDs::LOGIN)
    {
        const Json fields = Server().Requests(protocolID).back().fields;
        std::vector<std::string> values;
        for (const std::string& key : keys)
            values.push_back(key.ends_with("Type") ? std::to_string(fields.GetInt(key)) : fields.GetString(key));
        return Text::Join(values, "|");
    }

    static std::string Saved()
    {
        return Format("{0}|{1}|{2}|{3}|{4}", Config().LoginType(), Config().LoginID(), Config().LoginPW(),
                      Config().LoginServer(), Config().LoginToken().empty() ? "" : "token");
    }
    static constexpr char NOTHING_SAVED[] = "None|||-1|";

    int64_t UserID()
    {
        EXPECT_EQ(ASK(UserInfo(callBack))->ResCode, 0);
        return User().m_UserID;
    }

    void ExpectKeptSecret(const std::vector<std::string>& secrets)
    {
        ASSERT_TRUE(Config().Save());
        std::map<std::string, std::string> places = {{"the log", WholeLog()}};
        for (const auto& file : std::filesystem::recursive_directory_iterator(App().Device().dataFolder))
            if (file.is_regular_file())
                places[file.path()] = ReadFile(file.path()).value();
        for (const auto& [place, contents] : places)
            for (const std::string& secret : secrets)
                EXPECT_FALSE(Text::Contains(contents, secret)) << place << " shows " << secret;
    }
};

// Calls the account manager directly, in a bare scene with an open session.
class AccountManagerTest : public AccountRoadTest
{
protected:
    void SetUp() override
    {
        StartInBareScene();
        Config().ServerID.Set(1);
        OpenSession();
    }

    void StartAgain()
    {
        Config().Save();
        Restart();
        SetUp();
    }

    Handler<bool> Outcome()
    {
        m_Outcomes.clear();
        return [this](bool success) { m_Outcomes.push_back(success); };
    }

    bool Succeeds()
    {
        EXPECT_TRUE(StepUntil([&] { return !m_Outcomes.empty(); }));
        EXPECT_EQ(m_Outcomes.size(), 1u);
        return !m_Outcomes.empty() && m_Outcomes[0];
    }

    bool LogIn(GLEnum::LoginType type)
    {
        Account().Login(type, Outcome());
        return Succeeds();
    }

    // Signs in. If the ID has no account yet, opens one.
    bool LogIn(const std::string& id, const std::string& password)
    {
        Account().Login(id, password, Outcome());
        EXPECT_TRUE(StepUntil([&] { return !m_Outcomes.empty() || m_Player.Sees("Btn00"); }));
        if (m_Outcomes.empty())
        {
            ExpectFailure(Message::LoginNOID);
            Account().Login(id, password, Outcome());
        }
        return Succeeds();
    }

    // Signs in automatically, as the game does when it starts. When this returns, the sign-in may still be under way.
    void AutoLogin()
    {
        m_Progress.clear();
        Account().AutoLogin([outcome = Outcome()] { Account().ServerLogin(outcome); },
                            [this](int step, int steps, const std::string& name)
                            { m_Progress.push_back(Format("{0}/{1} {2}", step, steps, name)); });
    }

    bool StartsSignedIn()
    {
        StartAgain();
        AutoLogin();
        return Succeeds();
    }

    // Expects a dialog with this message. The account manager must not report the failure before the dialog is closed.
    void ExpectFailure(const DisplayText& message)
    {
        m_Player.Until("Btn00");
        EXPECT_THAT(m_Outcomes, IsEmpty());
        EXPECT_EQ(AnswerDialog(), Printed(message));
        EXPECT_FALSE(Succeeds());
    }

    static Fault Code(const char* key, int code) { return Fault::Answer(Json::Object({{key, code}})); }

    std::vector<bool> m_Outcomes;
    std::vector<std::string> m_Progress;
};

// ---- Signing in through the screens

TEST_F(AccountRoadTest, AnOwnAccountIsMadeSignsInByItselfAndFollowsItsNewPassword)
{
    StartGame();
    ReachStartButton();
    Tap("BtnStart");
    Tap("VorelID");
    m_Player.Until("Offset/OK");
    EXPECT_THAT(m_Player.Tree("LoginPopup"), testing::AllOf(HasSubstr("(4~16)"), testing::Not(HasSubstr("mail"))));
    // The player can't see the slip in the first password. It must not lock him out of his account later on. A second
    // tap on OK is no second typing, even if the reply to the first was lost.
    Server().Spoil(HeaderIDs::LOGIN, Fault::Drop());
    TypeAccount(" shenyi ", "plum-blosom");
    for (const char* answer : {"check network connection", "Both must be the same"})
    {
        EXPECT_THAT(AnswerDialog(), HasSubstr(answer));
        m_Player.Press("Offset/OK");
        EXPECT_EQ(AnswerDialog(), Printed(Message::LoginEmptyPW));
        m_Player.Type("Password/InputBGSprite", "plum-blossom \n");
    }
    EXPECT_THAT(SignedInAs(), HasSubstr("shenyi"));
    const int64_t lord = UserID();

    Restart();
    StartGame();
    EXPECT_THAT(SignedInAs(), HasSubstr("shenyi"));
    PopupMgr().ShowPopup<GameIDPopup>();
    TypeChange("pine-needles", "pine-needles", "shen@yi.cn");
    ASSERT_TRUE(StepUntil([] { return !PopupMgr().HasPopup(); }));

    // When the title scene is loaded again, the game uses the account in memory; after a restart, the saved one.
    Server().ForgetRequests();
    SceneMgr().Reload(GLEnum::SceneType::LoginScene);
    ASSERT_TRUE(Arrived(HeaderIDs::LOGIN));
    EXPECT_EQ(Sent({"LoginID", "Password"}), "shenyi|pine-needles");
    SignedInAs();
    Restart();
    StartGame();
    SignedInAs();
    EXPECT_EQ(UserID(), lord);
    ExpectKeptSecret({"plum-blossom", "pine-needles", Config().LoginToken()});

    // After signing out, the player has to sign in again, and the old password is refused.
    Account().Logout({});
    EXPECT_EQ(Saved(), NOTHING_SAVED);
    SceneMgr().Reload(GLEnum::SceneType::LoginScene);
    Tap("BtnStart");
    Tap("VorelID");
    TypeAccount("shenyi", "plum-blossom");
    EXPECT_EQ(AnswerDialog(), Printed(Message::LoginNOPW));
    EXPECT_EQ(m_Player.Read("ID/InputBGSprite"), "shenyi");
    m_Player.Type("Password/InputBGSprite", "pine-needles\n");
    SignedInAs();
    EXPECT_EQ(UserID(), lord);
    Account().Logout({});
    SceneMgr().Reload(GLEnum::SceneType::LoginScene);
    Tap("BtnStart");
    Tap("VorelID");
    // A phone's keyboard may capitalize the first letter of the ID. The player must still be able to sign in.
    TypeAccount("Shenyi", "pine-needles");
    SignedInAs();
    EXPECT_EQ(UserID(), lord);
}

TEST_F(AccountRoadTest, ANewcomerIsOfferedAndPromisedOnlyWhatThisMachineHas)
{
    StartGame();
    ReachStartButton();
    Tap("BtnStart");
    Tap("AccountPopup/HelpBtn");
    EXPECT_THAT(AnswerDialog(), HasSubstr("Nobody would read"));
    EXPECT_FALSE(m_Player.Sees("GooglePlayID") || m_Player.Sees("FacebookID"));
    Tap("GuestID");
    EXPECT_THAT(AnswerDialog(), HasSubstr("saved on this device only, with or without an account"));
    SignedInAs();
    EXPECT_FALSE(Account().IsAccountLinkSupport());
}

TEST_F(AccountRoadTest, AGuestLinksAnAccountAndComesBackThroughTheLogoAsTheSameLord)
{
    Server().Change([](LocalServer::Conditions& now) { now.hasPlatforms = true; });
    auto& platform = InstallService<ScriptedSignIn>();
    platform.results = {LIU, {.success = true, .userID = "liu", .token = "second-code"}};
    StartGame();
    SignInAsGuest();
    const int64_t lord = UserID();

    EXPECT_TRUE(Account().IsAccountLinkSupport());
    OpenAccountPopup(AccountPopup::AccountType::Change, [] { ADD_FAILURE() << "a link is no sign-in"; });
    Tap("GooglePlayID");
    EXPECT_EQ(AnswerDialog(), Printed(Message::AccountLinkSuccessMessage));
    EXPECT_EQ(Sent({"LoginType", "GameID", "AccessToken"}, HeaderIDs::LINK_ACCOUNTID), "3|liu|first-code");
    EXPECT_EQ(Saved(), "GooglePlayID|liu||1|token");
    ASSERT_TRUE(StepUntilScene(GLEnum::SceneType::LogoScene));
    SignedInAs();
    EXPECT_EQ(Sent({"LoginType", "LoginID", "Password"}), "3|liu|second-code");
    EXPECT_EQ(UserID(), lord);
    EXPECT_TRUE(Account().IsSocialSupport());
    ExpectKeptSecret({"first-code", "second-code", Config().LoginToken()});

    OpenAccountPopup(AccountPopup::AccountType::Change);
    m_Player.Until("FacebookID");
    EXPECT_EQ(m_Player.Find("FacebookID")->Position(), Vec2());
    EXPECT_FALSE(m_Player.Sees("GooglePlayID"));
}

TEST_F(AccountRoadTest, WhoQuitsAtTheServerListIsStillSignedInOnHisServer)
{
    StartAs("settled");
    StartGame();
    SignInAsGuest();
    PopupMgr().ShowPopup<GameOptionPopup>()->SetActiveTab(1);
    Tap("Server/Change");
    AnswerDialog();
    m_Player.Until("ServerListPopup");
    Restart();
    StartGame();
    PickServer();
    EXPECT_EQ(SignedInAs(), "Pine Terrace, GuestID");
}

TEST_F(AccountRoadTest, TwoPlayersWhoTakeTurnsOnTwoServersAreEachLedToTheirOwnLord)
{
    const int64_t guest = LetTwoPlayOnTwoServers();
    const int64_t brother = UserID();

    // The guest's server is closed for a while, and then the guest cancels. Until he has signed in, the title screen's
    // server stays the brother's.
    ChangePlayer("GuestID");
    AnswerDialog();
    m_Player.Until("LoginServerPopup/OK");
    Server().Change([](LocalServer::Conditions& now)
                    { now.listedStates[1].state = LocalServer::ListedState::MAINTENANCE; });
    Tap("LoginServerPopup/OK");
    EXPECT_EQ(AnswerDialog(), Printed(Message::LoginServerError));
    Server().Change([](LocalServer::Conditions& now) { now.listedStates.clear(); });
    Tap("GuestID");
    AnswerDialog();
    AnswerDialog();
    Tap("LoginServerPopup/Cancel");
    Tap("VorelID");
    TypeAccount("brother", "plum-blossom");
    EXPECT_EQ(SignedInAs(), "Bamboo Ford, brother");
    EXPECT_EQ(UserID(), brother);

    ChangePlayer("GuestID");
    AnswerDialog();
    m_Player.Until("LoginServerPopup/OK");
    Server().Spoil(HeaderIDs::LOGIN, Fault::Drop());
    Tap("LoginServerPopup/OK");
    EXPECT_THAT(AnswerDialog(), HasSubstr("check network connection"));
    Tap("GuestID");
    AnswerDialog();
    AnswerDialog();
    Tap("LoginServerPopup/OK");
    EXPECT_EQ(SignedInAs(), "Pine Terrace, GuestID");
    EXPECT_EQ(UserID(), guest);
    Restart();
    StartGame();
    EXPECT_EQ(SignedInAs(), "Pine Terrace, GuestID");
    EXPECT_EQ(UserID(), guest);

    ChangePlayer("VorelID");
    TypeAccount("brother", "plum-blossom");
    Tap("LoginServerPopup/OK");
    EXPECT_EQ(SignedInAs(), "Bamboo Ford, brother");
    EXPECT_EQ(UserID(), brother);
}

TEST_F(AccountRoadTest, WhoSignsInWhenAnothersGameCannotBeLoadedIsLedToHisOwnLord)
{
    LetTwoPlayOnTwoServers();
    const int64_t brother = UserID();
    ChangePlayer("GuestID");
    AnswerDialog();
    m_Player.Until("LoginServerPopup/OK");
    Server().Spoil(HeaderIDs::USER_INFO, Fault::Drop());
    Tap("LoginServerPopup/OK");
    EXPECT_THAT(AnswerDialog(), HasSubstr("check network connection"));

    Tap("BtnStart");
    Tap("VorelID");
    AnswerDialog();
    TypeAccount("brother", "plum-blossom");
    Tap("LoginServerPopup/OK");
    EXPECT_EQ(SignedInAs(), "Bamboo Ford, brother");
    EXPECT_EQ(UserID(), brother);
}

// The game has forgotten all servers, and so perhaps has the player.
TEST_F(AccountRoadTest, WhoPicksTheWrongServerAfterAnotherAccountWasDeletedIsLedToHisLord)
{
    const int64_t guest = LetTwoPlayOnTwoServers();
    Account().Unregister({});
    AnswerDialog();
    Restart();
    StartGame();
    PickServer(3);
    AgreeToTerms();
    PlayAsGuest();
    Tap("LoginServerPopup/OK");
    EXPECT_EQ(SignedInAs(), "Pine Terrace, GuestID");
    EXPECT_EQ(UserID(), guest);
}

TEST_F(AccountRoadTest, WhoWasLedToHisOwnLordCanStillBeginAnewOnTheOtherServer)
{
    StartAs("settled");
    const int64_t guest = LetTwoPlayOnTwoServers();
    ChangePlayer("GuestID");
    AnswerDialog();
    Tap("LoginServerPopup/OK");
    SignedInAs();
    PopupMgr().ShowPopup<GameOptionPopup>()->SetActiveTab(1);
    Tap("Server/Change");
    AnswerDialog();
    PickServer(2);
    AnswerDialog();
    EXPECT_EQ(SignedInAs(), "Bamboo Ford, GuestID");
    EXPECT_NE(UserID(), guest);
}

TEST_F(AccountRoadTest, LookingAtAnotherServerClearsTheTokenButNotAGuestsFormerID)
{
    App().Device().deviceID = "the-old-device";
    Restart();
    StartGame();
    SignInAsGuest(1);
    const int64_t lord = UserID();

    App().Device().deviceID = "the-new-device";
    Restart();
    Server().Spoil(HeaderIDs::CREATE_SESSION, Fault::Drop());
    StartGame();
    AnswerDialog();
    PickServer(2);
    AnswerDialog();
    m_Player.Until("BtnStart");
    EXPECT_EQ(Saved(), "None|the-old-device||-1|");

    Tap("BtnServerChange");
    PickServer(1);
    AnswerDialog();
    PlayAsGuest();
    SignedInAs();
    EXPECT_EQ(UserID(), lord);
}

TEST_F(AccountManagerTest, AServiceThatThisMachineLacksSaysSoAndAnotherWayCanBeChosen)
{
    int ended = 0;
    OpenAccountPopup(AccountPopup::AccountType::Login, [&] { ++ended; });
    for (const char* button : {"GooglePlayID", "FacebookID"})
    {
        Tap(button);
        EXPECT_EQ(AnswerDialog(), Printed(Message::LoginUnavailable));
    }
    Tap("GuestID");
    AnswerDialog(false);
    EXPECT_THAT(Server().Requests(HeaderIDs::LOGIN), IsEmpty());

    auto& analytics = InstallService<ScriptedAnalytics>();
    Tap("GuestID");
    EXPECT_EQ(AnswerDialog(), Printed(Message::GuestLoginMessage));
    ASSERT_TRUE(StepUntil([] { return !PopupMgr().HasPopup(); }));
    EXPECT_EQ(ended, 1);
    EXPECT_EQ(Sent({"LoginID", "Password"}), Build::DeviceUniqueID() + "|");
    EXPECT_THAT(analytics.calls, Contains("event login method=GuestID"));
}

// ---- Failures while signing in

TEST_F(AccountManagerTest, EachRefusalIsToldAndForgetsTheSignIn)
{
    using Result = LoginCBData;
    const std::tuple<int, Message, bool> refusals[] = {
        {Result::LOGIN_FAIL_ID, Message::LoginNOID, true},
        {Result::LOGIN_FAIL_PW, Message::LoginNOPW, true},
        {Result::LOGIN_FAIL_ALREADYEXIST, Message::AlreadyExistedIDMessage, true},
        {Result::LOGIN_FAIL_INVALIDDATA, Message::InvalidInputMessage, true},
        {Result::LOGIN_FAIL_LOGINSERVER, Message::LoginServerError, true},
        {Result::LOGIN_FAIL_TOKEN, Message::LoginTokenError, true},
        {Result::LOGIN_FAIL_REG, Message::CantFoundResCodeMessage, false},
        {Result::LOGIN_FAIL_SERVER, Message::DizedMessageInternalError, false},
        {Result::LOGIN_FAIL_BLOCK, Message::DizedMessageBlockedAction, false},
        {Result::LOGIN_FAIL_EMPTY, Message::DizedMessageNotExistDizedAccount, false},
        {Result::LOGIN_FAIL_APP, Message::DizedMessageNotExistApp, false}};
    for (const auto& [code, message, signsOut] : refusals)
    {
        SCOPED_TRACE(code);
        ASSERT_TRUE(LogIn(GuestID));
        Server().Spoil(HeaderIDs::LOGIN, Code("LoginResCode", code));
        Account().Login(GuestID, Outcome());
        ExpectFailure(message);
        EXPECT_EQ(Saved(), NOTHING_SAVED);
        EXPECT_EQ(Account().IsLogin(), !signsOut);
    }
}

TEST_F(AccountManagerTest, AServerThatTakesNoNewLordStartsTheGameOver)
{
    Config().SavedServerID.Set(1);
    Config().LastServerID.Set(1);
    Server().Spoil(HeaderIDs::LOGIN, Code("LoginResCode", LoginCBData::LOGIN_FAIL_NEWID));
    Account().Login(GuestID, Outcome());
    EXPECT_EQ(AnswerDialog(), Printed(Message::LoginNONEWID));
    EXPECT_THAT((std::array{Config().ServerID(), Config().SavedServerID(), Config().LastServerID()}),
                testing::Each(-1));
    EXPECT_TRUE(StepUntilScene(GLEnum::SceneType::LogoScene));
    EXPECT_THAT(m_Outcomes, IsEmpty());
}

TEST_F(AccountManagerTest, NoResultLeavesTheCoverOverTheAccountPopup)
{
    OpenAccountPopup(AccountPopup::AccountType::Login);
    for (const Fault& fault :
         {Fault::Drop(), Fault::Refuse(CommonCBData::MAINTENANCE, "Closed"),
          Fault::Refuse(CommonCBData::PLANED_PROTOCOL, "2030-01-01 00:00:00"),
          Fault::Refuse(CommonCBData::UNDEFINED_PROTOCOL), Code("LoginResCode", LoginCBData::LOGIN_FAIL_BLOCK)})
    {
        Server().Spoil(HeaderIDs::LOGIN, fault);
        Tap("GuestID");
        AnswerDialog();
        m_Player.Until("Btn00");
        EXPECT_TRUE(StepUntil([] { return !PopupMgr().IsExistPopup<LoadingPopup>(); }, 1));
        m_Player.Back();
    }
    m_Player.Until("GuestID");
}

TEST_F(AccountManagerTest, TheCallerHearsOfItsFailureAlthoughAnotherRequestFailsAfterIt)
{
    Server().Spoil({}, Fault::Drop(), 2);
    Account().Login(GuestID, Outcome());
    m_Player.Until("Btn00");
    Gl().CheckNTCommonCBData(ASK(NewNoticeInfo(callBack)));
    for (int alerts = 2; alerts > 0; --alerts)
    {
        m_Player.Wait(1);
        m_Player.Back();
    }
    EXPECT_FALSE(Succeeds());
}

TEST_F(AccountManagerTest, WhatWasSavedStaysUntilTheServerHasAnswered)
{
    ASSERT_TRUE(LogIn("shenyi", "plum-blossom"));
    const std::string saved = "VorelID|shenyi|plum-blossom|1|token";
    const std::function<void()> attempts[] = {
        [&] { AutoLogin(); }, [&] { Account().Login("another", "password", Outcome()); },
        [&] { Account().Login(GuestID, Outcome()); }, [&] { Account().Login(FacebookID, Outcome()); }};
    Server().Spoil(HeaderIDs::LOGIN, Fault::Drop(), 3);
    for (const auto& attempt : attempts)
    {
        attempt();
        AnswerDialog();
        EXPECT_FALSE(Succeeds());
        EXPECT_EQ(Saved(), saved);
    }
    EXPECT_TRUE(StartsSignedIn());
}

TEST_F(AccountManagerTest, AGuestWhoseDeviceHasANewIDKeepsTheLordThroughEveryFailure)
{
    App().Device().deviceID = "the-old-device";
    StartAgain();
    ASSERT_TRUE(LogIn(GuestID));
    const int64_t lord = UserID();

    App().Device().deviceID = "the-new-device";
    StartAgain();
    for (const Fault& fault : {Fault::Drop(), Code("LoginResCode", LoginCBData::LOGIN_FAIL_LOGINSERVER)})
    {
        Server().Spoil(HeaderIDs::LOGIN, fault);
        AutoLogin();
        AnswerDialog();
        EXPECT_FALSE(Succeeds());
    }
    ASSERT_TRUE(LogIn(GuestID));
    EXPECT_EQ(Sent({"LoginID", "Password"}), "the-new-device|the-old-device");
    EXPECT_EQ(UserID(), lord);
}

TEST_F(AccountManagerTest, WithNothingToSignInWithNothingIsSent)
{
    AutoLogin();
    EXPECT_THAT(m_Outcomes, ElementsAre(false));
    for (const GLEnum::LoginType type : {VorelID, GLEnum::LoginType(42)})
    {
        Config().SetLoginType(type);
        AutoLogin();
        EXPECT_FALSE(Succeeds());
    }
    EXPECT_FALSE(LogIn(None));
    EXPECT_FALSE(LogIn(DizedID));
    EXPECT_THAT(Server().Requests(HeaderIDs::LOGIN), IsEmpty());
}

// ---- Accounts on several servers

TEST_F(AccountManagerTest, AnAccountOnSeveralServersChoosesItsLord)
{
    for (const int server : {1, 2})
    {
        Config().LoginServer.Set(server);
        ASSERT_TRUE(LogIn("shenyi", "plum-blossom"));
    }
    Config().ServerID.Set(-1);
    Config().LoginServer.Set(-1);
    Account().Login("shenyi", "plum-blossom", Outcome());
    Tap("Lord1");
    Tap("Lord2");
    EXPECT_FALSE(m_Player.Sees("Lord1/CheckBox/FGSprite"));
    EXPECT_TRUE(m_Player.Sees("Lord2/CheckBox/FGSprite"));
    Tap("ButtonUI/OK");
    EXPECT_TRUE(Succeeds());
    EXPECT_EQ(Sent({"ServerType", "LoginID", "Password"}), "2|shenyi|plum-blossom");
    EXPECT_EQ(Config().LoginServer(), 2);
    // The server list is empty here, so the next start couldn't find the lord's server.
    EXPECT_EQ(Config().ServerID(), -1);

    Config().LoginServer.Set(-1);
    Account().Login("shenyi", "plum-blossom", Outcome());
    Tap("Lord1");
    Tap("ButtonUI/Cancel");
    EXPECT_FALSE(Succeeds());
    EXPECT_EQ(Saved(), NOTHING_SAVED);
}

// ---- Sign-in platforms

TEST_F(AccountManagerTest, AnEmptyCodeIsAskedForOnceMoreAndNotWaitedForWithoutEnd)
{
    auto& platform = InstallService<ScriptedSignIn>();
    const SignInResult noCode{.success = true, .userID = "liu"};
    Config().SetLoginType(GooglePlayID);

    platform.results = {noCode, noCode};
    AutoLogin();
    ExpectFailure(Message::LoginTokenError);
    platform.results = {noCode};
    AutoLogin();
    m_Player.Wait(PlatformLogin::PATIENCE - 1);
    EXPECT_FALSE(PopupMgr().HasPopup());
    ExpectFailure(Message::LoginTokenError);
    EXPECT_THAT(Server().Requests(HeaderIDs::LOGIN), IsEmpty());

    platform.results = {noCode, LIU};
    AutoLogin();
    EXPECT_TRUE(Succeeds());
    EXPECT_THAT(m_Progress, ElementsAre("0/1 Ready", "1/4 Authenticate", "2/4 Get authcode", "2/4 Retry get authcode",
                                        "1/1 Complete"));
    EXPECT_EQ(std::ranges::count(platform.calls, "Start GooglePlay"), 1);

    // When the title scene is loaded again, the first code has been used up, so a second one is needed.
    platform.results = {{.success = true, .userID = "liu", .token = "second-code"}};
    Account().ServerLogin(Outcome());
    EXPECT_TRUE(Succeeds());
    EXPECT_EQ(Sent({"Password"}), "second-code");

    // The platform answered the login in time. So the login's timeout, which expires now, must change nothing.
    m_Player.Wait(PlatformLogin::PATIENCE + 1);
    EXPECT_TRUE(Account().IsLogin());
    platform.signOutError = "Busy";
    Account().Logout(Outcome());
    EXPECT_EQ(AnswerDialog(), "Busy");
    EXPECT_FALSE(Succeeds());
    EXPECT_TRUE(Account().IsLogin());
    platform.signOutError.clear();
    Account().Logout(Outcome());
    EXPECT_TRUE(Succeeds());
    EXPECT_THAT(platform.signedIn, IsEmpty());
}

TEST_F(AccountManagerTest, APlatformsFailureIsToldInItsOwnWordsAndGameCenterTriesTwice)
{
    auto& platform = InstallService<ScriptedSignIn>();
    platform.results = {{.error = "[FF0000]No network.\nTry again."}};
    Account().Login(FacebookID, Outcome());
    EXPECT_EQ(AnswerDialog(), "[FF0000]No network.\nTry again.");
    EXPECT_FALSE(Succeeds());

    platform.results = {{}, {}, {.success = true, .userID = "0"}};
    EXPECT_FALSE(LogIn(GameCenterID));
    EXPECT_EQ(platform.results.size(), 1u);
    Account().Login(GameCenterID, Outcome());
    ExpectFailure(Message::LoginTokenError);

    platform.results = {{.success = true, .userID = "liu", .legacyID = "G:17"}};
    EXPECT_TRUE(LogIn(GameCenterID));
    EXPECT_EQ(Sent({"LoginID", "Password", "param0", "param1"}), "liu||G:17|");
}

TEST_F(AccountManagerTest, AppleIsAskedOnceAndTheServersLatestTokenServesAfterwards)
{
    InstallService<ScriptedSignIn>().results = {
        {.success = true, .userID = "liu", .token = "refresh", .identityToken = "who", .authorizationCode = "code"}};
    ASSERT_TRUE(LogIn(AppleID));
    EXPECT_EQ(Sent({"Password", "param0", "param1"}), "refresh|who|code");
    EXPECT_EQ(Saved(), "AppleID|liu||1|token");

    const std::string token = Config().LoginToken();
    ASSERT_TRUE(StartsSignedIn());
    EXPECT_EQ(Sent({"LoginID", "Password", "param0", "param1"}), "liu|" + token + "||");
    Account().ServerLogin(Outcome());
    EXPECT_TRUE(Succeeds());
}

TEST_F(AccountManagerTest, TheQuestionForAnAddressIsAlwaysAnswered)
{
    auto& platform = InstallService<ScriptedSignIn>();
    const auto ask = [&](std::deque<std::string> platformSays)
    {
        platform.emails = std::move(platformSays);
        std::optional<std::string> answer;
        Account().GetEmailAddress([&](const std::string& email) { answer = email; });
        return StepUntil([&] { return answer.has_value(); }, PlatformLogin::PATIENCE + 1) ? *answer : "no answer";
    };
    EXPECT_EQ(ask({"liu@bei.cn"}), "");
    platform.results = {LIU};
    ASSERT_TRUE(LogIn(FacebookID));
    EXPECT_EQ(ask({"not@permitted.cn"}), "");
    Account().Logout({});
    platform.results = {{.success = true, .userID = "liu", .token = "code", .permissions = {"email"}}};
    ASSERT_TRUE(LogIn(FacebookID));
    EXPECT_EQ(ask({}), "");
    EXPECT_EQ(ask({"no address"}), "");
    EXPECT_EQ(ask({"liu@bei.cn"}), "liu@bei.cn");
    EXPECT_EQ(ask({"not@asked.cn"}), "liu@bei.cn");
    Account().Logout({});
    EXPECT_EQ(ask({"liu@bei.cn"}), "");
}

// ---- Linking and deleting accounts, changing passwords

TEST_F(AccountManagerTest, ALinkThatFailsLeavesEverythingAsItWas)
{
    auto& platform = InstallService<ScriptedSignIn>();
    ASSERT_TRUE(LogIn("shenyi", "plum-blossom"));
    const std::string saved = Saved();
    using Linked = LinkAccountIDCBData;
    const std::pair<Fault, DisplayText> failures[] = {
        {Code("LinkResCode", Linked::LINK_FAIL_ALREADYEXIST), Message::AlreadyExistedIDMessage},
        {Code("LinkResCode", Linked::LINK_FAIL_TOKEN), Message::LoginTokenError},
        {Code("LinkResCode", Linked::LINK_FAIL_REG), Message::CantFoundResCodeMessage},
        {Code("LinkResCode", Linked::LINK_FAIL_SERVER), Message::LoginServerError},
        {Fault::Refuse(CommonCBData::FAIL), Message::NTMSG_ErrorServer}};
    for (const auto& [fault, message] : failures)
    {
        platform.results = {LIU};
        Server().Spoil(HeaderIDs::LINK_ACCOUNTID, fault);
        Account().Link(FacebookID, Outcome());
        ExpectFailure(message);
        EXPECT_THAT(platform.signedIn, IsEmpty());
    }
    platform.results = {{.error = "Denied"}};
    Account().Link(FacebookID, Outcome());
    ExpectFailure("Denied");

    EXPECT_EQ(Saved(), saved);
    EXPECT_EQ(Account().LoginID(), "shenyi");
    EXPECT_THAT(Account().SupportLinkTypeList(), ElementsAre(GooglePlayID, FacebookID));
}

TEST_F(AccountManagerTest, AChangeOfPasswordThatIsRefusedKeepsThePopupAndTheOldPassword)
{
    ASK(CodeDataHashList(callBack));
    ASK(ManageInfoCodeData(callBack, false));
    ASSERT_TRUE(LogIn("shenyi", "plum-blossom"));
    PopupMgr().ShowPopup<GameIDPopup>()->CreateEndingCallBack = Outcome();
    using Changed = ChangeGameIDInfoCBData;
    const std::pair<Fault, DisplayText> refusals[] = {
        {Code("ChangeResCode", Changed::CHANGE_FAIL_INVALIDDATA), Message::InvalidInputMessage},
        {Code("ChangeResCode", Changed::CHANGE_FAIL_SERVER), Message::LoginServerError},
        {Code("ChangeResCode", 7), Message::CantFoundResCodeMessage},
        {Fault::Refuse(CommonCBData::FAIL), Message::NTMSG_ErrorServer}};
    for (const auto& [fault, message] : refusals)
    {
        Server().Spoil(HeaderIDs::CHANGE_GAMEID_INFO, fault);
        TypeChange("pine-needles", "pine-needles", "shen@yi.cn");
        EXPECT_EQ(AnswerDialog(), Printed(message));
        EXPECT_EQ(Config().LoginPW(), "plum-blossom");
    }

    // The popup doesn't send input that it can refuse by itself, nor a change that changes nothing.
    Server().ForgetRequests();
    for (const std::string& password : {std::string(5, 'a'), std::string(21, 'a')})
    {
        TypeChange(password, password, "shen@yi.cn");
        EXPECT_THAT(AnswerDialog(), HasSubstr("from 6 to 20"));
    }
    TypeChange("pine-needles", "Pine-needles", "shen@yi.cn");
    EXPECT_EQ(AnswerDialog(), Printed(Message::CreateIDInfoPasswordMessage));
    TypeChange("pine-needles", "pine-needles", "shen@yi");
    EXPECT_EQ(AnswerDialog(), Printed(Message::CreateIDInfoEmailMessage));
    EditUser().SetEmailAddr("old@yi.cn");
    TypeChange("plum-blossom", "plum-blossom", "old@yi.cn");

    TypeChange("sixsix ", " sixsix", " shen@yi.cn");
    EXPECT_TRUE(Succeeds());
    EXPECT_EQ(Server().Requests(HeaderIDs::CHANGE_GAMEID_INFO).size(), 1u);
    EXPECT_EQ(Config().LoginPW(), "sixsix");
    EXPECT_EQ(User().m_EmailAddr, "shen@yi.cn");
}

TEST_F(AccountManagerTest, AnAccountIsGoneOnlyWhenTheServerHasDeletedIt)
{
    ASSERT_TRUE(LogIn("shenyi", "plum-blossom"));
    const int64_t lord = UserID();
    Server().Spoil(HeaderIDs::DELETE_USER, Fault::Refuse(CommonCBData::FAIL));
    Account().Unregister(Outcome());
    ExpectFailure(Message::NTMSG_ErrorServer);
    EXPECT_TRUE(Account().IsLogin());
    EXPECT_EQ(Config().LoginID(), "shenyi");
    EXPECT_TRUE(StepUntil([] { return Config().LoginType() == VorelID; })) << "the next start would ask who he is";

    Account().Unregister(Outcome());
    EXPECT_EQ(AnswerDialog(), Printed(Message::LeaveGameSuccessMessage));
    EXPECT_TRUE(Succeeds());
    EXPECT_FALSE(Account().IsLogin());
    EXPECT_EQ(Config().ServerID(), -1);
    EXPECT_FALSE(StartsSignedIn());
    ASSERT_TRUE(LogIn("shenyi", "another-password"));
    EXPECT_NE(UserID(), lord);
}
} // namespace
