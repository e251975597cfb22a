#include "Engine/Input/Input.h"
#include "LocalServer/Acts/Tidings.h"
#include "Programs/Support/Samples.h"
#include "Project/Data/ConfigData.h"
#include "Project/Data/GLEnum/Popups.h"
#include "Project/Data/GLEnum/StringIDs.h"
#include "Project/Data/Territory/TerritoryData.h"
#include "Project/Data/UserInfoData.h"
#include "Project/Global/Managers/Account/AccountManager.h"
#include "Project/Global/Managers/Chatting/ChattingManager.h"
#include "Project/Global/Managers/Time/TimeManager.h"
#include "Project/Popup/Community/ChattingPopup/ChattingPopup.h"
#include "Project/Popup/Options/FlagCreatePopup/FlagCreatePopup.h"
#include "Project/Popup/Options/GameMenuMngPopup/GameMenuMngPopup.h"
#include "Project/Popup/Options/GameOptionPopup/GameOptionPopup.h"
#include "Tests/Support/ScriptedServices.h"
#include "Tests/Support/SignedInTest.h"

using GLEnum::SceneType;

namespace
{
class OptionsTest : public SignedInTest
{
protected:
    void OpenProfile()
    {
        Open<GameOptionPopup>([](GameOptionPopup& popup) { popup.SetActiveTab(1); });
    }

    void Enter(const std::string& popup, const std::string& text)
    {
        m_Player.Until(popup + "/OK");
        m_Player.Type(popup + "/InputBGSprite", text);
        Tap(popup + "/OK");
    }

    // Deletes the account of a guest.
    void DeleteAccount()
    {
        OpenProfile();
        Tap("Leave");
        Tap("Btn00");
        Enter("InputWithTipPopup", DisplayText(Message::LeaveValidate));
        AnswerDialog();
    }

    // Signs out of the running game, and signs in with another account.
    void SignInAnewAs(const std::string& id, const std::string& password)
    {
        OpenProfile();
        Tap("Logout");
        AnswerDialog();
        Tap("BtnStart");
        Tap("VorelID");
        AnswerDialog();
        m_Player.Until("ID/InputBGSprite");
        m_Player.Type("ID/InputBGSprite", id);
        m_Player.Type("Password/InputBGSprite", password);
        Tap("LoginPopup/OK");
        AnswerDialog();
        m_Player.Type("Password/InputBGSprite", password);
        Tap("LoginPopup/OK");
        ASSERT_TRUE(StepUntilScene(SceneType::TerritoryScene));
    }
};
} // namespace

TEST_F(OptionsTest, TheFlagEditorReportsOnlyAfterOKAndAnUnchangedSymbolOnlyInAStory)
{
    SignInAs("settled");
    const struct
    {
        bool isStory, changes;
        const char* wayOut;
        int reports;
    } CASES[] = {
        {false, false, "OKBtn", 0}, {false, true, "CloseBtn", 0}, {false, true, "OKBtn", 1}, {true, false, "OKBtn", 1}};
    for (const auto& row : CASES)
    {
        std::vector<int> flags;
        Open<FlagCreatePopup>(
            [&](FlagCreatePopup& editor)
            {
                editor.m_IsVisualNovel = row.isStory;
                editor.m_ChangeUserSymbolCallback = [&](int, int, int flagID, int) { flags.push_back(flagID); };
            });
        if (row.changes)
            Tap("ItemUI6");
        if (row.isStory)
            TapBeside();
        Tap(std::string("FlagCreatePopup/") + row.wayOut);
        Settle();
        ASSERT_EQ(std::ssize(flags), row.reports);
        EXPECT_EQ(std::ranges::count(flags, 107), row.changes ? row.reports : 0);
    }
}

TEST_F(OptionsTest, TheMenuEditorReadsWhatFitsAndStoresOnlyOnAYes)
{
    SignInAs("settled");
    using enum GLEnum::GameMenuMngPopupType;
    Config().MenuOrder(Shrine).Set("Shop,,Nonsense,4");
    Config().MenuOrder(World).Set("Shop,Building");
    Open<GameMenuMngPopup>();
    Tap("ItemSrc0");
    Tap("ItemSrc1");
    Tap("[Palace]");
    AnswerDialog(false);
    EXPECT_EQ(Config().MenuOrder(Territory).Get(), "");

    Tap("ItemSrc0");
    Tap("ItemSrc1");
    Tap("OKBtn");
    AnswerDialog();
    EXPECT_EQ(Config().MenuOrder(Shrine).Get(), "Hero,Shop");

    Tap("GameMenuMngPopup/TabButtons/Btn03");
    EXPECT_TRUE(m_Player.Sees("ItemSrc9")) << "the world has no building menu: the default is shown";
    EXPECT_EQ(Config().MenuOrder(World).Get(), "Shop,Building");
}

