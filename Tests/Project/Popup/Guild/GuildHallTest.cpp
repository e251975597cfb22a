#include "Engine/Interface/Panel.h"
#include "Engine/Interface/Widget.h"
#include "LocalServer/Acts/Treaties.h"
#include "LocalServer/Formulas/Society.h"
#include "LocalServer/Rules.h"
#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Data/Edit.h"
#include "Project/Data/GLEnum/StringIDs.h"
#include "Project/Data/Guild/GuildCodeData.h"
#include "Project/Data/Guild/GuildData.h"
#include "Project/Data/Guild/GuildQuestData.h"
#include "Project/Data/Guild/MyGuildData.h"
#include "Project/Data/Quest/QuestData.h"
#include "Project/Data/UserInfoData.h"
#include "Project/Global/Managers/Chatting/ChattingManager.h"
#include "Project/Global/Reply.h"
#include "Project/Network/Http/Protocol/GuildWorks.h"
#include "Project/Network/Http/Protocol/Guilds.h"
#include "Project/Popup/Guild/GuildBuildingMngPopup/GuildBuildingMngPopup.h"
#include "Project/Popup/Guild/GuildBuildingPopup/GuildBuildingPopup.h"
#include "Project/Popup/Guild/GuildCreatePopup/GuildCreatePopup.h"
#include "Project/Popup/Guild/GuildListPopup/GuildListPopup.h"
#include "Project/Popup/Guild/GuildQuestListPopup/GuildQuestListPopup.h"
#include "Project/Popup/Guild/GuildShrineActivePopup/GuildShrineActivePopup.h"
#include "Project/Popup/GuildAdmin/GuildBlockUserListPopup/GuildBlockUserListPopup.h"
#include "Project/Popup/GuildAdmin/GuildDiplomacyPopup/GuildDiplomacyPopup.h"
#include "Project/Popup/GuildAdmin/GuildDonatePopup/GuildDonatePopup.h"
#include "Project/Popup/GuildAdmin/GuildManagerListPopup/GuildManagerListPopup.h"
#include "Project/Popup/GuildAdmin/GuildResourcePopup/GuildResourcePopup.h"
#include "Tests/Support/GameTables.h"
#include "Tests/Support/SignedInTest.h"

using namespace GLEnum;
using LocalServer::Seat;

namespace
{
constexpr int CARPENTERS = 11, LIBRARY = 12, DRILL_FIELD = 13, BRONZE_TIGER = 21, BRONZE_OX = 23;

class GuildFoundingTest : public ServerTest
{
protected:
    // Signs in with this account, and returns the ID of its lord.
    int64_t Become(const std::string& account)
    {
        int64_t id = -1;
        LogInAsGuest(account);
        ASK(MyGuildInfo(callBack));
        Server().WithLord([&](const Seat& seat) { id = seat.lord.ID; });
        return id;
    }

    int Found(const std::string& name)
    {
        const int mark = GuildTable().GetGuildCreateMarkDataList().at(0);
        return ASK(CreateGuild(name, "", mark, callBack)).As<CreateGuildCBData>()->CreateResCode;
    }

    bool Sees(int64_t lordID)
    {
        ASK(GuildMemberList(0, callBack));
        return bool(Guilds().GetGuildMemberData(lordID));
    }
};

class GuildHallTest : public SignedInTest
{
protected:
    void SetUp() override
    {
        SignedInTest::SetUp();
        SignInAs("veteran");
        ASK(GuildBuildingList(callBack));
    }

    // Makes somebody else the guild's master, and the player a member with these rights.
    void HandOver(int rights)
    {
        Server().WithLord(
            [=](const Seat& seat)
            {
                LocalServer::Guild& guild = *GuildOf(seat);
                guild.MasterID = guild.Members.begin()->first;
                guild.Members.at(seat.lord.ID).Rights = rights;
            });
        ASK(MyGuildInfo(callBack));
    }

    void AskSaltRoadAndBeInvitedByTheOthers()
    {
        Server().WithLord(
            [](const Seat& seat)
            {
                LeaveGuild(seat, *GuildOf(seat), seat.lord.ID);
                for (auto& [id, guild] : seat.realm.Guilds)
                    guild.Candidates[seat.lord.ID] = {guild.Name != "Salt Road", seat.now};
            });
    }

