#pragma once

#include "Engine/Core/DateTime.h"

#include <atomic>
#include <memory>

// A clock for the local server. It starts at the same date in every run, and advances with the game's frames instead of
// the wall clock.
class SteppedClock
{
public:
    // From now on, the clock advances with the frames of the running application. Call this again for each new
    // application.
    void Follow() const;
    // Can be called on any thread. All copies of a clock show the same time.
    DateTime operator()() const;

private:
    std::shared_ptr<std::atomic<double>> m_Seconds = std::make_shared<std::atomic<double>>();
};
