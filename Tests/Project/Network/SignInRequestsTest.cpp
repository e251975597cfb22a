#include "Engine/Data/Files.h"
#include "LocalServer/State/World.h"
#include "LocalServer/Turn.h"
#include "Project/Data/ConfigData.h"
#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Data/Event/LoginEventData.h"
#include "Project/Data/UserInfoData.h"
#include "Project/Network/Http/Protocol/Account.h"
#include "Project/Network/Http/Protocol/Session.h"
#include "Tests/Support/ServerTest.h"

using namespace testing;
using enum GLEnum::LoginType;
using LocalServer::Conditions;
using LocalServer::Period;

namespace
{
class SignInRequestsTest : public ServerTest
{
protected:
    SignInRequestsTest() { Open(); }

    void Open()
    {
        Server().ReplaceTable(HeaderIDs::MANAGEINFO_CODE_DATA, *Json::Parse(R"(
            {"MinCharGameID": 4, "MaxCharGameID": 12, "MinCharPassword": 6, "MaxCharPassword": 20})"));
        OpenSession();
    }

    Ptr<LoginCBData> LogIn(GLEnum::LoginType type, const std::string& id, const std::string& password = "",
                           int server = 1, const std::string& param0 = "")
    {
        return ASK(Login(type, server, id, password, param0, "", "device", "KR", "", callBack)).As<LoginCBData>();
    }

    // The server asks for a new account's password twice.
    Ptr<LoginCBData> OpenAccount(const std::string& id, const std::string& password)
    {
        EXPECT_EQ(LogIn(VorelID, id, password)->LoginResCode, LoginCBData::LOGIN_FAIL_ID);
        return LogIn(VorelID, id, password);
    }

    Ptr<LinkAccountIDCBData> Link(GLEnum::LoginType type, const std::string& id, const std::string& token)
    {
        return ASK(LinkAccountID(type, id, token, "", "", callBack)).As<LinkAccountIDCBData>();
    }

    int ChangeInfo(const std::string& password, const std::string& email)
    {
        return ASK(ChangeGameIDInfo(password, email, callBack)).As<ChangeGameIDInfoCBData>()->ChangeResCode;
    }

    int64_t UserID()
    {
        EXPECT_EQ(ASK(UserInfo(callBack))->ResCode, 0);
        return User().m_UserID;
    }

    static std::filesystem::path WorldFile() { return App().Device().dataFolder / "LocalServer" / "World.json"; }
};
} // namespace

TEST_F(SignInRequestsTest, TheLoginSendsItsFieldsInOrder)
{
    const auto result = ASK(Login(FacebookID, 150, "id", "pw", "p0", "p1", "device", "KR", "push", callBack));

    EXPECT_EQ(Server().Requests(HeaderIDs::LOGIN).at(0).fields.ToText(),
              R"({"ProtocolID":11001,"LoginType":5,"ServerType":99,"LoginID":"id","Password":"pw","param0":"p0",)"
              R"("param1":"p1","DeviceID":"device","Country":"KR","Value":"push","MarketType":-1,)"
              R"("ClientVersion":"Ver.1.0.36","CodeDataVersion":-1})");
    EXPECT_EQ(result.As<LoginCBData>()->LoginServer, 99);
}

TEST_F(SignInRequestsTest, EachWayOfLoggingInGetsItsCode)
{
    Server().Change(
        [](Conditions& now)
        {
            now.listedStates[2].state = LocalServer::ListedState::FULL;
            now.listedStates[3].state = LocalServer::ListedState::MAINTENANCE;
            now.dized = {.users = {"d1", "outlaw"}, .blocked = {"outlaw"}};
        });
    struct Case
    {
        GLEnum::LoginType type;
        const char *id, *password;
        int server, code;
    };
    const Case cases[] = {
        {GuestID, "phone", "", 1, LoginCBData::LOGIN_SUCCESS},
        {VorelID, "LiuBei", "peach-garden", 2, LoginCBData::LOGIN_FAIL_NEWID},
        {VorelID, "LiuBei", "peach-gardne", 1, LoginCBData::LOGIN_FAIL_ID},
        {VorelID, "LiuBei", "peach-garden", 1, LoginCBData::LOGIN_FAIL_ID},
        {VorelID, "LuiBei", "peach-garden", 1, LoginCBData::LOGIN_FAIL_ID},
        {VorelID, "LiuBei", "peach-garden", 1, LoginCBData::LOGIN_FAIL_ID},
        {VorelID, "LiuBei", "peach-garden", 1, LoginCBData::LOGIN_SUCCESS},
        {VorelID, "LiuBei", "peach-garden", -1, LoginCBData::LOGIN_SUCCESS},
        {VorelID, "LiuBei", "plum-garden", 1, LoginCBData::LOGIN_FAIL_PW},
        {VorelID, "liubei", "peach-garden", 1, LoginCBData::LOGIN_SUCCESS},
        {VorelID, "liubei", "plum-garden", 1, LoginCBData::LOGIN_FAIL_PW},
        {VorelID, "José", "peach-garden", 1, LoginCBData::LOGIN_FAIL_ID},
        {VorelID, "José", "peach-garden", 1, LoginCBData::LOGIN_SUCCESS},
        {VorelID, "jose", "peach-garden", 1, LoginCBData::LOGIN_SUCCESS},
        {VorelID, "jose", "plum-garden", 1, LoginCBData::LOGIN_FAIL_PW},
        {VorelID, "Liu", "peach-garden", 1, LoginCBData::LOGIN_FAIL_INVALIDDATA},
        {VorelID, "GuanYu", "blade", 1, LoginCBData::LOGIN_FAIL_INVALIDDATA},
        {GuestID, "phone", "", 2, LoginCBData::LOGIN_FAIL_NEWID},
        {GuestID, "phone", "", 3, LoginCBData::LOGIN_FAIL_LOGINSERVER},
        {GuestID, "phone", "", 42, LoginCBData::LOGIN_FAIL_LOGINSERVER},
        {GooglePlayID, "g1", "", 1, LoginCBData::LOGIN_FAIL_TOKEN},
        {GooglePlayID, "g1", "code", 1, LoginCBData::LOGIN_SUCCESS},
        {AppleID, "a1", "made up", 1, LoginCBData::LOGIN_FAIL_TOKEN},
        {GuestID, "", "", 1, LoginCBData::LOGIN_FAIL_PARAM},
        {None, "phone", "", 1, LoginCBData::LOGIN_FAIL_PARAM},
        {DizedID, "d1", "x", 1, LoginCBData::LOGIN_SUCCESS},
        {DizedID, "outlaw", "x", 1, LoginCBData::LOGIN_FAIL_BLOCK},
        {DizedID, "stranger", "x", 1, LoginCBData::LOGIN_FAIL_EMPTY},
    };
    for (const Case& c : cases)
    {
        SCOPED_TRACE(NameOf(c.type) + " " + c.id + " " + c.password + " " + std::to_string(c.server));
        const Ptr<LoginCBData> result = LogIn(c.type, c.id, c.password, c.server);
        EXPECT_EQ(result->LoginResCode, c.code);
        EXPECT_EQ(result->token.empty(), c.code != 0);
        EXPECT_EQ(ASK(UserInfo(callBack))->ResCode, c.code == 0 ? 0 : CommonCBData::SESSION_TIMEOUT);
    }

    Server().Change([](Conditions& now) { now.dized->isDown = true; });
    EXPECT_EQ(LogIn(DizedID, "d1")->LoginResCode, LoginCBData::LOGIN_FAIL_SERVER);
    Server().Change([](Conditions& now) { now = {}; });
    EXPECT_EQ(LogIn(DizedID, "d1")->LoginResCode, LoginCBData::LOGIN_FAIL_APP);
    const std::string token = LogIn(AppleID, "a1", "x", 1, "identity")->token;
    EXPECT_EQ(LogIn(AppleID, "a1", "made up")->LoginResCode, LoginCBData::LOGIN_FAIL_TOKEN);
    EXPECT_EQ(LogIn(AppleID, "a1", token)->LoginResCode, LoginCBData::LOGIN_SUCCESS);
}

// Older save files may have both an account "José" and an account "Jose".
TEST_F(SignInRequestsTest, TwoAccountsWhoseIDsDifferInAnAccentStayApart)
{
    std::map<std::string, int64_t> lords;
    for (const char* id : {"José", "Other"})
    {
        OpenAccount(id, "password of " + std::string(id));
        lords[id] = UserID();
    }
    Server().WithLord(
        [](const LocalServer::Seat& seat)
        {
            for (LocalServer::Account& account : seat.world.Accounts)
                for (LocalServer::SignIn& signIn : account.SignIns)
                    if (signIn.LoginID == "Other")
                        signIn.LoginID = "Jose";
        });
    for (const auto& [typed, id] :
         {std::pair("Josè", "José"), {"José", "José"}, {"jose", "Other"}, {"Jose", "Other"}, {"JOSÉ", "José"}})
    {
        EXPECT_EQ(LogIn(VorelID, typed, "password of " + std::string(id))->LoginResCode, LoginCBData::LOGIN_SUCCESS)
            << typed;
        EXPECT_EQ(UserID(), lords[id]) << typed;
    }
}

TEST_F(SignInRequestsTest, AnAccountOnSeveralServersIsOfferedTheChoice)
{
    LogInAsGuest("phone", 3);
    const int64_t first = UserID();
    LogInAsGuest("phone", 1);
    EXPECT_NE(UserID(), first);

    const Ptr<LoginCBData> result = LogIn(GuestID, "phone", "", -1);
    EXPECT_EQ(result->LoginResCode, LoginCBData::LOGIN_MULTI_TYPE);
    ASSERT_THAT(result->LoginServerList, SizeIs(2));
    EXPECT_EQ(result->LoginServerList[0].ServerID, 3);
    EXPECT_EQ(result->LoginServerList[0].NickName, "Lord" + std::to_string(first));
    EXPECT_NEAR((Server().Now() - result->LoginServerList[0].LastLoginTime).TotalSeconds(), 0, 60);
}

TEST_F(SignInRequestsTest, WhoHasLordsElsewhereIsOfferedThemUnlessHeHasSwitchedServers)
{
    // `servers` are those that the title screen has shown since the last login. The player signs in on the last one.
    struct Case
    {
        const char* guest;
        std::vector<int> servers;
        int code;
    };
    const Case cases[] = {
        {"hers", {1}, LoginCBData::LOGIN_SUCCESS},    {"his", {1, 2}, LoginCBData::LOGIN_SUCCESS},
        {"hers", {2}, LoginCBData::LOGIN_MULTI_TYPE}, {"hers", {2, 3, 2}, LoginCBData::LOGIN_MULTI_TYPE},
        {"new", {2}, LoginCBData::LOGIN_SUCCESS},     {"hers", {2, 1}, LoginCBData::LOGIN_SUCCESS},
        {"hers", {2, 2}, LoginCBData::LOGIN_SUCCESS}, {"his", {2, 3, 3}, LoginCBData::LOGIN_SUCCESS},
        {"hers", {}, LoginCBData::LOGIN_MULTI_TYPE},
    };
    for (const auto& [guest, servers, code] : cases)
    {
        for (const int server : servers)
            OpenSession(server);
        EXPECT_EQ(LogIn(GuestID, guest, "", Gateway().ServerID())->LoginResCode, code)
            << guest << PrintToString(servers);
    }
    Restart();
    OpenSession(3);
    EXPECT_EQ(LogIn(GuestID, "hers", "", 3)->LoginResCode, LoginCBData::LOGIN_MULTI_TYPE);
}

TEST_F(SignInRequestsTest, NobodyElseComesIntoAnAccountAndItsLordAlwaysDoes)
{
    OpenAccount("LiuBei", "peach-garden");
    LogIn(VorelID, "LiuBei", "peach-garden", 2);
    LogIn(VorelID, "LiuBei", "peach-garden");
    const int64_t lord = UserID();
    EXPECT_EQ(LogIn(VorelID, "LiuBei", "plum-garden", -1)->LoginResCode, LoginCBData::LOGIN_FAIL_PW)
        << "who doesn't know the password is not told where he plays";
    LogIn(GuestID, "LiuBei");
    const int64_t guest = UserID();
    EXPECT_NE(guest, lord);
    EXPECT_EQ(ChangeInfo("plum-garden", "liu@shu.cn"), ChangeGameIDInfoCBData::CHANGE_FAIL_INVALIDDATA)
        << "a guest has no password";
    OpenAccount("GuanYu", "LiuBei");
    EXPECT_NE(UserID(), guest) << "a password is no device";

    Server().Change([](Conditions& now) { now.listedStates[1].state = LocalServer::ListedState::FULL; });
    LogIn(VorelID, "liubei", "peach-garden");
    EXPECT_EQ(UserID(), lord);
}

TEST_F(SignInRequestsTest, NoOtherNameOfHisLetsABannedLordIn)
{
    LogIn(GuestID, "old phone");
    OpenAccount("LiuBei", "peach-garden");
    const Period forEver{.state = Period::BANNED_FOR_EVER};
    Server().Change([&](Conditions& now) { now.bans = {{"old phone", forEver}, {"LiuBei", forEver}}; });
    const auto codeOf = [&](GLEnum::LoginType type, const char* id, const char* password)
    { return ASK(Login(type, 1, id, password, "", "", "device", "KR", "", callBack))->ResCode; };
    EXPECT_EQ(codeOf(GuestID, "new phone", "old phone"), CommonCBData::BANNED_USER);
    EXPECT_EQ(codeOf(VorelID, "liubei", "peach-garden"), CommonCBData::BANNED_USER);
}

TEST_F(SignInRequestsTest, AnAccountOutlastsARestartAndItsFileHoldsNoPassword)
{
    LogIn(GuestID, "GuanYu");
    const std::string token = OpenAccount("LiuBei", "peach-garden")->token;
    const int64_t user = UserID();
    const std::string address = Server().Address();
    EXPECT_EQ(ChangeInfo("short", "liu@shu.cn"), ChangeGameIDInfoCBData::CHANGE_FAIL_INVALIDDATA);
    EXPECT_EQ(User().m_EmailAddr, "");
    EXPECT_EQ(ChangeInfo("plum-garden", "liu@shu.cn"), ChangeGameIDInfoCBData::CHANGE_SUCCESS);
    EXPECT_EQ(User().m_EmailAddr, "liu@shu.cn");
    EXPECT_THAT(*ReadFile(WorldFile()), AllOf(HasSubstr("LiuBei"), Not(HasSubstr("garden")), Not(HasSubstr(token))));

    Restart();
    Open();
    EXPECT_EQ(Server().Address(), address);
    EXPECT_EQ(LogIn(VorelID, "LiuBei", "peach-garden")->LoginResCode, LoginCBData::LOGIN_FAIL_PW);
    LogIn(VorelID, "LiuBei", "plum-garden");
    EXPECT_EQ(UserID(), user);
    EXPECT_EQ(User().m_EmailAddr, "liu@shu.cn");

    LogIn(VorelID, "LiuBei", "plum-garden", 2);
    EXPECT_EQ(ASK(DeleteUser(callBack))->ResCode, 0) << "with his lords on both servers";
    EXPECT_EQ(ASK(UserInfo(callBack))->ResCode, CommonCBData::SESSION_TIMEOUT);
    EXPECT_THAT(*ReadFile(WorldFile()), AllOf(Not(HasSubstr("LiuBei")), HasSubstr("GuanYu")));
    EXPECT_EQ(LogIn(VorelID, "LiuBei", "plum-garden")->LoginResCode, LoginCBData::LOGIN_FAIL_ID);
}

TEST_F(SignInRequestsTest, WhatCannotBeSavedDidNotHappenAndThePlayerReadsWhy)
{
    OpenAccount("LiuBei", "peach-garden");
    Server().Skip(TimeSpan::FromDays(1));
    std::filesystem::remove(WorldFile());
    std::filesystem::create_directories(WorldFile() / "in the way");

    const Ptr<CommonCBData> refusals[] = {
        ASK(ChangeGameIDInfo("plum-garden", "liu@shu.cn", callBack)),
        ASK(LinkAccountID(FacebookID, "f1", "token", "", "", callBack)),
        ASK(DeleteUser(callBack)),
        ASK(Login(GuestID, 1, "phone", "", "", "", "device", "KR", "", callBack)),
    };
    for (const Ptr<CommonCBData>& refusal : refusals)
        EXPECT_THAT(refusal->ResMessage, HasSubstr("may be full"));
    // These two requests must fail with `FAIL`. After any other error code, the game would stop checking marches, or
    // leave the chat.
    EXPECT_EQ(ASK(KingdomActionCheck(callBack, true))->ResCode, CommonCBData::FAIL);
    EXPECT_EQ(ASK(ChatSendMessage("C_0", -1, "Liu", "KR", "Good morning", callBack))->ResCode, CommonCBData::FAIL);

    std::filesystem::remove_all(WorldFile());
    EXPECT_THAT(LogIn(VorelID, "LiuBei", "peach-garden")->LoginTypeList, ElementsAre(VorelID));
}

TEST_F(SignInRequestsTest, AGuestKeepsTheAccountOnANewDeviceAndByALink)
{
    LogIn(FacebookID, "taken", "token");
    LogIn(GuestID, "old phone");
    const int64_t user = UserID();
    LogIn(GuestID, "new phone", "old phone");
    EXPECT_EQ(UserID(), user);

    ConfigData& config = DM::Inst().ConfigData();
    config.LoginPW.Set("old phone");
    EXPECT_EQ(Link(FacebookID, "taken", "token")->LinkResCode, LinkAccountIDCBData::LINK_FAIL_ALREADYEXIST);
    EXPECT_EQ(Link(FacebookID, "f1", "")->LinkResCode, LinkAccountIDCBData::LINK_FAIL_TOKEN);
    EXPECT_EQ(Link(GuestID, "f1", "token")->LinkResCode, LinkAccountIDCBData::LINK_FAIL_PARAM);
    // The reply to the first try is lost, and the player tries again.
    Server().Spoil(HeaderIDs::LINK_ACCOUNTID, Fault::Drop());
    EXPECT_EQ(ASK(LinkAccountID(FacebookID, "f1", "token", "", "", callBack))->ResCode, CommonCBData::FAIL);
    EXPECT_EQ(config.LoginPW(), "old phone");

    EXPECT_EQ(Link(FacebookID, "f1", "token")->LoginType, FacebookID);
    EXPECT_EQ(Link(FacebookID, "f2", "token")->LinkResCode, LinkAccountIDCBData::LINK_FAIL_REG);
    EXPECT_EQ(std::tuple(config.LoginType(), config.LastLoginType(), config.LoginID(), config.LoginPW()),
              std::tuple(FacebookID, FacebookID, "f1", ""));
    EXPECT_THAT(config.LoginToken(), SizeIs(32));
    EXPECT_THAT(LogIn(FacebookID, "f1", "token")->LoginTypeList, ElementsAre(GuestID, FacebookID));
    EXPECT_EQ(UserID(), user);
    EXPECT_EQ(Link(GameCenterID, "g1", "")->LinkResCode, LinkAccountIDCBData::LINK_SUCCESS) << "it gives no token";
}

TEST_F(SignInRequestsTest, TheServerTurnsAwayAsItsConditionsSay)
{
    LogInAsGuest("outlaw");
    const DateTime start = Server().Now().Date();
    Server().Change([&](Conditions& now) { now.bans["outlaw"] = {Period::BANNED_FOR_A_TIME, start, 2 * 86400}; });
    EXPECT_EQ(ASK(UserInfo(callBack))->State, GLEnum::CommonState::BannedUserTemporary);
    EXPECT_EQ(ASK(CheckSession(callBack))->ResCode, CommonCBData::BANNED_USER);
    Server().Skip(TimeSpan::FromDays(2));
    EXPECT_EQ(ASK(CheckSession(callBack))->ResCode, 0);

    Server().Change([&](Conditions& now) { now.maintenance = {Period::EARTHQUAKE, start, 600, "The earth shakes"}; });
    const Ptr<CommonCBData> wait = ASK(CheckSession(callBack));
    EXPECT_EQ(std::tuple(wait->ResCode, wait->State, wait->StartTime, wait->DurationTime, wait->ResMessage),
              std::tuple(4, GLEnum::CommonState::Earthquake, start, 600, "The earth shakes"));
    const auto time = ASK(ServerTime(callBack, true)).As<ServerTimeCBData>();
    EXPECT_NEAR((Server().Now() - time->CurrServerTime).TotalSeconds(), 0, 60);

    Server().Change([](Conditions& now) { now = {.oldestClient = "Ver.1.0.100"}; });
    const Ptr<CommonCBData> old = ASK(CreateSession(SystemLanguage::English, callBack));
    EXPECT_EQ(std::tuple(old->ResCode, old->ClientVersion), std::tuple(2, "Ver.1.0.100"));
    EXPECT_THAT(old->MarketURL, AllOf(StartsWith("http://"), Not(StartsWith(Server().Address()))))
        << "other users see what a browser opens";

    Server().Change([](Conditions& now) { now = {.oldestClient = "Ver.1.0.4", .newestClient = "Ver.2.0.0"}; });
    Server().EndSessions();
    EXPECT_EQ(ASK(CheckSession(callBack))->ResCode, CommonCBData::SESSION_TIMEOUT);
    const auto session = ASK(CreateSession(SystemLanguage::English, callBack)).As<CreateSessionCBData>();
    EXPECT_EQ(std::tuple(session->LastClientVersion, session->LastNoticeID), std::tuple("Ver.2.0.0", 1));
}

TEST_F(SignInRequestsTest, TheBlockTimesTellOfAChangeOnce)
{
    int changes = 0;
    User().ChatAndMessageBlockUpdateCallBack.Add([&] { ++changes; });
    Server().Spoil({}, Fault::Answer(Json::Object({{"ChattingEndTime", "2030-01-02 03:04:05"}})), 2);
    ASK(CheckSession(callBack));
    ASK(CheckSession(callBack));
    EXPECT_EQ(changes, 1);
    EXPECT_EQ(User().m_ChattingEndTime, DateTime(2030, 1, 2, 3, 4, 5));
}

TEST_F(SignInRequestsTest, AttendanceCountsEachDayOnceAndTheDaysInARow)
{
    LogInAsGuest();
    const DateTime start = Server().Now();
    // Each row has the day of a visit, whether it is rewarded, the number of days with a visit, and the number of days
    // in a row.
    const int visits[][4] = {{0, 1, 1, 1}, {0, 0, 1, 1}, {1, 1, 2, 2}, {3, 1, 3, 1}};
    for (const auto& [day, rewarded, total, inARow] : visits)
    {
        Server().Skip(start.Date().AddDays(day + 0.5) - Server().Now());
        const auto result = ASK(LoginEventInfo(callBack)).As<LoginEventInfoCBData>();
        const LoginEventData& book = *result->LoginEventData;
        EXPECT_EQ(std::tuple(result->InfoResCode, book.TotalLoginCount, book.DailyLoginCount),
                  std::tuple(rewarded, total, inARow));
        EXPECT_EQ(book.LoginRewardTime.Date(), start.Date().AddDays(day));
        EXPECT_EQ(std::pair(book.StartIndex, book.CurrentIndex), std::pair(1, total));
        EXPECT_EQ(book.DailyRewardTotalCount(), 7);
    }
}

TEST_F(SignInRequestsTest, TheNoticeSpeaksTheSessionsLanguage)
{
    ASK(CreateSession(SystemLanguage::French, callBack));
    const auto notice = ASK(NewNoticeInfo(callBack)).As<NewNoticeInfoCBData>();
    EXPECT_THAT(notice->Title, StartsWith("Bienvenue"));
    EXPECT_THAT(notice->Contents, AllOf(StartsWith("<Image>" + Server().Address()), EndsWith("</Text>")));

    Server().Change([](Conditions& now) { now.hasNotice = false; });
    EXPECT_EQ(ASK(NewNoticeInfo(callBack)).As<NewNoticeInfoCBData>()->NoticeResCode, NewNoticeInfoCBData::NOTICE_EMPTY);
}