    void ApplyAndLoseTheNextReply()
    {
        Server().WithLord([](const Seat& seat) { LeaveGuild(seat, *GuildOf(seat), seat.lord.ID); });
        Open<GuildListPopup>();
        Tap("[Plum Garden]/BGSprite");
        m_Player.Until("GuildInfoPopup/Join");
        Server().Spoil(HeaderIDs::MY_GUILD_INFO, Fault::Drop());
        Tap("GuildInfoPopup/Join");
        AnswerDialog();
    }

    int Build(int type)
    {
        return ASK(GuildStartConstruction(type, 1, callBack)).As<GuildStartConstructionCBData>()->ConstResCode;
    }
};
} // namespace

TEST_F(GuildFoundingTest, OneFoundsAnotherJoinsAndEachSeesTheOther)
{
    using enum CodeTable;
    LoadGameTables({Building, Hero, ArmUnit, Tech, ShopItem, ManageInfo, VIPInfo, Guild, Format});
    StartAs("settled");
    const int64_t founder = Become("founder");
    EXPECT_EQ(Found("plum garden"), CreateGuildCBData::CREATE_FAIL_ALREADYEXIST);
    ASSERT_EQ(Found("Oath"), 0);
    EXPECT_EQ(Found("Second"), CreateGuildCBData::CREATE_FAIL_ALREADYJOINED);

    const int64_t joiner = Become("joiner");
    ASK(GuildSearchList("oath", callBack));
    const int64_t guildID = Guilds().GetGuildSearchDataList().at(0)->m_GuildID;
    ASSERT_EQ(ASK(GuildRequestJoin(guildID, callBack)).As<GuildRequestJoinCBData>()->JoinResCode, 0);
    EXPECT_FALSE(Sees(founder));

    Become("founder");
    ASK(GuildJoinApprove(joiner, callBack));
    EXPECT_TRUE(Sees(joiner));
    Skip(TimeSpan::FromMinutes(11));
    ASK(GuildRequestList(0, callBack));
    ASK(GuildDiplomacyReqList(callBack));
    EXPECT_EQ(Guilds().GetGuildRequestDataList().size(), 2u);
    EXPECT_EQ(Guilds().GetDiplomacyReqDataList().size(), 2u);

    Become("joiner");
    EXPECT_TRUE(Sees(founder));
}

TEST_F(GuildHallTest, ANoticeReadsTheGuildAnewUnlessTheHallIsOpen)
{
    const auto readsAfterNotice = [this]
    {
        const size_t before = Server().Requests(HeaderIDs::MY_GUILD_INFO).size();
        ChattingMgr().ChatNoticeMessageCallBack.Raise({ChattingMessageType::Guild});
        WaitAnswered(0.2f);
        return Server().Requests(HeaderIDs::MY_GUILD_INFO).size() - before;
    };
    EXPECT_EQ(readsAfterNotice(), 1u);
    Open<GuildListPopup>();
    EXPECT_EQ(readsAfterNotice(), 0u);
}

// The guild's master has declared the bankruptcy while the members play.
TEST_F(GuildHallTest, MembersWhoHearOfABankruptcyWithTheirQuestsKnowItUntilItEnds)
{
    Server().WithLord([](const Seat& seat) { GuildOf(seat)->BankruptcyTime = seat.now; });
    ASK(QuestList(callBack));
    WaitAnswered(1);
    EXPECT_TRUE(Guilds().IsMyGuildBankruptcy());
    Skip(TimeSpan::FromSeconds(double(GuildTable().m_BankruptcyDurationTime)));
    WaitAnswered(1);
    EXPECT_FALSE(Guilds().IsMyGuildBankruptcy());
}

TEST_F(GuildHallTest, MembersWhoDontComeCloseTheHall)
{
    Open<GuildListPopup>();
    Server().Spoil(HeaderIDs::GUILD_MEMBER_LIST, Fault::Drop());
    Tap("GuildListPopup/TabUI/Btn01");
    AnswerDialog();
    m_Player.UntilGone("GuildListPopup");
}

