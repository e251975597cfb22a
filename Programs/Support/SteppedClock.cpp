#include "Programs/Support/SteppedClock.h"

#include "Engine/Scene/Application.h"

void SteppedClock::Follow() const
{
    App().OnInput.Add([seconds = m_Seconds] { *seconds += App().Time().Delta(Clock::Real); });
}

DateTime SteppedClock::operator()() const
{
    // A Wednesday morning, far from the turn of a day or a week.
    return DateTime(2026, 4, 15, 10).AddSeconds(*m_Seconds);
}
