#pragma once

// The seconds for which the application had no frames, since it was paused or the machine slept. Its own clocks leave
// them out; a clock that must agree with the world outside adds them.
struct TimeAway
{
    double seconds = 0;
};
