// A date and a time of day without a time zone, in ticks of 100 ns since 0001-01-01. DateTime(), which is tick 0, means
// "no date". Sums and differences are clamped between tick 0 and the end of the year 9999.
#pragma once

#include "Engine/Core/TimeSpan.h"

#include <iosfwd>
#include <optional>
#include <string>
#include <string_view>

class DateTime
{
public:
    static constexpr int64_t MAX_TICKS = 3'652'059 * TimeSpan::TICKS_PER_DAY - 1;
    static constexpr std::string_view STANDARD_PATTERN = "yyyy-MM-dd HH:mm:ss";

    constexpr DateTime() = default;
    constexpr explicit DateTime(int64_t ticks) : m_Ticks(ticks < 0 ? 0 : ticks > MAX_TICKS ? MAX_TICKS : ticks) {}
    // A day, hour, minute or second beyond its range runs over into the next larger unit.
    DateTime(int year, int month, int day, int hour = 0, int minute = 0, int second = 0);

    static constexpr DateTime MaxValue() { return DateTime(MAX_TICKS); }
    static DateTime FromUnixSeconds(double seconds) { return DateTime(1970, 1, 1).AddSeconds(seconds); }
    static int DaysInMonth(int year, int month);

    // Patterns are made of yyyy, yy, MM, M, dd, d, HH, H, mm and ss; any other character stands for itself. The
    // text must fit exactly and name a real date. Without a date in the pattern the day is 0001-01-01.
    static std::optional<DateTime> Parse(std::string_view text, std::string_view pattern = STANDARD_PATTERN);
    std::string ToString(std::string_view pattern = STANDARD_PATTERN) const;

    constexpr int64_t Ticks() const { return m_Ticks; }
    constexpr bool IsNone() const { return m_Ticks == 0; }

    int Year() const;
    int Month() const;
    int Day() const;
    int Hour() const { return TimeOfDay().Hours(); }
    int Minute() const { return TimeOfDay().Minutes(); }
    int Second() const { return TimeOfDay().Seconds(); }
    // 0 is Sunday.
    int DayOfWeek() const { return (TimeSpan(m_Ticks).Days() + 1) % 7; }

    // The midnight at which this day began.
    DateTime Date() const { return *this - TimeOfDay(); }
    TimeSpan TimeOfDay() const { return TimeSpan(m_Ticks % TimeSpan::TICKS_PER_DAY); }
    bool IsSameDay(DateTime other) const { return Date() == other.Date(); }

    DateTime AddSeconds(double seconds) const { return *this + TimeSpan::FromSeconds(seconds); }
    DateTime AddMinutes(double minutes) const { return *this + TimeSpan::FromMinutes(minutes); }
    DateTime AddHours(double hours) const { return *this + TimeSpan::FromHours(hours); }
    DateTime AddDays(double days) const { return *this + TimeSpan::FromDays(days); }
    // If the new month is too short for the day, the result is the month's last day.
    DateTime AddMonths(int64_t months) const;

    DateTime operator+(TimeSpan span) const { return DateTime((TimeSpan(m_Ticks) + span).Ticks()); }
    DateTime operator-(TimeSpan span) const { return *this + -span; }
    TimeSpan operator-(DateTime other) const { return TimeSpan(m_Ticks - other.m_Ticks); }
    auto operator<=>(const DateTime&) const = default;

private:
    int64_t m_Ticks = 0;
};

std::ostream& operator<<(std::ostream& stream, DateTime time);
