#include "Engine/Core/Format.h"
#include "Project/Data/ConfigData.h"
#include "Project/Data/GLEnum/StringIDs.h"
#include "Project/Global/Managers/PopupManager/PopupManager.h"
#include "Project/Global/Managers/Scene/SceneManager.h"
#include "Project/Popup/Account/AccessConfirmPopup/AccessConfirmPopup.h"
#include "Project/Popup/Account/ProvisionPopup/ProvisionPopup.h"
#include "Tests/Support/LoginTest.h"
#include "Tests/Support/PopupTest.h"

using LocalServer::Conditions;
using testing::AllOf, testing::AnyOf, testing::HasSubstr, testing::IsEmpty, testing::Not, testing::SizeIs;

namespace
{
class ServerListPopupTest : public LoginTest
{
protected:
    // The next download of the configuration lists these servers, and English as the only language.
    void List(const std::string& servers)
    {
        const std::string host = Server().Address() + "/JadeCrown/";
        const Json languages =
            Json::Object({{"Url", host + "languages/"}, {"Ver", 1}, {"Support", Json::List({"English"})}});
        Server().Spoil("Config.cfg", Fault::Body(Json::Object({{"ServerDescUrl", host + "servers/"},
                                                               {"MultiLang", languages},
                                                               {"ServerList", *Json::Parse(servers)}})
                                                     .ToText()));
    }
    std::string Card()
    {
        WaitAnswered(1);
        return m_Player.Tree("ServerDescUI");
    }
};

TEST_F(ServerListPopupTest, RowsTellStateAndSpeedAndTheCardFollowsTheSelection)
{
    Server().Change([](Conditions& c) { c.listedStates = {{2, {.state = -1}}, {3, {.state = 4}}}; });
    StartGame();
    m_Player.Until("Server1");
    EXPECT_THAT(Card(), HasSubstr("Please select a server."));
    for (const auto& [row, status, speed] :
         {std::tuple("Server1", "Normal", "Good"), {"Server2", "Busy", "Good"}, {"Server3", "Maint.", "-"}})
    {
        EXPECT_EQ(m_Player.Read(row + std::string("/LabelOffset/StatusLabel")), status);
        EXPECT_EQ(m_Player.Read(row + std::string("/LabelOffset/LatencyLabel")), speed);
    }
    EXPECT_TRUE(m_Player.Sees("Server3/NewSprite") && !m_Player.Sees("Server1/NewSprite"));
    Tap(SERVER_LIST_OK);
    EXPECT_EQ(AnswerDialog(), Printed(Message::ServerSelectionMessage));

    Tap("Server1/CheckBox");
    Tap("Server2");
    EXPECT_THAT(Card(), AllOf(HasSubstr("River country"), Not(HasSubstr("oldest")), Not(HasSubstr("Please"))));
    EXPECT_TRUE(m_Player.Sees("Server2/CheckBox/FGSprite") && !m_Player.Sees("Server1/CheckBox/FGSprite"));

    // The back key chooses no server. So the list opens again by itself, with the same server ticked.
    m_Player.Back();
    m_Player.Wait(1);
    m_Player.Until("Server2/CheckBox/FGSprite");
    EXPECT_THAT(Server().Requests(HeaderIDs::CREATE_SESSION), IsEmpty());

    Tap("ButtonUI/Quit");
    AnswerDialog();
    EXPECT_TRUE(App().HasQuit());
}

TEST_F(ServerListPopupTest, ActiveServersStandInTheirOrderAndASilentOneIsSlow)
{
    List(R"([{"Active": 1, "ServerID": 1, "ServerOrder": 9, "Ping": "127.0.0.1:1"},
             {"Active": 0, "ServerID": 2}, {"Active": 1, "ServerID": 7, "ServerOrder": 3}])");
    Config().ServerID.Set(2);
    Config().SavedServerID.Set(2);
    StartGame();
    m_Player.Until("Server1");
    m_Player.Wait(1.1f);
    EXPECT_EQ(m_Player.Find("Server7")->Position().y - m_Player.Find("Server1")->Position().y, 68);
    EXPECT_EQ(m_Player.Read("Server1/LabelOffset/LatencyLabel"), Printed(Caption::Server_Slow));
    EXPECT_EQ(m_Player.Read("Server7/LabelOffset/LatencyLabel"), "Checking...");
    EXPECT_THAT(m_Player.Tree("ServerListPopup"), Not(AnyOf(HasSubstr("Server2"), HasSubstr("Tick"))));
    EXPECT_FALSE(m_Player.Sees("ButtonUI/Language"));
}

