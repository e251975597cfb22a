#include "Engine/Core/Text.h"
#include "Engine/Data/Json.h"
#include "Engine/Input/Input.h"
#include "Engine/Interface/TextInput.h"
#include "Project/Data/ConfigData.h"
#include "Project/Data/DM.h"
#include "Project/Data/Edit.h"
#include "Project/Data/GLEnum/StringIDs.h"
#include "Project/Data/UserInfoData.h"
#include "Project/Global/Managers/Network/ServerConfig.h"
#include "Project/Popup/Account/AccountPopup/AccountPopup.h"
#include "Project/Popup/Account/GameIDPopup/GameIDPopup.h"
#include "Project/Popup/Account/LoginPopup/LoginPopup.h"
#include "Project/Popup/Account/ServerListPopup/LoginServerPopup.h"
#include "Tests/Support/GameTables.h"
#include "Tests/Support/PopupTest.h"

using enum GLEnum::LoginType;
using Mode = AccountPopup::AccountType;
using testing::ElementsAre;

namespace
{
class AccountPopupsTest : public PopupTest
{
protected:
    static Ref<AccountPopup> OpenAccountPopup(Mode mode)
    {
        return Open<AccountPopup>([mode](AccountPopup& popup) { popup.m_AccountType = mode; });
    }

    // Server 1 accepts only guests and the game's own accounts.
    static void ListServers()
    {
        ServerCfg().SetServerData(*Json::Parse(R"({"ServerList": [
            {"ServerID": 1, "ServerName": "Pine Terrace", "Active": 1, "SupportLoginType": 3},
            {"ServerID": 2, "ServerName": "Terraza de los Pinos"}]})"));
    }

    Ref<LoginServerPopup> OfferLords(size_t count)
    {
        const LoginServerData lords[] = {{1, "Shen Yi", *DateTime::Parse("2024-05-17 20:41:00")},
                                         {2, "[b]WWWWWWWWW", *DateTime::Parse("2023-11-02 08:05:00")},
                                         {3, "제갈공명", {}},
                                         {4, "Lan Ting", {}}};
        ListServers();
        return Open<LoginServerPopup>(
            [&](LoginServerPopup& popup)
            {
                popup.m_LoginServerDataList = {lords, lords + count};
                popup.m_ServerListEndingCallBack = [this](int serverID) { m_Chosen.push_back(serverID); };
            });
    }

    // The names of the visible buttons, row by row and from left to right.
    std::string Offered() const
    {
        std::map<std::pair<float, float>, std::string> byPlace;
        for (const Ref<SceneObject>& button : m_Player.Find("Buttons")->Children())
            if (button->IsActive())
                byPlace[{-button->Position().y, button->Position().x}] += button->Name();
        std::string names;
        for (const auto& [place, name] : byPlace)
            names += name + " ";
        return Text::Trim(names);
    }

    std::string Answer(const char* button = "Btn00")
    {
        Settle();
        const std::string message = m_Player.Read("SimpleUI");
        m_Player.Press(button);
        Settle();
        return message;
    }

    std::vector<int> m_Chosen;
};

TEST_F(AccountPopupsTest, TheWaysOfferedFollowThePlatformAndTheServer)
{
    ListServers();
    const std::tuple<Platform, const char*, int, Mode, const char*> cases[] = {
        {Platform::Other, "", 9, Mode::Login, "GooglePlayID FacebookID GuestID VorelID"},
        {Platform::Android, "API-15", 9, Mode::Login, "FacebookID GuestID VorelID"},
        {Platform::IPhone, "", 9, Mode::Login, "GameCenterID AppleID FacebookID GuestID"},
        {Platform::Other, "", 1, Mode::Login, "GuestID VorelID"},
        {Platform::IPhone, "", 9, Mode::Change, "GooglePlayID FacebookID"},
        {Platform::Other, "", 9, Mode::None, ""}};
    for (const auto& [platform, system, server, mode, offered] : cases)
    {
        App().Device().platform = platform;
        App().Device().systemText = system;
        DM::Inst().ConfigData().ServerID.Set(server);
        OpenAccountPopup(mode)->m_EndProcessCallBack = [] { ADD_FAILURE() << "nobody has signed in"; };
        EXPECT_EQ(Offered(), offered);
        m_Player.Back();
        Settle();
    }
}

