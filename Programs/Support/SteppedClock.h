#pragma once

#include "Engine/Core/DateTime.h"

#include <atomic>
#include <memory>

// The local server's clock for runs whose frames are stepped by hand, in tests and ./look. It starts at a fixed date
// and counts the real time of the frames. So the same time passes for client and server, and every run has the same
// date.
class SteppedClock
{
public:
    // Counts the frames of the running application. With the next application the clock continues where it stopped.
    void Follow() const;
    // Can be called on any thread. Copies share one time.
    DateTime operator()() const;

private:
    std::shared_ptr<std::atomic<double>> m_Seconds = std::make_shared<std::atomic<double>>();
};