TEST_F(OptionsTest, AdvertsAreOfferedOnlyWhereThereAreAny)
{
    SignInAs("settled");
    OpenProfile();
    m_Player.Until("Thanks/ShowBtn");
    EXPECT_FALSE(m_Player.Sees("AdMob/ShowBtn"));
    m_Player.Back();
    m_Player.UntilGone("GameOptionPopup");
    InstallService<ScriptedAdverts>();
    OpenProfile();
    m_Player.Until("AdMob/ShowBtn");
}

TEST_F(OptionsTest, TheButtonsForAnAccountEndWhereThoseBelowDo)
{
    const auto expectLast = [&](const char* button)
    {
        OpenProfile();
        m_Player.Until(button);
        EXPECT_FLOAT_EQ(m_Player.Find(button)->WorldPosition().x, m_Player.Find("Logout")->WorldPosition().x);
        m_Player.Back();
        m_Player.UntilGone("GameOptionPopup");
    };
    Server().Change([](LocalServer::Conditions& now) { now.hasPlatforms = true; });
    SignInAs("settled");
    expectLast("GameID/Create");
    Server().Change([](LocalServer::Conditions& now) { now.hasPlatforms = false; });
    SignInAnewAs("shenyi", "plum-blossom");
    expectLast("GameID/Edit");
}

TEST_F(OptionsTest, SigningOutLeadsToTheStartButton)
{
    SignInAs("veteran");
    OpenProfile();
    Tap("Logout");
    AnswerDialog();
    m_Player.Until("BtnStart");
    EXPECT_FALSE(AccountMgr().IsLogin());
}

TEST_F(OptionsTest, AnArtThatOneLordHasPutAsideIsThereForTheNext)
{
    SignInAs("settled");
    const Samples::Sample& studyHall = *Samples::Find("Popup/LaboratoryInfoPopup.Basic");
    studyHall.open();
    m_Player.Until("[Metalworking]");
    ASK(TechInactivate(int(GLEnum::TechnologyType::Metalworking), callBack));
    m_Player.UntilGone("[Metalworking]");
    PopupMgr().CloseAllPopup();

    SignInAnewAs("shenyi", "plum-blossom");
    studyHall.open();
    m_Player.Until("[Metalworking]");
}

TEST_F(OptionsTest, AReportThatWaitsIsNotShownToTheNextLord)
{
    SignInAs("veteran");
    HoldingNews::Inst().Report.Raise(1, 2, 3);
    SignInAnewAs("shenyi", "plum-blossom");
    WaitAnswered(2);
    EXPECT_FALSE(PopupMgr().HasPopup());
    EXPECT_FALSE(m_Player.Sees("ReportSprite"));
}

TEST_F(OptionsTest, WhatWasAskedForOneLordIsNotShownToTheNext)
{
    SignInAs("veteran");
    const Json newMails = Json::Object({{"MessageState", int(GLEnum::MessageState::New)}, {"MessageCount", 21}});
    Server().Spoil(HeaderIDs::MESSAGE_COUNT,
                   {.reply = Json::Object({{"MessageCountList", Json::List({newMails})}}), .isHeld = true});
    Server().Spoil(HeaderIDs::TERRITORY_HERO_LIST, Fault::Hold());
    Server().ForgetRequests();
    const Answer answer;
    HttpNetMgr().MessageCount(answer);
    HttpNetMgr().TerritoryHeroList({});
    ASSERT_TRUE(Arrived({}, 2));
    // The next lord's sign-in must not wait for the replies to the first lord's requests.
    StartAs("settled");
    SignInAnewAs("shenyi", "plum-blossom");
    Server().Release();
    Await(answer);
    EXPECT_EQ(User().GetMessageCount(GLEnum::MessageState::New), 0);
}

TEST_F(OptionsTest, TheTitleAsksForTheTimeButNotForTheMarchesOfWhoHasSignedOut)
{
    using namespace HeaderIDs;
    SignInAs("veteran");
    Server().ForgetRequests();
    Server().Spoil(KINGDOM_ACTION_CHECK, Fault::Hold());
    TimeMgr().SyncServerData(true);
    ASSERT_TRUE(Arrived(KINGDOM_ACTION_CHECK));
    OpenProfile();
    Tap("Logout");
    AnswerDialog();
    m_Player.Until("BtnStart");
    Server().ForgetRequests();
    Server().Spoil(SERVER_TIME, Fault::Drop());
    Server().Release();
    WaitAnswered(20);
    EXPECT_EQ(Server().Requests(SERVER_TIME).size(), 2u) << "an earthquake's countdown goes by it";
    EXPECT_EQ(Server().Requests(KINGDOM_ACTION_CHECK).size(), 0u);
}

