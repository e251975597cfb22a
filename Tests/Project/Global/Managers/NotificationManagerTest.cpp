#include "Project/Global/Managers/Notification/INotificationManager.h"

#include "Project/Data/Building/BuildingData.h"
#include "Project/Data/ConfigData.h"
#include "Project/Data/DM.h"
#include "Project/Global/Managers/Time/TimeManager.h"
#include "Tests/Support/GameTables.h"
#include "Tests/Support/HoldingTest.h"
#include "Tests/Support/ScriptedServices.h"

using enum GLEnum::CompleteType;
using testing::ElementsAre;
using testing::IsEmpty;

namespace
{
constexpr int64_t DAY = 24 * 3600;
constexpr int CASTLE = int(GLEnum::BuildingType::Castle);
constexpr char TOWN[] = "\"Luoyang\"";
constexpr char NO_MORE[] = R"({"NotifyVariable": -1})";

class NotificationManagerTest : public HoldingTest
{
protected:
    NotificationManagerTest() { Prepare(); }

    void Prepare()
    {
        ChooseServer();
        m_Device = &InstallService<ScriptedNotifications>();
        LoadGameTables({CodeTable::Format, CodeTable::Building, CodeTable::Tech, CodeTable::ArmUnit});
        TimeMgr().SetServerTime(NOON);
    }

    static void Begin(GLEnum::CompleteType kind, int64_t seconds)
    {
        NotifyMgr().SetActionTime(kind, kind == Building ? CASTLE : 1, TOWN, NOON, seconds);
    }

    // "ID in SECONDS" for each completion that the device would announce. The later reminders of a completion are left
    // out.
    std::vector<std::string> Announced() const
    {
        EXPECT_EQ(m_Device->scheduled.size() % 5, 0u);
        std::vector<std::string> announced;
        for (const auto& [id, message] : m_Device->scheduled)
            if (message.delaySeconds < DAY - 600)
                announced.push_back(Format("{0} in {1}", id, message.delaySeconds));
        return announced;
    }

    std::vector<int> AskedFor()
    {
        std::vector<int> kinds;
        for (const LocalServer::Request& request : Server().Requests(HeaderIDs::NOTIFYINFO))
            kinds.push_back(request.fields.GetInt("NotifyType"));
        return kinds;
    }

    ScriptedNotifications* m_Device = nullptr;
};
} // namespace

TEST_F(NotificationManagerTest, TheEarliestOfEachKindIsScheduledWithItsReminders)
{
    Config().NotifySoundOn.Set(false);
    Begin(Building, 600);
    Begin(Building, 900);
    NotifyMgr().SetActionTime(Building, CASTLE, "\"Another\"", "2026-01-01 12:10:00");
    std::vector<int64_t> delays;
    for (const auto& [id, message] : m_Device->scheduled)
        delays.push_back(message.delaySeconds - 600);
    EXPECT_THAT(delays, ElementsAre(0, DAY, 3 * DAY, 20 * DAY, 60 * DAY));
    const Notifications::Message message = m_Device->scheduled.at(4);
    EXPECT_EQ(message.title, "Construction Finished");
    EXPECT_EQ(message.text, Format("My lord, '{0}' in 'Luoyang' has been built.",
                                   DM::Inst().GetBuildingData(GLEnum::BuildingType::Castle)->Name()));
    EXPECT_FALSE(message.sound);
    EXPECT_TRUE(message.vibrate);

    Begin(Research, 300);
    Begin(ArmUnitDrill, 200);
    Begin(ArmUnitDrill, -5);
    Begin(HeroAction, 100);
    Begin(GLEnum::CompleteType(-1), 100);
    Begin(GLEnum::CompleteType(4), 100);
    EXPECT_THAT(Announced(), ElementsAre("0 in 600", "10000 in 300", "20000 in 200"));
}

TEST_F(NotificationManagerTest, StartingShorteningAndCancellingMoveIt)
{
    Begin(Building, 900);
    Begin(Building, 600);
    EXPECT_THAT(Announced(), ElementsAre("5 in 600"));
    NotifyMgr().ResetActionTime(NOON, 600, Building, CASTLE, TOWN, "2026-01-01 12:01:00");
    EXPECT_THAT(Announced(), ElementsAre("10 in 60"));
    NotifyMgr().RemoveActionTime(Building, NOON, 60);
    EXPECT_THAT(Announced(), ElementsAre("15 in 900"));
    EXPECT_EQ(Config().NotifyTime(Building).Get(), "2026-01-01 12:15:00");
    NotifyMgr().RemoveActionTime(Building, NOON, 900);
    EXPECT_THAT(m_Device->scheduled, IsEmpty());
    EXPECT_EQ(Config().NotifyTime(Building).Get(), "");
}

TEST_F(NotificationManagerTest, ItFollowsTheRepliesAboutATask)
{
    const auto land = GLEnum::TerritoryLandIndex(0);
    const Call start = CALL(StartConstruction(land, GLEnum::BuildingType::Castle, callBack));
    const std::string started =
        Timed(R"({"BuildingType": 2, "BuildingStatus": 0, "BuildStartTime": "@0", "BuildReqTime": 900})");
    Enter(R"({"LandList": [{"LandID": 0, "BuildingType": 2, "BuildingLevel": 3}]})").m_NameValue = "\"1001\"";
    const auto text = [&] { return m_Device->scheduled.empty() ? "" : m_Device->scheduled.begin()->second.text; };

    Play(HeaderIDs::START_CONST, start, started);
    EXPECT_THAT(text(), testing::HasSubstr("'1001'")) << "a name of digits is no format's ID";
    Play(HeaderIDs::REDUCE_CONST, CALL(ReduceConstruction(land, NOON, 900, callBack)),
         Timed(R"({"NotifyVariable": 2, "NotifyTerritoryNameValue": "\"Xu\"", "NotifyEndTime": "@300"})"));
    EXPECT_THAT(text(), testing::HasSubstr("'Xu'"));
    Play(HeaderIDs::CANCEL_CONST, CALL(CancelConstruction(land, NOON, 300, callBack)), R"({"NotifyVariable": -1})");
    EXPECT_EQ(text(), "");

    Play(HeaderIDs::START_CONST, start, started);
    EXPECT_NE(text(), "");
    Play(HeaderIDs::IMMEDIATE_CONST, CALL(ImmediateConstruction(land, NOON, 900, callBack)),
         R"({"NotifyVariable": -1})");
    EXPECT_EQ(text(), "");
}

