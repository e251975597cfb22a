#include "Engine/Core/TimeSpan.h"

#include "Engine/Core/Numbers.h"

TimeSpan TimeSpan::FromSeconds(double seconds)
{
    // Whole seconds are multiplied as integers: a double would lose ticks of a long span.
    const int64_t whole = ToLong(seconds);
    int64_t ticks = 0;
    if (__builtin_mul_overflow(whole, TICKS_PER_SECOND, &ticks))
        return TimeSpan(whole < 0 ? INT64_MIN : INT64_MAX);
    return TimeSpan(ticks) + TimeSpan(RoundToLong((seconds - double(whole)) * TICKS_PER_SECOND));
}

TimeSpan TimeSpan::operator+(TimeSpan other) const
{
    int64_t sum = 0;
    if (__builtin_add_overflow(m_Ticks, other.m_Ticks, &sum))
        return TimeSpan(other.m_Ticks < 0 ? INT64_MIN : INT64_MAX);
    return TimeSpan(sum);
}

TimeSpan TimeSpan::operator-(TimeSpan other) const
{
    int64_t difference = 0;
    if (__builtin_sub_overflow(m_Ticks, other.m_Ticks, &difference))
        return TimeSpan(other.m_Ticks < 0 ? INT64_MAX : INT64_MIN);
    return TimeSpan(difference);
}