TEST_F(OptionsTest, APlatformThatRefusesToSignOutHoldsNobodyInTheGame)
{
    auto& platform = InstallService<ScriptedSignIn>();
    platform.results = {{.success = true, .userID = "liu", .token = "code"}};
    platform.signOutError = "Busy";
    SignInAs("veteran");
    bool isLinked = false;
    AccountMgr().Link(GLEnum::LoginType::FacebookID, [&](bool isDone) { isLinked = isDone; });
    ASSERT_TRUE(StepUntil([&] { return isLinked; }));

    OpenProfile();
    Tap("Logout");
    AnswerDialog();
    EXPECT_EQ(AnswerDialog(), "Busy");
    m_Player.Until("BtnStart");
}

TEST_F(OptionsTest, ANewLanguageLoadsTheTablesAgain)
{
    SignInAs("settled");
    const size_t loads = Server().Requests(HeaderIDs::CODE_DATA_HASH_LIST).size();
    OpenProfile();
    Tap("Server/Language");
    Tap("[한국어]");
    Tap("LanguageListPopup/OK");
    ASSERT_TRUE(StepUntilScene(SceneType::LoginScene));
    EXPECT_TRUE(Arrived(HeaderIDs::CODE_DATA_HASH_LIST, loads + 1));
    EXPECT_EQ(Config().LanguageCode(), SystemLanguage::Korean);
}

TEST_F(OptionsTest, AStoryThatHasBegunGoesOnInTheNewLanguage)
{
    SignInAs("new");
    m_Player.Expect("Content01", "The last emperor");
    m_Player.Back();
    ASSERT_TRUE(StepUntilScene(SceneType::TerritoryScene));
    Tap("RollBookPopup/OKBtn");
    OpenProfile();
    Tap("Server/Language");
    Tap("[한국어]");
    Tap("LanguageListPopup/OK");
    ASSERT_TRUE(StepUntilScene(SceneType::VisualNovelScene));
    m_Player.Expect("Content01", "마지막 황제");
}

TEST_F(OptionsTest, AGuestDeletesHisAccountWithTheWordAndALastYes)
{
    SignInAs("settled");
    OpenProfile();
    Tap("Leave");
    Tap("Btn00");
    Enter("InputWithTipPopup", "");
    EXPECT_EQ(AnswerDialog(), Printed(Message::LeaveValidateFailMessage));
    Enter("InputWithTipPopup", " " + DisplayText(Message::LeaveValidate));
    EXPECT_EQ(AnswerDialog(), Printed(Message::LeaveGameLastConfirmMessage));
    EXPECT_FALSE(App().HasQuit());
    m_Player.Tap("Btn00");
    App().StepFor(1);
    EXPECT_TRUE(App().HasQuit());
}

TEST_F(OptionsTest, AnAccountWhoseDeletionWasNotConfirmedIsNotMadeAnew)
{
    SignInAs("settled");
    Server().Spoil(HeaderIDs::DELETE_USER, Fault::Drop());
    OpenProfile();
    for (const char* told : {"Can't connect", "disconnected"})
    {
        Tap("Leave");
        Tap("Btn00");
        Enter("InputWithTipPopup", DisplayText(Message::LeaveValidate));
        AnswerDialog();
        EXPECT_THAT(AnswerDialog(), testing::HasSubstr(told));
    }
    m_Player.Until("BtnStart", 60);
}

TEST_F(OptionsTest, AnOwnAccountIsEditedOnlyWithItsPassword)
{
    SignInAs("settled");
    SignInAnewAs("shenyi", "plum-blossom");

    OpenProfile();
    EXPECT_EQ(m_Player.Read("GameID/ContentsLabel"), "shenyi");
    Tap("GameID/Edit");
    Enter("InputPopup", "pine-needles");
    Settle();
    EXPECT_FALSE(PopupMgr().IsExistPopup("GameIDPopup"));

    Tap("GameID/Edit");
    Enter("InputPopup", "plum-blossom");
    m_Player.Until("PasswordAgain/InputBGSprite");
    m_Player.Type("Password/InputBGSprite", "pine-needles");
    m_Player.Type("PasswordAgain/InputBGSprite", "pine-needles");
    m_Player.Type("Email/InputBGSprite", "shen@yi.cn");
    Tap("GameIDPopup/OK");
    EXPECT_EQ(AnswerDialog(), Printed(Message::ChangeGameIDInfoSuccessMessage));

    Tap("Leave");
    Tap("Btn00");
    Enter("InputPopup", "pine-needles");
    EXPECT_EQ(AnswerDialog(false), Printed(Message::LeaveGameLastConfirmMessage));
}

