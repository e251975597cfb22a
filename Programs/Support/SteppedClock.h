#pragma once

#include "Engine/Core/DateTime.h"

#include <atomic>
#include <memory>

// The local server's clock where frames are stepped by hand, in tests and ./look. From a fixed date it counts the real
// time of the frames, so that client and server see the same time pass, and every run sees the same day.
class SteppedClock
{
public:
    // Counts the frames of the running application. With the next application it goes on from where it stood.
    void Follow() const;
    // On any thread. Copies tell the same time.
    DateTime operator()() const;

private:
    std::shared_ptr<std::atomic<double>> m_Seconds = std::make_shared<std::atomic<double>>();
};
