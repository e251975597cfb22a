// A length of time, in ticks of 100 ns. Sums and differences stop at the limits instead of wrapping.
#pragma once

#include <compare>
#include <cstdint>

class TimeSpan
{
public:
    static constexpr int64_t TICKS_PER_MILLISECOND = 10'000;
    static constexpr int64_t TICKS_PER_SECOND = 1000 * TICKS_PER_MILLISECOND;
    static constexpr int64_t TICKS_PER_MINUTE = 60 * TICKS_PER_SECOND;
    static constexpr int64_t TICKS_PER_HOUR = 60 * TICKS_PER_MINUTE;
    static constexpr int64_t TICKS_PER_DAY = 24 * TICKS_PER_HOUR;

    constexpr TimeSpan() = default;
    constexpr explicit TimeSpan(int64_t ticks) : m_Ticks(ticks) {}

    static TimeSpan FromSeconds(double seconds);
    static TimeSpan FromMinutes(double minutes) { return FromSeconds(minutes * 60); }
    static TimeSpan FromHours(double hours) { return FromSeconds(hours * 3600); }
    static TimeSpan FromDays(double days) { return FromSeconds(days * 86400); }

    constexpr int64_t Ticks() const { return m_Ticks; }

    // The parts as a clock shows them; all are negative in a negative span.
    int Days() const { return int(m_Ticks / TICKS_PER_DAY); }
    int Hours() const { return int(m_Ticks / TICKS_PER_HOUR % 24); }
    int Minutes() const { return int(m_Ticks / TICKS_PER_MINUTE % 60); }
    int Seconds() const { return int(m_Ticks / TICKS_PER_SECOND % 60); }

    double TotalDays() const { return double(m_Ticks) / TICKS_PER_DAY; }
    double TotalHours() const { return double(m_Ticks) / TICKS_PER_HOUR; }
    double TotalSeconds() const { return double(m_Ticks) / TICKS_PER_SECOND; }

    TimeSpan operator+(TimeSpan other) const;
    TimeSpan operator-(TimeSpan other) const;
    TimeSpan operator-() const { return TimeSpan() - *this; }
    auto operator<=>(const TimeSpan&) const = default;

private:
    int64_t m_Ticks = 0;
};