TEST_F(GuildHallTest, TheServerHoldsTheWorksToTheirLimitsAndRights)
{
    using Result = GuildStartConstructionCBData;
    EXPECT_EQ(Build(LIBRARY), Result::CONST_FAIL_ALREADY);
    EXPECT_EQ(Build(DRILL_FIELD), Result::CONST_FAIL_LIMIT);
    EXPECT_EQ(Build(BRONZE_TIGER), Result::CONST_FAIL_LIMITACTIVE);
    EXPECT_EQ(ASK(GuildShrinePeriodSet(BRONZE_OX, 1, callBack)).As<GuildShrinePeriodSetCBData>()->ChangeResCode,
              GuildShrinePeriodSetCBData::CHANGE_FAIL_ALREADY);
    HandOver(0);
    EXPECT_EQ(Build(DRILL_FIELD), Result::CONST_FAIL_AUTH);
}

TEST_F(GuildHallTest, AnActivatedLevelGivesItsBuffUntilAResetGivesTheContributionBack)
{
    const double usable = Guilds().MyGuild()->m_UsableContribution;
    EXPECT_EQ(usable, Guilds().MyGuild()->m_Contribution);
    ASK(GuildBuildingActivate(CARPENTERS, callBack));
    EXPECT_DOUBLE_EQ(Guilds().GetReducingBuildingTimeEffectValue(), 0.98);
    EXPECT_EQ(Guilds().MyGuild()->m_UsableContribution, usable - 100);
    ASK(GuildActiveBuildingReset(callBack));
    EXPECT_EQ(Guilds().GetReducingBuildingTimeEffectValue(), 1);
    EXPECT_EQ(Guilds().MyGuild()->m_UsableContribution, usable);
}

TEST_F(GuildHallTest, AMemberSeesTheButtonsOfAQuestAndIsRefusedAtThePress)
{
    HandOver(0);
    // The new master is another player. If the server played that lord, the quests would be accepted already.
    Server().WithLord([](const Seat& seat)
                      { seat.realm.Personas[GuildOf(seat)->MasterID].Temper = LocalServer::Temper::None; });
    Open<GuildQuestListPopup>();
    Tap("[The Great Hunt I]/Accept");
    EXPECT_EQ(AnswerDialog(), Printed(Message::GuildQuestAuthFailMessage));
    const int64_t id = Guilds().MyGuild()->GetGuildQuestDataList().at(0)->GetTopSubQuestData()->m_OrderedID;
    EXPECT_EQ(ASK(GuildQuestProgressOrder(id, GuildQuestProgressType::Ordered, callBack))
                  .As<GuildQuestProgressOrderCBData>()
                  ->QuestResCode,
              GuildQuestProgressOrderCBData::QUEST_ORDER_FAIL_INVALID);
}

TEST_F(GuildHallTest, TheHallFollowsALostReplyOutOfTheGuild)
{
    HandOver(0);
    Open<GuildListPopup>();
    m_Player.Until("[Manage]");
    Server().Spoil(HeaderIDs::GUILD_LEAVE, Fault::Drop());
    Gateway().GuildLeave(Reply());
    AnswerDialog();
    m_Player.Until("GuildListPopup/Create");
}

TEST_F(GuildHallTest, NoLineOfALongNoticeLosesItsEnd)
{
    Server().WithLord(
        [](const Seat& seat)
        {
            GuildOf(seat)->Notice = "We need\na";
            for (int word = 0; word < 60; ++word)
                GuildOf(seat)->Notice += " mill";
        });
    Open<GuildListPopup>();
    m_Player.Until("InfoUI/Donate");
    m_Player.Expect("InfoUI/Words", "We need\na mill mill");
    const Ref<SceneObject> notice = m_Player.Find("InfoUI/Words/ItemPanel");
    EXPECT_LE(Widget::WorldBounds(*notice->Find("TextLabel")).max.x, notice->Get<Panel>()->WorldClip()->max.x + 1);
}

