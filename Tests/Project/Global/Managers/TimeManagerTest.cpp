#include "Project/Global/Managers/Time/TimeManager.h"

#include "Engine/Device/TimeAway.h"
#include "Tests/Support/AppTest.h"

namespace
{
constexpr double HOUR = 3600;

struct TimeManagerTest : AppTest
{
    static TimeManager& Clock() { return TimeMgr(); }
};
} // namespace

TEST_F(TimeManagerTest, RunsOnRealTimeFromWhatTheServerTold)
{
    const DateTime told(2024, 2, 29, 23, 59, 0);
    Clock().SetServerTime(told);
    App().Time().SetScale(0);
    App().Device().SetLocalNow(DateTime(1999, 1, 1));
    App().Step(30);
    App().Single<TimeAway>().seconds += 60;
    EXPECT_EQ(Clock().ServerTime(), DateTime(2024, 3, 1, 0, 0, 30));
    EXPECT_EQ(Clock().ParseExactTime("9:05:00"), DateTime(2024, 2, 29, 9, 5, 0));

    EXPECT_FLOAT_EQ(Clock().GetTimeProgressValue(told, 360), 0.25f);
    EXPECT_EQ(Clock().GetTimeProgressValue(told, 90), 1);
    EXPECT_EQ(Clock().GetTimeProgressValue(told.AddDays(1), 90), 0);
    EXPECT_EQ(Clock().GetTimeProgressValue(told.AddDays(1), 0), 1);
    EXPECT_EQ(TimeManager::GetTimeSpan(INT64_MAX).Ticks() / TimeSpan::TICKS_PER_SECOND, 922'337'203'685);
}

TEST_F(TimeManagerTest, UntilTheServerSendsItsTimeItIsWorkedOutFromTheDevices)
{
    App().Device().utcOffset = TimeSpan::FromHours(-5);
    App().Device().SetLocalNow(DateTime(2024, 3, 1, 20, 0, 0));
    EXPECT_EQ(Clock().ServerTime(), DateTime(2024, 3, 2, 10, 0, 0));
}

TEST_F(TimeManagerTest, OnlyABadTextWarns)
{
    EXPECT_TRUE(TimeManager::ParseExact("").IsNone());
    EXPECT_TRUE(TimeManager::ParseExact("0000-00-00 00:00:00").IsNone());
    EXPECT_TRUE(TimeManager::ParseExact("2020-1-2 03:04:05").IsNone());
    EXPECT_EQ(TimeManager::ParseExactOneStore("20200102030405"), TimeManager::ParseExact("2020-01-02 03:04:05"));
    EXPECT_THAT(TakeWarnings(),
                testing::ElementsAre("TimeManager::ParseExact DateTime.ParseExact Error!!! : 2020-1-2 03:04:05"));
}

TEST_F(TimeManagerTest, WritesInTheDevicesZoneAndDateOrder)
{
    const DateTime time(2024, 3, 2, 5, 0, 0);
    App().Device().utcOffset = TimeSpan::FromHours(1);
    for (const auto& [pattern, text] : {std::pair("d/M/yyyy", "01-03-2024 21:00:00"),
                                        {"M/d/yy", "03-01-2024 21:00:00"},
                                        {"y. M. d.", "2024-03-01 21:00:00"},
                                        {"dd.dd", "2024-03-01 21:00:00"},
                                        {"", "2024-03-01 21:00:00"}})
    {
        App().Device().datePattern = pattern;
        Restart();
        EXPECT_EQ(Clock().DateTimeToString(GLEnum::DateFormatUIType::DateTime, time), text) << pattern;
    }
    EXPECT_EQ(Clock().DateTimeToString(GLEnum::DateFormatUIType::ShortDate, time), "24.03.01");
    EXPECT_EQ(Clock().DateTimeToString(GLEnum::DateFormatUIType::None, time), "");
    EXPECT_EQ(Clock().TimeZoneDiff(), "16:00");
    EXPECT_TRUE(Clock().DateDayDiff(time, time.AddHours(3)));
    EXPECT_FALSE(TimeManager::DateDayDiffByServerDate(time, time.AddHours(3)));
}

TEST_F(TimeManagerTest, ADailyEventIsFoundAcrossMidnightAndTheMonthsEnd)
{
    const struct
    {
        int startHour, hours;
        DateTime now;
        double hoursLeft;
        DateTime end;
    } cases[] = {
        {10, 2, {2024, 3, 5, 9}, 1, {2024, 3, 5, 12}},   {10, 2, {2024, 3, 5, 11}, -1, {2024, 3, 5, 12}},
        {10, 2, {2024, 3, 5, 13}, 21, {2024, 3, 5, 12}}, {22, 4, {2024, 3, 5, 1}, -3, {2024, 3, 5, 2}},
        {22, 4, {2024, 3, 5, 21}, 1, {2024, 3, 6, 2}},   {22, 4, {2024, 3, 31, 1}, -3, {2024, 3, 31, 2}},
        {22, 4, {2024, 3, 31, 23}, -1, {2024, 4, 1, 2}}, {0, 2, {2024, 4, 1, 1}, -1, {2024, 4, 1, 2}},
    };
    for (const auto& [startHour, hours, now, hoursLeft, end] : cases)
    {
        Clock().SetServerTime(now);
        const DateTime start = DateTime().AddHours(startHour);
        EXPECT_EQ(Clock().GetEventRemainTime(start, hours * HOUR).TotalHours(), hoursLeft) << now;
        EXPECT_EQ(Clock().GetEventCompleteTime(start, hours * HOUR), end) << now;
    }
    EXPECT_EQ(Clock().GetEventRemainTime(DateTime(2024, 3, 30, 1), HOUR).TotalHours(), -48);
}
