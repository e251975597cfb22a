#pragma once

#include <optional>

// Measures real time, whatever the game's time scale, and hands it out in whole milliseconds.
class RealTimeDeltaCalc
{
public:
    void Reset() { *this = {}; }
    void StartCalc();
    // The seconds since the last call; the first gives 0. What is left of a millisecond comes with a later call.
    float UpdateRealTimeDelta();

private:
    // The real time up to which everything has been handed out.
    std::optional<double> m_HandedOut;
};
