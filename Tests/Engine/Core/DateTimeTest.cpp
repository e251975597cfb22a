#include "Engine/Core/DateTime.h"

#include <gtest/gtest.h>

TEST(DateTime, CountsTicksFromTheYearOne)
{
    EXPECT_EQ(DateTime().ToString(), "0001-01-01 00:00:00");
    EXPECT_EQ(DateTime::FromUnixSeconds(0).Ticks(), 621'355'968'000'000'000);
    EXPECT_EQ(DateTime::FromUnixSeconds(1'700'000'000), DateTime(2023, 11, 14, 22, 13, 20));
    EXPECT_EQ(DateTime(2024, 2, 29).DayOfWeek(), 4);
    EXPECT_EQ(DateTime(2024, 3, 5, 7, 8, 9).ToString("dd.MM.yy H:mm:ss"), "05.03.24 7:08:09");
    EXPECT_TRUE(DateTime(2024, 3, 5).IsSameDay(DateTime(2024, 3, 5, 23, 59, 59)));
    EXPECT_FALSE(DateTime(2024, 3, 5).IsSameDay(DateTime(2024, 3, 5).AddSeconds(-0.001)));
}

TEST(DateTime, ParsesExactly)
{
    EXPECT_EQ(DateTime::Parse("2020-02-29 03:04:05"), DateTime(2020, 2, 29, 3, 4, 5));
    EXPECT_EQ(DateTime::Parse("20201231235958", "yyyyMMddHHmmss"), DateTime(2020, 12, 31, 23, 59, 58));
    EXPECT_EQ(DateTime::Parse("9:30:00", "H:mm:ss"), DateTime().AddHours(9.5));
    EXPECT_EQ(DateTime::Parse("19:30:00", "H:mm:ss"), DateTime().AddHours(19.5));
    for (const char* text : {"", "2020-1-2 03:04:05", "2021-02-29 00:00:00", "2020-01-01 24:00:00", "2020-01-01",
                             "0000-00-00 00:00:00", "2020-01-01 00:00:00 ", "2020/01/01 00:00:00"})
        EXPECT_EQ(DateTime::Parse(text), std::nullopt) << text;
}

TEST(DateTime, SumsKeepToTheCalendarAndItsEnds)
{
    EXPECT_EQ(DateTime(2024, 1, 31, 6).AddMonths(1), DateTime(2024, 2, 29, 6));
    EXPECT_EQ(DateTime(2024, 1, 1).AddSeconds(1e30).ToString(), "9999-12-31 23:59:59");
    EXPECT_TRUE(DateTime().AddHours(-9).IsNone());
    EXPECT_TRUE(DateTime(1, 2, 1).AddMonths(-2).IsNone());

    const TimeSpan span = DateTime(2024, 1, 1) - DateTime(2024, 1, 3, 4, 5, 6);
    EXPECT_EQ(std::tuple(span.Days(), span.Hours(), span.Minutes(), span.Seconds()), std::tuple(-2, -4, -5, -6));
    EXPECT_EQ(TimeSpan::FromSeconds(922'337'203'685).Ticks(), 9'223'372'036'850'000'000);
    EXPECT_EQ((TimeSpan(INT64_MAX) + TimeSpan(1)).Ticks(), INT64_MAX);
    EXPECT_EQ((-TimeSpan(INT64_MIN)).Ticks(), INT64_MAX);
}
