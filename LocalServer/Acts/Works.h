// What a construction, a research and a drill have in common.
#pragma once

#include "LocalServer/Turn.h"

namespace LocalServer
{
// The answer to a start.
enum class StartCode
{
    STARTED,
    LACKS_RESOURCES,
    LACKS_CONDITIONS,
    NO_FREE_LINE,
    ALREADY = 5,
    HIGHEST_LEVEL
};

// Diamonds hasten a work. Both ways answer with one of these, and settle what has ended by it. `work` may be none.
namespace HastenCode
{
inline constexpr int DONE = 0;
inline constexpr int LACKS_DIAMONDS = 1;
inline constexpr int NOT_RUNNING = 2;
} // namespace HastenCode

// For the price of the time that is left, less the discount.
int FinishWork(const Seat& seat, Task* work, int64_t discount = 0);
// For a fixed price, by a share of the time that is left.
int ShortenWork(const Seat& seat, Task* work);
} // namespace LocalServer