TEST_F(GuildHallTest, WhoLeavesTheHallOpenOvernightMayGiveAgain)
{
    Open<GuildListPopup>();
    Tap("InfoUI/Donate");
    for (const char* button : {"GuildDonatePopup/DonateBtn", "AlertPopup/Btn00", "AlertPopup/Btn00"})
        Tap(button);
    m_Player.Expect("GuildDonatePopup/DonateBtn/PriceLabel", "0");
    Tap("GuildDonatePopup/CloseBtn");

    Skip(TimeSpan::FromDays(1));
    User().CheckDailyAttendance(false);
    Tap("RollBookPopup/OKBtn");
    m_Player.UntilGone("RollBookPopup");
    WaitAnswered(1);
    Tap("InfoUI/Donate");
    m_Player.Expect("GuildDonatePopup/DonateBtn/PriceLabel", "50,000");
}

TEST_F(GuildHallTest, ABlockedGiftTellsWhatIsLacking)
{
    using LocalServer::Resource;
    const auto openWithout = [this](std::vector<Resource> goods)
    {
        Server().WithLord(
            [&](const Seat& seat)
            {
                for (const Resource resource : goods)
                    seat.lord.Purse.erase(resource);
            });
        ASK(UserInfoRefresh(callBack));
        Open<GuildDonatePopup>();
    };
    const auto expect = [this](const std::string& row, const char* resource, Message reason)
    {
        Tap(row + "/LackButton");
        m_Player.Expect("AlertPopup", resource);
        EXPECT_EQ(AnswerDialog(), Printed(reason));
    };
    openWithout({Resource::Diamond, Resource::Wind});
    expect("DonateItemUI0", "Sycee", Message::GuildCantDonateResource);
    expect("DonateItemUI5", "Silk", Message::GuildCantDonateResource);
    for (const char* button : {"GuildDonatePopup/DonateBtn", "AlertPopup/Btn00", "AlertPopup/Btn00"})
        Tap(button);
    expect("DonateItemUI5", "Silk", Message::GuildCantDonateDayOver);
    expect("DonateItemUI6", "Ginseng", Message::GuildCantDonateDayOver);

    Skip(TimeSpan::FromDays(1));
    User().CheckDailyAttendance(false);
    Tap("RollBookPopup/OKBtn");
    m_Player.Until("DonateItemUI6/Count");
    Tap("GuildDonatePopup/CloseBtn");
    m_Player.UntilGone("GuildDonatePopup");

    openWithout({Resource::VIPPoint});
    Tap("DonateItemUI0/LackButton");
    m_Player.Expect("GuildManagerPopup/LackLabel", "VIP points");
}

TEST_F(GuildHallTest, AnInvitationThatIsGoneLeavesTheListAtTheNextTry)
{
    Server().WithLord(
        [](const Seat& seat)
        {
            LeaveGuild(seat, *GuildOf(seat), seat.lord.ID);
            for (auto& [id, guild] : seat.realm.Guilds)
                guild.Candidates[seat.lord.ID] = {true, seat.now};
        });
    Open<GuildListPopup>();
    Tap("[Invites]");
    m_Player.Until("[Plum Garden]/Refuse");
    Server().WithLord(
        [](const Seat& seat)
        {
            for (auto& [id, guild] : seat.realm.Guilds)
                guild.Candidates.erase(seat.lord.ID);
        });
    for (const char* button : {"[Plum Garden]/Refuse", "[Salt Road]/Approve"})
    {
        Tap(button);
        AnswerDialog();
        AnswerDialog();
        m_Player.UntilGone(button);
    }
    m_Player.Until("[Azure Dragon]/Approve");
}

TEST_F(GuildHallTest, WhatWasRefusedOrTakenBackIsGoneAtOnce)
{
    AskSaltRoadAndBeInvitedByTheOthers();
    Open<GuildListPopup>();
    Tap("[Invites]");
    m_Player.Until("[Azure Dragon]/Approve");
    Server().ForgetRequests();
    for (const char* button : {"[Plum Garden]/Refuse", "[Salt Road]/Cancel"})
    {
        Tap(button);
        AnswerDialog();
        m_Player.UntilGone(button);
    }
    m_Player.Until("[Azure Dragon]/Approve");
    EXPECT_THAT(Server().Requests(HeaderIDs::GUILD_INVITE_LIST), testing::IsEmpty());
}

