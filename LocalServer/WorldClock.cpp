#include "LocalServer/WorldClock.h"

#include <algorithm>

namespace LocalServer
{
DateTime WorldClock::Now()
{
    // If the machine's clock has moved ahead by no more than a week, all of that time counts.
    constexpr int64_t WEEK = 7 * 86400;
    const DateTime gameWasMade(2026, 12, 1);
    const int64_t ticks = m_Machine().AddSeconds(double(m_World.SkippedSeconds)).Ticks();
    const DateTime now(ticks - ticks % TimeSpan::TICKS_PER_SECOND);
    const DateTime last = m_World.LastChange;
    const auto passed = int64_t((now - last).TotalSeconds());
    // Whether the machine's clock was wrong at the world's last change: it showed a date before the game was made.
    const bool wasUnset = !last.IsNone() && last.AddSeconds(-double(m_World.SkippedSeconds)) < gameWasMade;
    // Whether the clock was put back by `Setback` seconds, and has now jumped ahead by at least half of that. Half is
    // enough, since people may correct a clock in steps.
    const bool makesUpForSetback = m_World.Setback > 0 && passed >= m_World.Setback / 2;
    int64_t correction = 0;
    if (passed < 0)
    {
        correction = -passed;
        if (correction > WEEK)
            m_World.Setback = correction;
    }
    else if (passed > WEEK && (wasUnset || makesUpForSetback))
    {
        // The machine's clock was wrong and has been corrected. Don't count the `Setback` seconds by which somebody had
        // put it back. If more than a week is left, count no time at all.
        correction = passed - m_World.Setback <= WEEK ? -std::min(passed, m_World.Setback) : -passed;
        m_World.Setback = std::max<int64_t>(m_World.Setback + correction, 0);
    }
    m_World.SkippedSeconds += correction;
    return now.AddSeconds(double(correction));
}

DateTime WorldClock::Skip(TimeSpan span)
{
    // Call `Now` before changing `SkippedSeconds`. Otherwise, `Now` could take the skip for an error of the machine's
    // clock, and undo it.
    const DateTime now = Now();
    const auto seconds = int64_t(span.TotalSeconds());
    m_World.SkippedSeconds += seconds;
    return now.AddSeconds(double(seconds));
}
} // namespace LocalServer
