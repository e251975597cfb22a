// Functions that speed up constructions, research and drills, and the result codes of requests for such tasks.
#pragma once

#include "LocalServer/Turn.h"

namespace LocalServer
{
// The code in the reply to a request that starts a construction, research or drill.
enum class StartCode
{
    STARTED,
    LACKS_RESOURCES,
    LACKS_CONDITIONS,
    NO_FREE_LINE,
    ALREADY = 5,
    HIGHEST_LEVEL
};

// The results of `FinishWork` and `ShortenWork`, which speed up a task for diamonds. If `work` is null, they return
// `NOT_RUNNING`.
namespace HastenCode
{
inline constexpr int DONE = 0;
inline constexpr int LACKS_DIAMONDS = 1;
inline constexpr int NOT_RUNNING = 2;
} // namespace HastenCode

// Finishes the task and applies its result at once. The price depends on the time that is left. `discount` is in
// diamonds.
int FinishWork(const Seat& seat, Task* work, int64_t discount = 0);
// Reduces the remaining time by a fixed percentage, for a fixed price.
int ShortenWork(const Seat& seat, Task* work);
} // namespace LocalServer
