#include "Project/Data/Edit.h"
#include "Project/Data/UserInfoData.h"
#include "Project/Global/Managers/PopupManager/PopupManager.h"
#include "Project/Global/Managers/Time/TimeManager.h"
#include "Tests/Support/ServerTest.h"

using testing::ElementsAre;
using testing::IsSupersetOf;

namespace
{
struct TimeManagerRefreshTest : ServerTest
{
    TimeManagerRefreshTest()
    {
        StartInBareScene();
        LogInAsGuest();
        EditUser().m_LoginRewardTime = Server().Now();
        Server().ForgetRequests();
    }

    std::vector<int> AskedWithin(float seconds)
    {
        WaitAnswered(seconds);
        std::vector<int> ids;
        for (const LocalServer::Request& request : Server().Requests({}))
            ids.push_back(request.protocolID);
        Server().ForgetRequests();
        return ids;
    }
};
} // namespace

TEST_F(TimeManagerRefreshTest, AsksAgainAfterTenMinutesAndBearsAFailureInSilence)
{
    TimeManager& clock = TimeMgr();
    const DateTime longAgo(2001, 1, 1);
    clock.SetServerTime(longAgo);
    Server().Spoil(HeaderIDs::SERVER_TIME, Fault::Refuse(CommonCBData::FAIL));
    for (const float seconds : {598.f, 2.f})
    {
        App().Step(seconds);
        clock.ServerTime();
        clock.ServerTime();
        WaitAnswered(1);
        EXPECT_EQ(Server().Requests(HeaderIDs::SERVER_TIME).size(), seconds > 2 ? 0u : 1u);
    }
    EXPECT_EQ(PopupMgr().GetPopupCount(), 0);

    // When a new day begins, the game asks for the daily reward. The server replies that the player already has it, so
    // no popup opens.
    EditUser().m_LoginRewardTime = longAgo;
    Server().Spoil(HeaderIDs::LOGIN_EVENT_INFO, Fault::Answer(Json::Object({{"InfoResCode", 0}})));
    Server().Spoil(HeaderIDs::CHECK_SESSION, Fault::Refuse(CommonCBData::FAIL));
    App().Step(600);
    EXPECT_EQ(clock.ServerTime().Year(), 2001);
    EXPECT_TRUE(Arrived(HeaderIDs::CHECK_SESSION));
    EXPECT_GT(clock.ServerTime().Year(), 2001);
    WaitAnswered(1);
    EXPECT_EQ(PopupMgr().GetPopupCount(), 0);
}

TEST_F(TimeManagerRefreshTest, ASyncChecksSessionTimeAndMarchesInTurn)
{
    using namespace HeaderIDs;
    TimeMgr().SetServerTime(DateTime(2001, 1, 1));
    TimeMgr().SyncServerData(true);
    EXPECT_THAT(AskedWithin(7), ElementsAre(CHECK_SESSION, SERVER_TIME, KINGDOM_ACTION_CHECK));
    EXPECT_GT(TimeMgr().ServerTime().Year(), 2001);
    TimeMgr().SyncServerData(false);
    EXPECT_THAT(AskedWithin(1), ElementsAre(CHECK_SESSION, SERVER_TIME));

    Server().Spoil(CHECK_SESSION, Fault::Refuse(CommonCBData::SESSION_TIMEOUT));
    TimeMgr().SyncServerData(true);
    EXPECT_THAT(AskedWithin(7), ElementsAre(CHECK_SESSION));
    EXPECT_TRUE(PopupMgr().HasPopup());
}

TEST_F(TimeManagerRefreshTest, WhoComesBackBeforeHisLineIsBroughtUpToDateWithoutAWord)
{
    using namespace HeaderIDs;
    Server().Spoil(CHECK_SESSION, Fault::Drop());
    TimeMgr().SyncServerData(true);
    EXPECT_THAT(AskedWithin(4), ElementsAre(CHECK_SESSION));
    EXPECT_FALSE(PopupMgr().HasPopup());

    // The player may have been away overnight, so the game must also ask for the new day's attendance book.
    EditUser().m_LoginRewardTime = Server().Now().AddDays(-1);
    Server().Spoil(LOGIN_EVENT_INFO, Fault::Answer(Json::Object({{"InfoResCode", 0}})));
    EXPECT_THAT(AskedWithin(9), IsSupersetOf({CHECK_SESSION, SERVER_TIME, LOGIN_EVENT_INFO, KINGDOM_ACTION_CHECK}));
}

TEST_F(TimeManagerRefreshTest, AFailedUpdateIsTriedAgainInSilenceAndOneAtATime)
{
    using namespace HeaderIDs;
    for (int failures = 0; failures < 2; ++failures)
    {
        Server().Spoil(SERVER_TIME, Fault::Refuse(CommonCBData::FAIL));
        TimeMgr().UpdateServerTime(true);
        TimeMgr().UpdateServerTime(false);
        EXPECT_THAT(AskedWithin(3), ElementsAre(SERVER_TIME)) << "the second call is a duplicate";
    }
    Server().Spoil(KINGDOM_ACTION_CHECK, Fault::Refuse(CommonCBData::FAIL));
    EXPECT_THAT(AskedWithin(4), ElementsAre(SERVER_TIME, KINGDOM_ACTION_CHECK));
    EXPECT_THAT(AskedWithin(12), ElementsAre(SERVER_TIME, KINGDOM_ACTION_CHECK));
    EXPECT_FALSE(PopupMgr().HasPopup());
}
