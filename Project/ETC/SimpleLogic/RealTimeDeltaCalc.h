#pragma once

#include <optional>

// Measures real time, which doesn't depend on the game's time scale, in steps of whole milliseconds.
class RealTimeDeltaCalc
{
public:
    void Reset() { *this = {}; }
    void StartCalc();
    // The seconds since the last call, rounded to milliseconds, or 0 at the first call. The next call makes up for the
    // rounding.
    float UpdateRealTimeDelta();

private:
    // `UpdateRealTimeDelta` has measured the real time up to this moment. Empty before its first call.
    std::optional<double> m_HandedOut;
};
