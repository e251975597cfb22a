#pragma once

// How many seconds the application has had no frames, because it was paused or the machine slept. The application's own
// clocks don't count this time; a clock that must match the real time adds it.
struct TimeAway
{
    double seconds = 0;
};
