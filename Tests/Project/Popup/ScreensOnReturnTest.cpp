// Tests that a screen updates itself when the player comes back to the game and the screen is still open.

#include "Engine/Core/Text.h"
#include "Engine/Input/Input.h"
#include "Engine/Scene/Camera.h"
#include "LocalServer/Acts/Treaties.h"
#include "Programs/Support/Samples.h"
#include "Project/Data/Current.h"
#include "Project/Data/GLEnum/StringIDs.h"
#include "Project/Data/Guild/GuildCodeData.h"
#include "Project/Data/Guild/GuildData.h"
#include "Project/Data/Guild/GuildRecords.h"
#include "Project/Global/Managers/Time/TimeManager.h"
#include "Tests/Support/SignedInTest.h"

using namespace HeaderIDs;

namespace
{
struct ScreensOnReturnTest : SignedInTest
{
    void SetUp() override { SignInAs("veteran"); }

    void Show(const std::string& sample)
    {
        Samples::Find("Popup/" + sample)->open();
        WaitAnswered(2);
        Server().ForgetRequests();
    }

    static void ComeBackAfter(TimeSpan span)
    {
        App().SetPaused(true);
        Skip(span);
        App().SetPaused(false);
    }
};

// The first parameter names the screen to open. The second is the request that this screen sends by itself.
struct ScreenBeforeItsLine : ScreensOnReturnTest, testing::WithParamInterface<std::pair<std::string, int>>
{
};

TEST_P(ScreenBeforeItsLine, AsksAgainWithoutAWord)
{
    const auto& [sample, question] = GetParam();
    Show(sample);
    Server().Spoil(question, Fault::Drop(), LocalServer::Server::ALWAYS);
    ComeBackAfter(TimeSpan::FromDays(7));
    EXPECT_TRUE(Arrived(question, 2));
    EXPECT_FALSE(m_Player.Sees("AlertPopup"));

    Server().Mend();
    Server().ForgetRequests();
    EXPECT_TRUE(Arrived(question));
    WaitAnswered(1);
    EXPECT_TRUE(m_Player.Sees(sample.substr(0, sample.find('.'))));
    EXPECT_FALSE(m_Player.Sees("AlertPopup"));
}

INSTANTIATE_TEST_SUITE_P(, ScreenBeforeItsLine,
                         testing::Values(std::pair("TempleInfoPopup", TEMPLE_HERO_LIST),
                                         std::pair("HellgateInfoPopup", SHRINE_EXPLORATION_LIST),
                                         std::pair("SpecialQuestPopup", QUEST_LIST),
                                         std::pair("GuildDiplomacyPopup.Embassy", GUILD_DIPLOMACY_REQ_LIST)),
                         [](const auto& test) { return Text::Replace(test.param.first, ".", "_"); });

TEST_F(ScreensOnReturnTest, APalaceOffersTheNewDaysQuests)
{
    Show("HellgateInfoPopup.Quests");
    Skip(TimeSpan::FromDays(1));
    ASSERT_TRUE(Arrived(SHRINE_QUEST_LIST));
    WaitAnswered(1);
    Tap("QuestItemUI0/Accept");
    WaitAnswered(1);
    EXPECT_FALSE(m_Player.Sees("AlertPopup"));
}

TEST_F(ScreensOnReturnTest, ALeagueOffersTheNewWeeksQuests)
{
    Show("GuildQuestListPopup");
    Tap("QuestItemUI0/ChangeBtn");
    Skip(TimeSpan::FromDays(7));
    ASSERT_TRUE(Arrived(GUILD_QUEST_LIST));
    WaitAnswered(1);
    AnswerDialog();
    EXPECT_EQ(AnswerDialog(), Printed(Message::InvalidTargetMessage));
    Tap("QuestItemUI0/ChangeBtn");
    AnswerDialog();
    WaitAnswered(1);
    EXPECT_FALSE(m_Player.Sees("AlertPopup"));
}

TEST_F(ScreensOnReturnTest, ALateListTakesBackNoMissionOfALeague)
{
    Show("GuildQuestListPopup");
    Server().Spoil(GUILD_QUEST_LIST, Fault::Trickle(2));
    Gateway().GuildQuestList({});
    ASSERT_TRUE(Arrived(GUILD_QUEST_LIST));
    Tap("QuestItemUI1/Accept");
    m_Player.Until("GuildQuestListPopup/Progress");
    Server().Release();
    WaitAnswered(1);
    EXPECT_TRUE(m_Player.Sees("GuildQuestListPopup/Progress"));
}

TEST_F(ScreensOnReturnTest, VisitorsWhoHaveLeftOvernightDontComeBackWithTheMarches)
{
    Show("TempleInfoPopup");
    ASSERT_TRUE(m_Player.Sees("HeroItemUI0"));
    ComeBackAfter(TimeSpan::FromHours(9));
    WaitAnswered(0.5f);
    ASSERT_FALSE(Server().Requests(KINGDOM_ACTION_CHECK).empty());
    EXPECT_FALSE(m_Player.Sees("HeroItemUI0"));
    m_Player.Until("HeroItemUI0");
}

TEST_F(ScreensOnReturnTest, VisitorsWaitForNeitherTheClockNorTheSession)
{
    for (const int question : {SERVER_TIME, CHECK_SESSION})
        Server().Spoil(question, Fault::Hold());
    Gateway().ServerTime({}, true);
    Gateway().CheckSession({});
    ASSERT_TRUE(Arrived(SERVER_TIME) && Arrived(CHECK_SESSION));
    Samples::Find("Popup/TempleInfoPopup")->open();
    EXPECT_TRUE(StandStillUntil([this] { return !Server().Requests(TEMPLE_HERO_LIST).empty(); }));
}

TEST_F(ScreensOnReturnTest, ALateListBringsBackNoVisitorWhoHasBeenHired)
{
    static constexpr int OLD_GENG = 202;
    InviteToTavern({OLD_GENG});
    Show("TempleInfoPopup");
    Server().Spoil(TEMPLE_HERO_LIST, Fault::Trickle(2));
    Gateway().TempleHeroList({});
    ASSERT_TRUE(Arrived(TEMPLE_HERO_LIST));
    Tap("[Old Geng]/HireBtn");
    m_Player.UntilGone("[Old Geng]/HireBtn");
    Server().Release();
    WaitAnswered(1);
    EXPECT_FALSE(m_Player.Sees("[Old Geng]/ChangeBtn"));
}

// Opens the list of envoys. There are two, and the time of the first one is almost over.
struct EmbassyOnReturnTest : ScreensOnReturnTest
{
    void SetUp() override
    {
        ScreensOnReturnTest::SetUp();
        Skip(TimeSpan::FromHours(1));
        Server().WithLord(
            [](const LocalServer::Seat& seat)
            {
                const LocalServer::Lord& envoy = *LordNamed(seat, "Mi Heng");
                Propose(seat, envoy, *GuildOf(seat, envoy.ID), *GuildOf(seat), GLEnum::GuildDiplomacyStatus::Alliance);
            });
        Show("GuildDiplomacyPopup.Embassy");
        ASSERT_TRUE(m_Player.Sees("Embassy/Row1/RefuseBtn"));
        const DateTime sent = Guilds().GetDiplomacyReqDataList().at(0)->m_DiplomacyTime;
        Skip(sent.AddSeconds(double(GuildTable().m_DiplomacyReqDurationTime) - 2) - TimeMgr().ServerTime());
    }
};

TEST_F(EmbassyOnReturnTest, AsAnEnvoyLeavesTheFingerAnswersNoOther)
{
    const auto first = [this] { return m_Player.Read("Embassy/Row0/GuildName"); };
    const std::string before = first();
    App().Single<Input>().FingerDown(
        Camera::ViewOf().WorldToScreen(m_Player.Find("Embassy/Row0/RefuseBtn")->WorldPosition()));
    ASSERT_TRUE(StepUntil([&] { return first() != before; }));
    App().Single<Input>().FingerUp();
    WaitAnswered(1);
    EXPECT_FALSE(m_Player.Sees("AlertPopup"));
}

TEST_F(EmbassyOnReturnTest, ALateListBringsBackNoEnvoyWhoHasHisAnswer)
{
    Server().Spoil(GUILD_DIPLOMACY_REQ_LIST, Fault::Trickle(2));
    ASSERT_TRUE(Arrived(GUILD_DIPLOMACY_REQ_LIST));
    Tap("Embassy/Row1/RefuseBtn");
    AnswerDialog();
    AnswerDialog();
    m_Player.UntilGone("Embassy/Row0");
    Server().Release();
    WaitAnswered(1);
    EXPECT_FALSE(m_Player.Sees("Embassy/Row0"));
}

TEST_F(EmbassyOnReturnTest, WhatItHasAskedForStaysOffTheOtherTabs)
{
    Server().Spoil(GUILD_DIPLOMACY_REQ_LIST, Fault::Hold());
    ASSERT_TRUE(Arrived(GUILD_DIPLOMACY_REQ_LIST));
    m_Player.Tap("[List]");
    Server().Release();
    WaitAnswered(1);
    EXPECT_TRUE(m_Player.Sees("GuildDiplomacyPopup/Guilds"));
    EXPECT_FALSE(m_Player.Sees("GuildDiplomacyPopup/Embassy"));
}
} // namespace