TEST_F(NotificationManagerTest, ALordsRunningTasksAreScheduledAtTheSignInAndGoWhenTheyAreDone)
{
    StartAs("veteran");
    LogInAsGuest();
    TimeMgr().SetServerTime(Server().Now());
    ASSERT_EQ(ASK(UserInfo(callBack))->ResCode, 0);
    EXPECT_EQ(m_Device->scheduled.size(), 15u) << "he builds, studies and drills";

    Skip(TimeSpan::FromDays(30));
    WaitAnswered(5);
    EXPECT_THAT(AskedFor(), ElementsAre(0, 1, 2));
    EXPECT_THAT(m_Device->scheduled, IsEmpty());
}

TEST_F(NotificationManagerTest, IDsWrapInsideTheirKind)
{
    Config().NotifyNo(Building).Set(9995);
    NotifyMgr().ClearNotifyData();
    Begin(Research, 900);
    Begin(Building, 600);
    Begin(Building, 300);
    Begin(Building, 100);
    EXPECT_THAT(Announced(), ElementsAre("5 in 100", "10000 in 900"));
}

TEST_F(NotificationManagerTest, WhenOneHasPassedTheServerIsAskedForTheNextUntilItFails)
{
    Begin(Building, 5);
    Begin(Research, 5);
    NotifyMgr().InitNotifyData();
    AnswerWith(HeaderIDs::NOTIFYINFO, Format(R"({{"NotifyVariable": {0}, "NotifyTerritoryName": "\"Xuchang\"",
                           "NotifyEndTime": "2026-01-01 12:00:20"}})",
                                             CASTLE));
    AnswerWith(HeaderIDs::NOTIFYINFO, NO_MORE);
    WaitAnswered(4.5f);
    EXPECT_THAT(AskedFor(), IsEmpty());
    WaitAnswered(3);
    EXPECT_THAT(AskedFor(), ElementsAre(0, 1));
    ASSERT_EQ(m_Device->scheduled.size(), 5u);
    EXPECT_THAT(m_Device->scheduled.at(5).text, testing::HasSubstr("'Xuchang'"));

    Server().Spoil(HeaderIDs::NOTIFYINFO, Fault::Refuse(CommonCBData::FAIL));
    WaitAnswered(30);
    EXPECT_THAT(AskedFor(), ElementsAre(0, 1, 0));
}

TEST_F(NotificationManagerTest, SwitchingOffCancelsAllAndSwitchingOnAsksAnew)
{
    Begin(Building, 600);
    Begin(ArmUnitDrill, 600);
    Config().NotifyAlarmOn.Set(false);
    NotifyMgr().UpdateNotifySetting();
    Begin(Research, 600);
    EXPECT_THAT(m_Device->scheduled, IsEmpty());

    Config().NotifyAlarmOn.Set(true);
    AnswerWith(HeaderIDs::NOTIFYINFO, NO_MORE, 2);
    AnswerWith(HeaderIDs::NOTIFYINFO, R"({"NotifyVariable": 1, "NotifyEndTime": "2026-01-01 12:10:00"})");
    NotifyMgr().UpdateNotifySetting();
    WaitAnswered(1);
    EXPECT_THAT(AskedFor(), ElementsAre(0, 1, 2));
    EXPECT_THAT(Announced(), ElementsAre(testing::EndsWith("in 599")));
}

TEST_F(NotificationManagerTest, WhatTheLastRunScheduledIsCancelledInEachPhonesWay)
{
    Begin(Research, 900);
    Begin(Research, 600);
    Step();
    Restart();
    Prepare();
    NotifyMgr().ClearNotifyData();
    EXPECT_THAT(m_Device->calls,
                ElementsAre("Cancel 10005", "Cancel 10006", "Cancel 10007", "Cancel 10008", "Cancel 10009"));
    NotifyMgr().InitNotifyData();
    EXPECT_TRUE(m_Device->isAppActive);
    App().SetPaused(true);
    EXPECT_FALSE(m_Device->isAppActive);
    App().SetPaused(false);

    Begin(Research, 600);
    Step();
    App().Device().platform = Platform::IPhone;
    Restart();
    Prepare();
    NotifyMgr().ClearNotifyData();
    EXPECT_THAT(m_Device->calls, ElementsAre("CancelAll"));
    Begin(Research, 600);
    EXPECT_THAT(Announced(), ElementsAre("10015 in 600"));
    EXPECT_FALSE(m_Device->scheduled.at(10015).vibrate);
}

TEST_F(NotificationManagerTest, WithoutTheServiceNothingIsScheduledOrAsked)
{
    Restart();
    ChooseServer();
    TimeMgr().SetServerTime(NOON);
    Begin(Building, 600);
    NotifyMgr().UpdateNotifySetting();
    WaitAnswered(1);
    EXPECT_FALSE(NotifyMgr().IsNotifySupport());
    EXPECT_EQ(Config().NotifyTime(Building).Get(), "");
    EXPECT_THAT(AskedFor(), IsEmpty());
}
