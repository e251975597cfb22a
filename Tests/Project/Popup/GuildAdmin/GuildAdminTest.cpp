#include "Project/Network/Http/Protocol/GuildAdmin.h"
#include "LocalServer/Acts/Treaties.h"
#include "LocalServer/Rules.h"
#include "Project/Data/Current.h"
#include "Project/Data/Guild/GuildCodeData.h"
#include "Project/Data/Guild/GuildData.h"
#include "Project/Data/Guild/MyGuildData.h"
#include "Project/Global/Managers/PopupManager/PopupManager.h"
#include "Project/Network/Http/Protocol/GuildWorks.h"
#include "Project/Popup/Guild/GuildQuestListPopup/GuildQuestListPopup.h"
#include "Project/Popup/GuildAdmin/GuildBlockUserListPopup/GuildBlockUserListPopup.h"
#include "Project/Popup/GuildAdmin/GuildDiplomacyPopup/GuildDiplomacyPopup.h"
#include "Project/Popup/GuildAdmin/GuildDiplomacyStatePopup/GuildDiplomacyStatePopup.h"
#include "Project/Popup/GuildAdmin/GuildManagerListPopup/GuildManagerListPopup.h"
#include "Project/Popup/GuildAdmin/GuildManagerPopup/GuildManagerPopup.h"
#include "Tests/Support/SignedInTest.h"

using namespace HeaderIDs;

namespace
{
class GuildAdminTest : public SignedInTest
{
protected:
    static void OpenEmbassy()
    {
        Open<GuildDiplomacyPopup>([](auto& popup) { popup.SetActiveTab(int(GLEnum::GuildDiplomacyType::Embassy)); });
    }

    static LocalServer::Guild& GuildLedBy(const LocalServer::Seat& seat, const char* name)
    {
        return *GuildOf(seat, LordNamed(seat, name)->ID);
    }