TEST_F(GuildHallTest, WhatWasRefusedOrTakenBackIsGoneThoughTheReplyWasLost)
{
    AskSaltRoadAndBeInvitedByTheOthers();
    Open<GuildListPopup>();
    for (const auto& [request, button] : {std::pair(HeaderIDs::GUILD_INVITE_REFUSE, "[Plum Garden]/Refuse"),
                                          {HeaderIDs::GUILD_JOIN_CANCEL, "[Salt Road]/Cancel"}})
    {
        Tap("[Invites]");
        Server().Spoil(request, Fault::Drop());
        Tap(button);
        AnswerDialog();
        AnswerDialog();
        m_Player.UntilGone(button);
        m_Player.Until("[Azure Dragon]/Approve");
        Tap("[List]");
        Tap("[Invites]");
        m_Player.Until("[Azure Dragon]/Approve");
        EXPECT_FALSE(m_Player.Sees(button));
    }
}

TEST_F(GuildHallTest, WhoTakesBackWhatWasTurnedDownStaysAmongHisInvitations)
{
    AskSaltRoadAndBeInvitedByTheOthers();
    Open<GuildListPopup>();
    Tap("[Invites]");
    m_Player.Until("[Salt Road]/Cancel");
    Server().WithLord([](const Seat& seat) { GuildAppliedTo(seat)->Candidates.erase(seat.lord.ID); });
    Tap("[Salt Road]/Cancel");
    AnswerDialog();
    AnswerDialog();
    m_Player.UntilGone("[Salt Road]/Cancel");
    m_Player.Until("[Azure Dragon]/Approve");
}

TEST_F(GuildHallTest, AMateIsNotShownAsAskedOnceThatWasTakenBackThoughTheReplyWasLost)
{
    Server().WithLord(
        [](const Seat& seat)
        {
            const int64_t id = seat.NewID();
            seat.realm.FamilyTies[id] = {id, seat.lord.ID, LordNamed(seat, "Duan Hong")->ID, false, seat.now};
        });
    Open<GuildListPopup>();
    Tap("[Members]");
    Server().Spoil(HeaderIDs::FAMILY_REQUEST_CANCEL, Fault::Drop());
    Tap("GuildListPopup/FamilyWait");
    AnswerDialog();
    AnswerDialog();
    m_Player.UntilGone("GuildListPopup/FamilyWait");
}

TEST_F(GuildHallTest, WhoHasAskedAnotherGuildMeanwhileSeesHisRequest)
{
    Server().WithLord([](const Seat& seat) { LeaveGuild(seat, *GuildOf(seat), seat.lord.ID); });
    Open<GuildListPopup>();
    Tap("[Plum Garden]/BGSprite");
    m_Player.Until("GuildInfoPopup/Join");
    Server().WithLord(
        [](const Seat& seat)
        {
            for (auto& [id, guild] : seat.realm.Guilds)
                if (guild.Name == "Salt Road")
                    guild.Candidates[seat.lord.ID] = {false, seat.now};
        });
    Tap("GuildInfoPopup/Join");
    AnswerDialog();
    AnswerDialog();
    m_Player.Until("[Salt Road]/Cancel");
}

TEST_F(GuildHallTest, TheScoreFollowsWhoIsAdmittedAndWhoIsExpelled)
{
    int64_t applicant = 0, member = 0;
    Server().WithLord(
        [&](const Seat& seat)
        {
            applicant = LordNamed(seat, "Helian Bo")->ID;
            member = LordNamed(seat, "Fan Li")->ID;
        });
    const auto expectServersScore = [this]
    {
        const int64_t shown = Guilds().MyGuild()->m_RankingPoint;
        ASK(MyGuildInfo(callBack));
        EXPECT_EQ(shown, Guilds().MyGuild()->m_RankingPoint);
    };
    ASK(GuildRequestList(0, callBack));
    ASK(GuildJoinApprove(applicant, callBack));
    expectServersScore();
    ASK(GuildMemberMgrList(0, callBack));
    ASK(GuildForceLeave(member, callBack));
    expectServersScore();
}

