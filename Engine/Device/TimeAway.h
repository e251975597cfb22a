#pragma once

// The total time for which the application was paused or the machine slept. The application's own clocks leave out this
// time. A clock that must match the real time adds it.
struct TimeAway
{
    double seconds = 0;
};