TEST_F(ServerListPopupTest, ForAHostWithoutAPortTheGameServersSpeedIsShown)
{
    List(Format(R"([{{"Active": 1, "ServerID": 1, "Ping": "127.0.0.1", "ServerUrl": "{0}"}}])", Server().Address()));
    StartGame();
    m_Player.Until("Server1");
    m_Player.Expect("Server1/LabelOffset/LatencyLabel", Printed(Caption::Server_Fast));
}

TEST_F(ServerListPopupTest, TheOnlyServerIsSelectedAndMissingDescriptionsAreAskedForAtEachSelection)
{
    List(R"([{"Active": 1, "ServerID": 2}])");
    Fault lost = Fault::Drop();
    lost.isHeld = true;
    Server().Spoil("Server_English", lost);
    Server().Spoil("Server_English", Fault::Body("<resources><server"));
    Server().Spoil("Server_English", Fault::Body(R"(<resources><server id="02">No</server>
        <server id="2">The <b>first</b></server><server id="2">The second</server></resources>)"));
    StartGame();
    // Let the download of `Server_English` fail only after the list has opened. Otherwise the game would repeat it at
    // once.
    m_Player.Until("Server2");
    ASSERT_TRUE(Arrived("Server_English"));
    Server().Release();
    EXPECT_TRUE(m_Player.Sees("Server2/CheckBox/FGSprite"));
    EXPECT_EQ(Config().SavedServerID(), 2);
    EXPECT_THAT(Card(), HasSubstr("Loading..."));
    Tap("Server2");
    EXPECT_THAT(Card(), Not(HasSubstr("Loading...")));
    Tap("Server2");
    EXPECT_THAT(Card(), HasSubstr("The first"));
    EXPECT_THAT(Server().Requests("Server_English"), SizeIs(3));
}

TEST_F(ServerListPopupTest, AnotherLanguageStartsTheGameAnewAndAFailedOneChangesNothing)
{
    constexpr char CHANGE[] = "Anchor_M/ButtonUI/OK";
    StartGame();
    Tap("ButtonUI/Language");
    Tap(CHANGE);
    EXPECT_EQ(AnswerDialog(), Printed(Message::CantChangeLanguageMessage));

    Server().Spoil("_French", Fault::Body("<broken"));
    Tap("French");
    Tap(CHANGE);
    EXPECT_EQ(AnswerDialog(), Printed(Message::FailChangeLanguageMessage));
    EXPECT_EQ(Config().LanguageCode(), SystemLanguage::English);

    Tap(CHANGE);
    ASSERT_TRUE(StepUntil([] { return SceneMgr().CurrSceneType() == GLEnum::SceneType::LogoScene; }));
    m_Player.Until("Server2");
    EXPECT_EQ(m_Player.Read("Server2"), "Gué des Bambous");
    EXPECT_EQ(PopupMgr().GetPopupCount(), 1);
}

using ProvisionPopupTest = LoginTest;

TEST_F(ProvisionPopupTest, OnlyBothTicksCloseItAndAfterwardsItCanBeRead)
{
    StartGame();
    PickServer();
    AcceptDownload();
    for (const char* box : {"PolicyUI/CheckBtn", "PolicyUI/CheckBtn", "PrivacyUI/CheckBtn"})
        Tap(box);
    m_Player.Back();
    EXPECT_EQ(AnswerDialog(), Printed(Message::ProvisionAgreeMessage));
    EXPECT_FALSE(Config().ShowProvision(0)) << "nothing is stored yet";
    Tap("PolicyUI/CheckBtn");
    m_Player.Until("BtnStart");
    EXPECT_TRUE(Config().ShowProvision(0));

    PopupMgr().ShowPopup<ProvisionPopup>()->m_AlreadyAgree = true;
    m_Player.Until("Anchor_M/Close");
    EXPECT_FALSE(m_Player.Sees("PolicyUI/CheckBtn"));
    EXPECT_EQ(m_Player.Read("PrivacyUI/Title"), "Privacy Policy");
    Tap("Anchor_M/Close");
    m_Player.Until("BtnStart");
}

using AccessConfirmPopupTest = PopupTest;

TEST_F(AccessConfirmPopupTest, HoweverItIsClosedTheNextStepFollows)
{
    int steps = 0;
    const auto open = [&] { Open<AccessConfirmPopup>()->SetDestroyCallBack([&] { ++steps; }); };
    for (const std::function<void()>& close :
         std::initializer_list<std::function<void()>>{[&] { m_Player.Press("AccessUI/CloseBtn"); },
                                                      [&] { m_Player.Back(); }, TapBeside})
    {
        open();
        EXPECT_THAT(m_Player.Read("Item"), HasSubstr("(필수)"));
        close();
        Settle();
    }
    EXPECT_EQ(steps, 3);
}
} // namespace