TEST_F(GuildHallTest, WhoHasLostHisOfficeOrHisGuildSeesItAfterTheFirstRefusal)
{
    HandOver(1 << int(GuildAuthorityType::Personnel));
    Open<GuildListPopup>();
    Tap("[Manage]");
    const std::string personnel = "[Admit and dismiss members.]/OpenBtn";
    const auto tryInVain = [this]
    {
        Tap("LockCheck");
        AnswerDialog();
        AnswerDialog();
    };
    Tap(personnel);
    m_Player.Until("LockCheck");
    Server().WithLord([](const Seat& seat) { GuildOf(seat)->Members.at(seat.lord.ID).Rights = 0; });
    tryInVain();
    m_Player.UntilGone(personnel);

    Server().WithLord([](const Seat& seat) { LeaveGuild(seat, *GuildOf(seat), seat.lord.ID); });
    tryInVain();
    m_Player.UntilGone("GuildManagerPopup");
    m_Player.Until("GuildListPopup/Create");
}

TEST_F(GuildHallTest, TheDaysOfAStatueCostWhatItsShrinesCostNow)
{
    GuildShrineActivePopup::Show(GuildTable().GetGuildBuildingData(BRONZE_OX), GuildBuildingActiveType::SetPeriod);
    m_Player.Expect("GuildShrineActivePopup/Costs/Res0", "20 /");
    Server().WithLord([](const Seat& seat) { GuildOf(seat)->Buildings.at(BRONZE_OX).Count = 2; });
    ASK(GuildBuildingList(callBack));
    m_Player.Expect("GuildShrineActivePopup/Costs/Res0", "40 /");
}

TEST_F(GuildHallTest, NoScreenOfAGuildStaysOpenForWhoIsFoundToBeExpelled)
{
    Open<GuildListPopup>();
    Open<GuildQuestListPopup>();
    Open<GuildBuildingPopup>();
    Open<GuildBuildingMngPopup>();
    GuildShrineActivePopup::Show(GuildTable().GetGuildBuildingData(BRONZE_OX),
                                 GuildBuildingActiveType::ShrineCountChange);
    Open<GuildBlockUserListPopup>();
    Open<GuildDiplomacyPopup>();
    Open<GuildResourcePopup>();
    Open<GuildDonatePopup>();
    m_Player.Until("GuildDonatePopup/DonateBtn");
    Server().WithLord([](const Seat& seat) { LeaveGuild(seat, *GuildOf(seat), seat.lord.ID); });
    Tap("GuildDonatePopup/DonateBtn");
    Tap("AlertPopup/Btn00");
    m_Player.Expect("AlertPopup", Printed(Message::InvalidTargetMessage));
    Tap("AlertPopup/Btn00");
    for (const char* screen :
         {"GuildQuestListPopup", "GuildBuildingPopup", "GuildBuildingMngPopup", "GuildShrineActivePopup",
          "GuildBlockUserListPopup", "GuildDiplomacyPopup", "GuildResourcePopup", "GuildDonatePopup"})
        m_Player.UntilGone(screen);
    m_Player.Until("GuildListPopup/Create");
}

TEST_F(GuildHallTest, WhoHasAskedAGuildSeesHisRequestThoughTheNextReplyIsLost)
{
    ApplyAndLoseTheNextReply();
    AnswerDialog();
    m_Player.Until("[Plum Garden]/Cancel");
}

TEST_F(GuildHallTest, WhoIsTakenInBeforeTheHallShowsHisRequestSeesTheGuild)
{
    ApplyAndLoseTheNextReply();
    m_Player.Until("AlertPopup/Btn00");
    Server().WithLord([](const Seat& seat) { JoinGuild(seat, *GuildAppliedTo(seat), seat.lord.ID); });
    ASK(MyGuildInfo(callBack));
    AnswerDialog();
    m_Player.Until("InfoUI/Donate");
}