TEST_F(OptionsTest, NotificationsChangeWhenThePopupClosesAndOnlyIfTheyDiffer)
{
    const ScriptedNotifications& device = InstallService<ScriptedNotifications>();
    SignInAs("veteran");
    WaitAnswered(3);
    Open<GameOptionPopup>();
    const size_t calls = device.calls.size();
    Tap("NotifyAlarm");
    EXPECT_FALSE(m_Player.Sees("NotifySound"));
    Tap("NotifyAlarm");
    Tap("GameOptionPopup/CloseBtn");
    Settle();
    EXPECT_EQ(device.calls.size(), calls);

    Open<GameOptionPopup>();
    Tap("NotifyAlarm");
    EXPECT_FALSE(device.scheduled.empty());
    Tap("GameOptionPopup/CloseBtn");
    Settle();
    EXPECT_TRUE(device.scheduled.empty());
}

TEST_F(OptionsTest, NothingIsAnnouncedToADeviceThatItsLordHasLeft)
{
    const ScriptedNotifications& device = InstallService<ScriptedNotifications>();
    SignInAs("veteran");
    Open<GameOptionPopup>();
    Tap("NotifySound");
    Tap("GameOptionPopup/TabButtons/Btn01");
    Tap("Logout");
    AnswerDialog();
    m_Player.Until("BtnStart");
    WaitAnswered(1);
    EXPECT_TRUE(device.scheduled.empty());

    PlayAsGuest();
    SignedInAs();
    EXPECT_FALSE(device.scheduled.empty());
    DeleteAccount();
    m_Player.Expect("AlertPopup", Printed(Message::LeaveGameSuccessMessage));
    EXPECT_TRUE(device.scheduled.empty());
}

TEST_F(OptionsTest, OnlyADeletionThatWasRefusedLeavesSomethingToAnnounce)
{
    const ScriptedNotifications& device = InstallService<ScriptedNotifications>();
    SignInAs("veteran");
    Server().Spoil(HeaderIDs::DELETE_USER, Fault::Refuse(CommonCBData::FAIL));
    Server().Spoil(HeaderIDs::DELETE_USER, Fault::Drop());
    for (const bool isRefused : {true, false})
    {
        DeleteAccount();
        AnswerDialog();
        WaitAnswered(2);
        EXPECT_EQ(device.scheduled.empty(), !isRefused);
        PopupMgr().CloseAllPopup();
        Settle();
    }
}

TEST_F(OptionsTest, TheFrameRateAndTheChatChannelsChangeAtOnce)
{
    SignInAs("veteran");
    Open<GameOptionPopup>();
    Tap("FrameMid");
    EXPECT_EQ(GL::FrameRate(), 30);
    App().Single<Input>().KeyDown(Key::Menu);
    Step();
    EXPECT_FALSE(m_Player.Sees("BGM/Tick"));

    using GLEnum::ChattingMessageType;
    ChattingMgr().SetCurrentMessageTypeQuietly(ChattingMessageType::Common);
    for (const char* channel : {"ChatCommon", "ChatKingdom", "ChatGuild", "ChatCountry"})
        Tap(channel);
    EXPECT_EQ(ChattingMgr().GetCurrentMessageType(), ChattingMessageType::None);
}

TEST_F(OptionsTest, WhoHasSwitchedTheChatOffStillHearsOfAnAttack)
{
    SignInAs("veteran");
    Open<GameOptionPopup>();
    for (const char* channel : {"ChatCommon", "ChatKingdom", "ChatGuild", "ChatCountry"})
        Tap(channel);
    WaitAnswered(1);
    Server().ForgetRequests();
    Server().WithLord([](const LocalServer::Seat& seat) { Alert(seat, seat.lord.ID); });
    EXPECT_TRUE(Arrived(HeaderIDs::KINGDOM_ACTION_CHECK));
}

TEST_F(OptionsTest, AChannelThatIsOffStaysOffAfterALookAtAClosedOne)
{
    using GLEnum::ChattingMessageType;
    SignInAs("settled");
    Open<GameOptionPopup>();
    Tap("ChatCommon");
    Tap("GameOptionPopup/CloseBtn");
    Settle();
    for (const bool hearsNews : {false, true})
    {
        Open<ChattingPopup>();
        Tap("[League]");
        if (hearsNews)
            ChattingMgr().ChatMessageListUpdatedCallBack.Raise();
        Tap("ChattingPopup/CloseBtn");
        Settle();
        EXPECT_EQ(ChattingMgr().GetCurrentMessageType(), ChattingMessageType::Kingdom);
    }
}
