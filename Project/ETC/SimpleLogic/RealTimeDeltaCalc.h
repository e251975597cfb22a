#pragma once

#include <optional>

// Measures real time, which doesn't depend on the game's time scale, in steps of whole milliseconds.
class RealTimeDeltaCalc
{
public:
    void Reset() { *this = {}; }
    void StartCalc();
    // The seconds since the last call or `StartCalc`, rounded to milliseconds; 0 if there was neither. The next call
    // makes up for the rounding.
    float UpdateRealTimeDelta();

private:
    // The start time plus all the seconds that `UpdateRealTimeDelta` has returned so far.
    std::optional<double> m_HandedOut;
};