TEST_F(GuildHallTest, WhoIsTurnedDownMayAskElsewhereWithoutLeavingTheHall)
{
    AskSaltRoadAndBeInvitedByTheOthers();
    Open<GuildListPopup>();
    Tap("[Invites]");
    m_Player.Until("[Salt Road]/Cancel");
    Server().WithLord([](const Seat& seat) { GuildAppliedTo(seat)->Candidates.erase(seat.lord.ID); });
    Tap("[List]");
    m_Player.Until("GuildListPopup/Create");
    Tap("[Invites]");
    m_Player.Until("[Azure Dragon]/Approve");
    EXPECT_FALSE(m_Player.Sees("[Salt Road]/Cancel"));
}

TEST_F(GuildHallTest, WhoIsTakenInSeesHisGuildAtTheNextTab)
{
    AskSaltRoadAndBeInvitedByTheOthers();
    Open<GuildListPopup>();
    Tap("[Invites]");
    m_Player.Until("[Salt Road]/Cancel");
    Server().WithLord([](const Seat& seat) { JoinGuild(seat, *GuildAppliedTo(seat), seat.lord.ID); });
    Tap("[List]");
    m_Player.Expect("GuildListPopup/InfoUI", "Salt Road");
}

TEST_F(GuildHallTest, AGuestsNameStaysInItsFieldUntilTheServerHasInvitedHim)
{
    GuildManagerListPopup::Show(GuildActionType::JoinRequest);
    Tap("GuildManagerListPopup/InviteBtn");
    m_Player.Until("FamilyRegPopup/OK");
    m_Player.Type("FamilyRegPopup/InputBGSprite", "Wen Pin");
    Server().Spoil(HeaderIDs::GUILD_INVITE_MEMBER, Fault::Drop());
    Tap("FamilyRegPopup/OK");
    AnswerDialog();
    EXPECT_EQ(m_Player.Read("FamilyRegPopup/InputBGSprite"), "Wen Pin");
    Tap("FamilyRegPopup/OK");
    EXPECT_EQ(AnswerDialog(), Printed(Message::GuildCantInviteAlreadyMember));
    m_Player.UntilGone("FamilyRegPopup");
    m_Player.Until("[Wen Pin]/CancelBtn");
}

TEST_F(GuildHallTest, AGuildThatIsFoundedWithoutAReplyIsNotOfferedAgain)
{
    Server().WithLord([](const Seat& seat) { LeaveGuild(seat, *GuildOf(seat), seat.lord.ID); });
    Open<GuildListPopup>();
    Tap("GuildListPopup/Create");
    m_Player.Until("NameField");
    m_Player.Type("NameField", "Oath");
    for (const char* step : {"GuildCreatePopup/Next", "MarkCell2", "MarkPage/Create", "BtnOK"})
        Tap(step);
    Server().Spoil(HeaderIDs::GUILD_CREATE, Fault::Drop());
    AnswerDialog();
    AnswerDialog();
    m_Player.UntilGone("GuildCreatePopup");
    m_Player.Expect("GuildListPopup/InfoUI", "Oath");
}

TEST_F(GuildHallTest, ARequestThatWasTakenWithoutAReplyIsListed)
{
    Server().WithLord([](const Seat& seat) { LeaveGuild(seat, *GuildOf(seat), seat.lord.ID); });
    Open<GuildListPopup>();
    for (const char* step : {"GuildListPopup/Btn01", "GuildListPopup/Btn00", "[Plum Garden]/BGSprite"})
        Tap(step);
    Server().Spoil(HeaderIDs::GUILD_JOIN_REQUEST, Fault::Drop());
    Tap("GuildInfoPopup/Join");
    AnswerDialog();
    AnswerDialog();
    m_Player.UntilGone("GuildInfoPopup");
    Tap("GuildListPopup/Btn01");
    m_Player.Until("[Plum Garden]/Cancel");
}

TEST_F(GuildHallTest, MoreSymbolsThanThePageHoldsScroll)
{
    for (const auto& [id, mark] : GuildTable().m_GuildMarkDataDict)
        Edit(mark)->m_MarkCategory = 0;
    const size_t last = GuildTable().GetGuildCreateMarkDataList().size() - 1;
    const std::string cell = "MarkCell" + std::to_string(last);
    Open<GuildCreatePopup>();
    m_Player.Type("NameField", "Oath");
    Tap("GuildCreatePopup/Next");
    m_Player.ScrollTo("MarkPanel", cell);
    Tap(cell);
    m_Player.Until(cell + "/Chosen");
}