TEST_F(AccountPopupsTest, AnotherWayThanLastTimeIsAskedAboutFirst)
{
    DM::Inst().ConfigData().LastLoginType.Set(FacebookID);
    OpenAccountPopup(Mode::Login);
    m_Player.Press("GooglePlayID");
    EXPECT_THAT(Answer("Btn01"), testing::ContainsRegex("Facebook.*Google"));
    EXPECT_EQ(Popups().GetPopupCount(), 1);

    m_Player.Press("GuestID");
    EXPECT_THAT(Answer(), testing::ContainsRegex("Facebook.*Guest"));
    EXPECT_THAT(Answer("Btn01"), testing::StartsWith("As a guest"));

    m_Player.Press("FacebookID");
    EXPECT_THAT(Answer(), testing::HasSubstr("isn't available"));
    m_Player.Press("HelpBtn");
    Settle();
    EXPECT_TRUE(Popups().IsExistPopup("CustomerMessagePopup"));
}

TEST_F(AccountPopupsTest, TheReturnKeyLeadsToWhatIsMissingAndThePasswordIsNotShown)
{
    LoadGameTables({CodeTable::Format, CodeTable::ManageInfo});
    Open<LoginPopup>();
    const auto submit = [&](const std::string& row, std::string_view text)
    {
        Input& input = App().Single<Input>();
        m_Player.Erase(row + "/InputBGSprite");
        m_Player.Type(row + "/InputBGSprite", text);
        m_Player.Press(row + "/ChangeBtn");
        input.KeyDown(Key::Return);
        Step();
        return input.Focus() ? input.Focus()->Node().Parent()->Name() : "";
    };
    EXPECT_EQ(submit("ID", ""), "");
    EXPECT_EQ(submit("Password", "plum-blossom"), "ID");
    EXPECT_THAT(m_Player.Read("Password/InputBGSprite/Label"), testing::Not(testing::HasSubstr("plum")));
    EXPECT_EQ(submit("ID", "   "), "");
    EXPECT_EQ(Answer(), DisplayText(Message::LoginEmptyID));

    m_Player.Erase("Password/InputBGSprite");
    EXPECT_EQ(submit("ID", "shenyi"), "Password");
    m_Player.Press("OK");
    EXPECT_EQ(Answer(), DisplayText(Message::LoginEmptyPW));
}

TEST_F(AccountPopupsTest, OnlyOKWithATickChoosesALord)
{
    OfferLords(3);
    EXPECT_EQ(m_Player.Read("Lord1/LabelOffset/NameLabel"), "Pine Terrace");
    EXPECT_EQ(m_Player.Read("Lord2/LabelOffset/NickNameLabel"), "[b]WWWWWWWWW");
    EXPECT_FALSE(m_Player.Sees("Lord3/LabelOffset/NameLabel"));
    TapBeside();
    m_Player.Press("OK");
    Settle();

    const std::function<void()> endings[] = {[&] { m_Player.Back(); }, [&] { m_Player.Press("CloseBtn"); },
                                             [&] { m_Player.Press("OK"); }};
    for (const auto& end : endings)
    {
        OfferLords(3);
        m_Player.Press("Lord3");
        end();
        Settle();
    }
    EXPECT_THAT(m_Chosen, ElementsAre(-1, -1, -1, 3));
}

TEST_F(AccountPopupsTest, EachIsTidyEverywhere)
{
    ExpectTidyEverywhere("AccountLogin",
                         [&]
                         {
                             LoadGameTables({CodeTable::Format, CodeTable::ManageInfo});
                             Open<LoginPopup>();
                             m_Player.Type("ID/InputBGSprite", "shenyi");
                             m_Player.Type("Password/InputBGSprite", "plum-blossom");
                         });
    ExpectTidyEverywhere("AccountLords",
                         [&]
                         {
                             OfferLords(4);
                             m_Player.Press("Lord1");
                         });
    ExpectTidyEverywhere("AccountEdit",
                         []
                         {
                             LoadGameTables({CodeTable::Format, CodeTable::ManageInfo});
                             EditUser().SetEmailAddr("shen.yi@example.org");
                             Open<GameIDPopup>();
                         });
    App().Device().platform = Platform::IPhone;
    ExpectTidyEverywhere("AccountIPhone", [] { OpenAccountPopup(Mode::Login); });
}
} // namespace