    // Makes a guild attack another one, while both are allies of the player's guild. Returns the attacker's ID.
    int64_t SetTwoAlliesAtWar()
    {
        using namespace LocalServer;
        int64_t attackerID = NONE;
        Server().WithLord(
            [&](const Seat& seat)
            {
                attackerID = GuildLedBy(seat, "Gongsun Yi").ID;
                Conclude(seat, GuildLedBy(seat, "Murong Ba"), *GuildOf(seat), GuildDiplomacyStatus::Alliance);
                Conclude(seat, GuildLedBy(seat, "Gongsun Yi"), GuildLedBy(seat, "Murong Ba"),
                         GuildDiplomacyStatus::War);
            });
        return attackerID;
    }
};

TEST_F(GuildAdminTest, ARefusedChangeOfTheRecruitingSwitchCanBeTriedAgain)
{
    SignInAs("veteran");
    Open<GuildManagerPopup>([](auto& popup) { popup.m_GuildActionType = GLEnum::GuildActionType::Personnel; });
    Server().Spoil(GUILD_CHANGE_JOIN,
                   LocalServer::Fault::Answer(Json::Object(
                       {{"ResCode", 0}, {"ChangeResCode", GuildChangeJoinCBData::CHANGE_FAIL_INVALIDGUILD}})));
    for (const char* button : {"LockCheck", "Btn00", "Btn00", "LockCheck", "Btn00"})
        Tap(button);
    WaitAnswered(1);
    EXPECT_EQ(Server().Requests(GUILD_CHANGE_JOIN).size(), 2u);
}

TEST_F(GuildAdminTest, TheRecruitingSwitchFollowsAnotherOfficer)
{
    SignInAs("veteran");
    Open<GuildManagerPopup>([](auto& popup) { popup.m_GuildActionType = GLEnum::GuildActionType::Personnel; });
    m_Player.Until("UnlockCheck/Tick");
    Server().WithLord([](const LocalServer::Seat& seat) { GuildOf(seat)->IsOpen = false; });
    Guilds().ReadMyGuild();
    m_Player.Until("LockCheck/Tick");
}

// The guild, not the player, pays for each name on the hitlist. The dialog must say so.
TEST_F(GuildAdminTest, WhoAddsToTheHitlistIsToldThatTheLeaguesSyceesAreLacking)
{
    SignInAs("veteran");
    Server().WithLord([](const LocalServer::Seat& seat) { GuildOf(seat)->Stock.clear(); });
    ASK(MyGuildInfo(callBack));
    Open<GuildManagerPopup>([](auto& popup) { popup.m_GuildActionType = GLEnum::GuildActionType::Personnel; });
    Tap("ButtonItem3/Grave");
    m_Player.Until("IconOK");
    m_Player.Type("IconTextInputPopup/Input", "Mi Heng");
    Tap("IconOK");
    EXPECT_THAT(AnswerDialog(), testing::HasSubstr("League Sycees"));
}

TEST_F(GuildAdminTest, WhoIsGoneLeavesTheListAtTheNextTry)
{
    using enum GLEnum::GuildActionType;
    SignInAs("veteran");
    const auto leave = [this](const std::string& name)
    {
        Server().WithLord(
            [&](const LocalServer::Seat& seat)
            {
                LocalServer::Guild& guild = *GuildOf(seat);
                const int64_t id = LordNamed(seat, name)->ID;
                guild.Members.erase(id);
                guild.Candidates.erase(id);
                guild.Grudges.erase(id);
            });
    };
    const auto tryInVain = [&](const std::string& name, const std::string& button)
    {
        leave(name);
        Tap(button);
        AnswerDialog();
        AnswerDialog();
        m_Player.UntilGone("[" + name + "]/BGSprite");
    };

    GuildManagerListPopup::Show(JoinRequest);
    for (const auto& [name, button] :
         {std::pair("Luo Fu", "ApproveBtn"), {"Helian Bo", "RefuseBtn"}, {"Kong Que", "CancelBtn"}})
    {
        m_Player.Until("[" + std::string(name) + "]/" + button);
        tryInVain(name, "[" + std::string(name) + "]/" + button);
    }
    Tap("CloseBtn");

    for (const auto& [page, name, button] :
         {std::tuple(Member, "Lady Mei", "KickBtn"), {MasterDelegate, "Fan Li", "DelegateBtn"}})
    {
        GuildManagerListPopup::Show(page);
        Tap("[" + std::string(name) + "]/BGSprite");
        tryInVain(name, button);
        Tap("CloseBtn");
    }
    Open<GuildBlockUserListPopup>();
    Tap("[Bao Shu]/BGSprite");
    tryInVain("Bao Shu", "Delete");
    Tap("CloseBtn");

    GuildManagerListPopup::Show(Appoint);
    Tap("[Zhuge Dan]/BGSprite");
    Tap("GuildManagerListPopup/AppointBtn");
    m_Player.Until("GuildManagerPopup/TextInput");
    m_Player.Type("GuildManagerPopup/TextInput", "Envoy");
    Tap("CheckItem2");
    leave("Zhuge Dan");
    Tap("GuildManagerPopup/AppointBtn");
    AnswerDialog();
    m_Player.UntilGone("GuildManagerPopup");
    m_Player.UntilGone("[Zhuge Dan]/BGSprite");
}

// A guild screen that can't read its list must close. If it stayed open, it would try again and again, with an error
// each time.
TEST_F(GuildAdminTest, AScreenWhoseListCannotBeReadAnewCloses)
{
    using GLEnum::GuildActionType;
    SignInAs("veteran");
    const auto page = [](GuildActionType type) { return [type] { GuildManagerListPopup::Show(type); }; };
    const std::vector<std::tuple<int, std::string, std::function<void()>>> screens = {
        {GUILD_MEMBER_LIST, "GuildManagerListPopup", page(GuildActionType::Appoint)},
        {GUILD_MEMBERMGR_LIST, "GuildManagerListPopup", page(GuildActionType::Member)},
        {GUILD_REQUEST_LIST, "GuildManagerListPopup", page(GuildActionType::JoinRequest)},
        {GUILD_BLOCK_USER_LIST, "GuildBlockUserListPopup", [] { Open<GuildBlockUserListPopup>(); }},
        {GUILD_QUEST_LIST, "GuildQuestListPopup", [] { Open<GuildQuestListPopup>(); }}};
    for (const auto& [list, screen, open] : screens)
    {
        open();
        m_Player.Until(screen + "/CloseBtn");
        Server().Spoil(list, Fault::Drop(), LocalServer::Server::ALWAYS);
        GuildData::ReadMyGuild();
        AnswerDialog();
        m_Player.UntilGone(screen);
        Server().Mend();
        WaitAnswered(1);
        PopupMgr().CloseAllPopup();
        WaitAnswered(1);
    }
}

TEST_F(GuildAdminTest, AnExpiredRequestThatIsStillListedCausesOneReload)
{
    SignInAs("veteran");
    Json reply = Json::Object({{"ResCode", 0}, {"DiplomacyReqList", Json::List()}});
    reply["DiplomacyReqList"].Add(Json::Object({{"GuildID", 7},
                                                {"GuildMarkID", 1},
                                                {"Name", "Late"},
                                                {"Ranking", 4},
                                                {"DiplomacyType", 0},
                                                {"DiplomacyTime", "2001-01-01 00:00:00"},
                                                {"NickName", "Envoy"},
                                                {"DGuildID", 8}}));
    Server().Spoil(GUILD_DIPLOMACY_REQ_LIST, LocalServer::Fault::Answer(reply), 10);
    OpenEmbassy();
    WaitAnswered(4);
    EXPECT_EQ(Server().Requests(GUILD_DIPLOMACY_REQ_LIST).size(), 2u);
}

TEST_F(GuildAdminTest, TheRowsOutlastAPageThatIsRefused)
{
    SignInAs("veteran");
    Json reply = Json::Object({{"ResCode", 0}, {"CountPerPage", 1}, {"GuildCount", 2}, {"GuildList", Json::List()}});
    reply["GuildList"].Add(Json::Object({{"GuildID", 7}, {"GuildMarkID", 1}, {"Name", "Pine"}, {"Ranking", 1}}));
    Server().Spoil(GUILD_LIST, LocalServer::Fault::Answer(reply));
    Open<GuildDiplomacyPopup>();
    WaitAnswered(1);
    Server().Spoil(GUILD_LIST, LocalServer::Fault::Refuse(99, "Busy"));
    Tap("Pager/Next");
    AnswerDialog();
    WaitAnswered(2);
    EXPECT_EQ(Server().Requests(GUILD_LIST).size(), 2u);
    EXPECT_EQ(m_Player.Read("Pager/PageLabel"), "1 / 2");
}

TEST_F(GuildAdminTest, AProposalThatEndsClosesTheMailOfAFormerMaster)
{
    using namespace LocalServer;
    SignInAs("veteran");
    Server().WithLord(
        [](const Seat& seat)
        {
            const Lord& envoy = *LordNamed(seat, "Ban Zhao");
            const Guild& from = *GuildOf(seat, envoy.ID);
            Guild& own = *GuildOf(seat);
            const auto openMails = [&]
            {
                int count = 0;
                for (const auto& [id, mail] : seat.realm.Mailboxes[seat.lord.ID].Mails)
                    count += mail.Request == MessageReqType::DiplomacyGuild && mail.RequestID == from.ID;
                return count;
            };
            Propose(seat, envoy, from, own, GuildDiplomacyStatus::Peace);
            ASSERT_EQ(openMails(), 1);
            own.MasterID = LordNamed(seat, "Zhuge Dan")->ID;
            EndTreatiesOf(seat, from.ID);
            EXPECT_EQ(openMails(), 0);

            own.MasterID = seat.lord.ID;
            Propose(seat, envoy, from, own, GuildDiplomacyStatus::Peace);
            const Json heir = Json::Object({{"MemberUserID", LordNamed(seat, "Zhuge Dan")->ID}});
            EXPECT_EQ((*Rules::Play(seat, GUILD_MASTER_DELEGATE, heir))["DelegateResCode"], Json(0));
            EXPECT_EQ(openMails(), 0) << "he leads it no longer";

            own.MasterID = seat.lord.ID;
            EndTreatiesOf(seat, from.ID);
            Propose(seat, envoy, from, own, GuildDiplomacyStatus::Peace);
            LeaveGuild(seat, own, seat.lord.ID);
            EXPECT_EQ(openMails(), 0) << "the guild is no longer his";
        });
}

TEST_F(GuildAdminTest, AVassalSeesItsMastersWarsAndHistoryAndAsksForItsFreedom)
{
    using namespace LocalServer;
    int64_t enemyID = NONE;
    SignInAs("veteran");
    Server().WithLord(
        [&](const Seat& seat)
        {
            Guild& master = GuildLedBy(seat, "Murong Ba");
            Guild& enemy = GuildLedBy(seat, "Ban Zhao");
            Conclude(seat, master, *GuildOf(seat), GuildDiplomacyStatus::Dependency);
            Conclude(seat, master, enemy, GuildDiplomacyStatus::War);
            enemyID = enemy.ID;
        });
    ASK(MyGuildInfo(callBack));
    EXPECT_EQ(Guilds().MyGuild()->GetGuildDiplomacy(enemyID), GLEnum::GuildDiplomacyStatus::War);
    Open<GuildDiplomacyStatePopup>();
    m_Player.Until("Dependency/DiplomacyItemUI0");
    EXPECT_EQ(m_Player.Read("Dependency/DiplomacyItemUI0/GuildName"), "Azure Dragon");
    EXPECT_EQ(m_Player.Read("War/DiplomacyItemUI0/GuildName"), "Steppe Wind");
    Tap("HistoryBtn");
    m_Player.Until("HistoryItemUI0");
    EXPECT_THAT(m_Player.Read("HistoryItemUI0"), testing::Not(testing::HasSubstr("just created")));

    Skip(TimeSpan::FromDays(40));
    Open<GuildDiplomacyPopup>([](auto& popup) { popup.SetActiveTab(int(GLEnum::GuildDiplomacyType::Diplomacy)); });
    for (const char* button : {"GuildDiplomacyPopup/Dependency/DiplomacyItemUI0", "SendBtn", "GuildActionPopup/OK"})
        Tap(button);
    WaitAnswered(1);
    EXPECT_FALSE(Guilds().IsSlaveGuild());
}

TEST_F(GuildAdminTest, ABankruptLeaguesTreatiesAreNoLongerShown)
{
    SignInAs("veteran");
    EXPECT_FALSE(Guilds().MyGuild()->m_GuildDiplomacyDict.IsEmpty());
    Open<GuildManagerPopup>([](auto& popup) { popup.m_GuildActionType = GLEnum::GuildActionType::Manager; });
    for (const char* button : {"ButtonItem4/Grave", "AlertPopup/Btn00", "AlertPopup/Btn00"})
        Tap(button);
    WaitAnswered(5);
    EXPECT_TRUE(Guilds().IsMyGuildBankruptcy());
    EXPECT_TRUE(Guilds().MyGuild()->m_GuildDiplomacyDict.IsEmpty());
}

TEST_F(GuildAdminTest, WhoSubmitsFollowsHisMastersTreatiesAtOnce)
{
    using namespace LocalServer;
    int64_t formerID = NONE, enemyID = NONE;
    SignInAs("veteran");
    Server().WithLord(
        [&](const Seat& seat)
        {
            formerID = GuildLedBy(seat, "Gongsun Yi").ID;
            enemyID = GuildLedBy(seat, "Ban Zhao").ID;
            Guild& master = GuildLedBy(seat, "Mi Heng");
            Conclude(seat, master, GuildLedBy(seat, "Ban Zhao"), GuildDiplomacyStatus::War);
            EndTreatiesOf(seat, GuildOf(seat)->ID);
            Conclude(seat, *GuildOf(seat), GuildLedBy(seat, "Gongsun Yi"), GuildDiplomacyStatus::Alliance);
            Propose(seat, *LordNamed(seat, "Mi Heng"), master, *GuildOf(seat), GuildDiplomacyStatus::Dependency);
        });
    ASK(MyGuildInfo(callBack));
    EXPECT_EQ(Guilds().MyGuild()->GetGuildDiplomacy(formerID), GLEnum::GuildDiplomacyStatus::Alliance);
    OpenEmbassy();
    for (const char* button : {"Embassy/ApproveBtn", "GuildActionPopup/OK"})
        Tap(button);
    WaitAnswered(2);
    EXPECT_EQ(Guilds().MyGuild()->GetGuildDiplomacy(formerID), GLEnum::GuildDiplomacyStatus::Peace);
    EXPECT_EQ(Guilds().MyGuild()->GetGuildDiplomacy(enemyID), GLEnum::GuildDiplomacyStatus::War);
}

// The guild's buildings shorten the wait between two envoys. The client and the server must agree on its length.
TEST_F(GuildAdminTest, TheWaitBetweenTwoEnvoysEndsWhenTheScreenSaysSo)
{
    constexpr int ASSEMBLY_HALL = 1;
    int64_t othersID = LocalServer::NONE;
    const auto sendLastEnvoy = [&](int64_t secondsAgo)
    {
        Server().WithLord(
            [&](const LocalServer::Seat& seat)
            {
                LocalServer::Guild& own = *GuildOf(seat);
                othersID = GuildLedBy(seat, "Mi Heng").ID;
                EndTreatiesOf(seat, own.ID);
                own.Buildings.at(ASSEMBLY_HALL).Level = 5;
                own.DiplomacyTime = seat.now.AddSeconds(-double(secondsAgo));
            });
        ASK(MyGuildInfo(callBack));
        ASK(GuildBuildingList(callBack));
        return Guilds().MyGuild()->DiplomacyRemainingSeconds();
    };
    const auto sendAnother = [&]
    {
        const auto type = GLEnum::GuildDiplomacyReqType::AskAlliance;
        return ASK(GuildDiplomacyRequest(othersID, type, callBack)).As<GuildDiplomacyRequestCBData>()->RequestResCode;
    };
    SignInAs("veteran");
    const int64_t wait = sendLastEnvoy(0);
    EXPECT_LT(wait, GuildTable().m_DiplomacyReqInterval * 0.8);
    Skip(TimeSpan::FromSeconds(double(sendLastEnvoy(wait - 60) - 10)));
    EXPECT_EQ(sendAnother(), GuildDiplomacyRequestCBData::REQUEST_FAIL_COOLDOWN);
    Skip(TimeSpan::FromSeconds(double(Guilds().MyGuild()->DiplomacyRemainingSeconds())));
    EXPECT_EQ(sendAnother(), 0);
}

TEST_F(GuildAdminTest, WhoDeclaresAWarIsAtWarWithTheAlliesTooAtOnce)
{
    using namespace LocalServer;
    int64_t allyID = NONE;
    SignInAs("veteran");
    Server().WithLord(
        [&](const Seat& seat)
        {
            EndTreatiesOf(seat, GuildOf(seat)->ID);
            GuildOf(seat)->DiplomacyTime = {};
            allyID = GuildLedBy(seat, "Ban Zhao").ID;
            Conclude(seat, GuildLedBy(seat, "Mi Heng"), GuildLedBy(seat, "Ban Zhao"), GuildDiplomacyStatus::Alliance);
        });
    ASK(MyGuildInfo(callBack));
    Open<GuildDiplomacyPopup>();
    Tap("[Salt Road]/ActionBtn");
    for (const char* button : {"CheckItem2", "GuildManagerPopup/SendBtn", "GuildActionPopup/OK"})
        Tap(button);
    WaitAnswered(2);
    EXPECT_EQ(Guilds().MyGuild()->GetGuildDiplomacy(allyID), GLEnum::GuildDiplomacyStatus::War);
}

TEST_F(GuildAdminTest, ASideIsChosenAtTheEmbassy)
{
    SignInAs("veteran");
    const int64_t attackerID = SetTwoAlliesAtWar();
    OpenEmbassy();
    for (const char* button : {"Embassy/ChoiceBtn", "DefenseUI/CheckBox", "GuildChoicePopup/OK", "GuildActionPopup/OK"})
        Tap(button);
    WaitAnswered(2);
    EXPECT_THAT(m_Player.Read("Embassy/EmptyMessageUI/MessageLabel"), testing::HasSubstr("No diplomacy information"));
    EXPECT_EQ(Guilds().MyGuild()->GetGuildDiplomacy(attackerID), GLEnum::GuildDiplomacyStatus::War);
}

TEST_F(GuildAdminTest, WhatWasDecidedIsNotAskedAgainThoughTheReplyWasLost)
{
    SignInAs("veteran");
    SetTwoAlliesAtWar();
    Server().WithLord([](const LocalServer::Seat& seat) { GuildOf(seat)->DiplomacyTime = {}; });
    ASK(MyGuildInfo(callBack));
    OpenEmbassy();
    Server().Spoil(GUILD_CHOOSE_ALLIANCE, Fault::Drop());
    for (const char* button : {"Embassy/ChoiceBtn", "DefenseUI/CheckBox", "GuildChoicePopup/OK", "GuildActionPopup/OK"})
        Tap(button);
    AnswerDialog();
    m_Player.Expect("Embassy/EmptyMessageUI/MessageLabel", "No diplomacy information");

    Tap("[List]");
    Server().Spoil(GUILD_DIPLOMACY_DELETE, Fault::Drop());
    for (const char* button : {"[Salt Road]/ActionBtn", "GuildManagerPopup/SendBtn", "GuildActionPopup/OK"})
        Tap(button);
    AnswerDialog();
    m_Player.UntilGone("GuildManagerPopup");
}
} // namespace