TEST_F(GuildHallTest, TheWorksShowWhatALostReplyHasDone)
{
    Open<GuildBuildingMngPopup>();
    m_Player.Expect("BuildersLabel", "1/1");
    Server().Spoil(HeaderIDs::GUILD_IMMEDIATE_CONST, Fault::Drop());
    Tap("[Library]/Immediate");
    AnswerDialog();
    AnswerDialog();
    m_Player.Expect("BuildersLabel", "0/1");
}

TEST_F(GuildHallTest, AfterARefusalTheWorksShowWhatAnotherOfficerHasDone)
{
    Open<GuildBuildingMngPopup>();
    m_Player.Expect("BuildersLabel", "1/1");
    Server().WithLord([](const Seat& seat) { GuildOf(seat)->Buildings.at(LIBRARY).Work = {}; });
    Tap("[Library]/Immediate");
    AnswerDialog();
    AnswerDialog();
    m_Player.Expect("BuildersLabel", "0/1");
}

TEST_F(GuildHallTest, AWorkThatHasEndedBehindTheQuestionIsNotPaidFor)
{
    Open<GuildBuildingMngPopup>();
    Tap("[Library]/Immediate");
    Skip(TimeSpan::FromSeconds(double(Guilds().MyGuild()->GetBuildingConstructData(LIBRARY)->RemainingSeconds())));
    AnswerDialog();
    WaitAnswered(0.1f);
    EXPECT_TRUE(Server().Requests(HeaderIDs::GUILD_IMMEDIATE_CONST).empty());
}

TEST_F(GuildHallTest, AMissionCanBeTakenAtTheSecondTry)
{
    Open<GuildQuestListPopup>();
    Server().ForgetRequests();
    Server().Spoil(HeaderIDs::GUILD_QUEST_PROGRESS_ORDER, Fault::Refuse(CommonCBData::FAIL));
    Tap("[The Great Hunt I]/Accept");
    AnswerDialog();
    ASSERT_TRUE(Arrived(HeaderIDs::GUILD_BUILDING_LIST));
    Tap("[The Great Hunt I]/Accept");
    m_Player.Until("[The Great Hunt I]/Progress");
}

TEST_F(GuildHallTest, AQuestThatAnotherOfficerHasChangedLeavesTheListAfterARefusal)
{
    Open<GuildQuestListPopup>();
    m_Player.Until("[The Great Hunt]/ChangeBtn");
    Server().WithLord(
        [](const Seat& seat)
        {
            const int questID = Guilds().MyGuild()->GetGuildQuestDataList().at(0)->m_QuestData->m_ID;
            const Json request = Json::Object({{"QuestID", questID}});
            EXPECT_EQ(LocalServer::Rules::Play(seat, HeaderIDs::GUILD_QUEST_RESET, request)->GetInt("ResetResCode"), 0);
        });
    Tap("[The Great Hunt]/ChangeBtn");
    AnswerDialog();
    AnswerDialog();
    m_Player.UntilGone("[The Great Hunt]");
}

TEST_F(GuildHallTest, AQuestThatWasChangedLeavesTheListThoughTheReplyWasLost)
{
    Open<GuildQuestListPopup>();
    Server().Spoil(HeaderIDs::GUILD_QUEST_RESET, Fault::Drop());
    Tap("[The Great Hunt]/ChangeBtn");
    AnswerDialog();
    AnswerDialog();
    m_Player.UntilGone("[The Great Hunt]");
}

TEST_F(GuildHallTest, TheManagementRowsFollowAResignationAtOnce)
{
    HandOver(1 << int(GuildAuthorityType::Building));
    Open<GuildListPopup>();
    Tap("[Manage]");
    WaitAnswered(1);
    EXPECT_THAT(m_Player.Tree("MenuUI"), testing::HasSubstr("Construction"));
    EXPECT_THAT(m_Player.Tree("MenuUI"), testing::Not(testing::HasSubstr("Roles")));
    ASK(GuildAuthorityResign(callBack));
    EXPECT_THAT(m_Player.Tree("MenuUI"), testing::Not(testing::HasSubstr("Construction")));
}
