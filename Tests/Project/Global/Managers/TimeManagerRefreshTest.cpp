#include "Project/Global/Managers/PopupManager/PopupManager.h"
#include "Project/Global/Managers/Time/TimeManager.h"
#include "Tests/Support/ServerTest.h"

namespace
{
struct TimeManagerRefreshTest : ServerTest
{
    TimeManagerRefreshTest()
    {
        StartInEmptyScene();
        LogInAsGuest();
        Server().ForgetRequests();
    }
};
} // namespace

TEST_F(TimeManagerRefreshTest, AsksAgainAfterTenMinutesAndBearsAFailureInSilence)
{
    TimeManager& clock = Gl().TimeMgr();
    const DateTime longAgo(2001, 1, 1);
    clock.SetServerTime(longAgo);
    Server().Spoil(HeaderIDs::SERVER_TIME, Fault::Refuse(99));
    for (const float seconds : {598.f, 2.f})
    {
        App().Step(seconds);
        clock.ServerTime();
        clock.ServerTime();
        App().StepFor(1);
        EXPECT_EQ(Server().Requests(HeaderIDs::SERVER_TIME).size(), seconds > 2 ? 0u : 1u);
    }
    EXPECT_EQ(Gl().PopupMgr().GetPopupCount(), 0);

    App().Step(600);
    EXPECT_EQ(clock.ServerTime().Year(), 2001);
    EXPECT_TRUE(Arrived(HeaderIDs::CHECK_SESSION));
    EXPECT_GT(clock.ServerTime().Year(), 2001);
}
