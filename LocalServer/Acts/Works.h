// Diamonds hasten a construction, a research or a drill. Both answer with the request's own code, and settle what has
// ended by it. `work` may be none.
#pragma once

#include "LocalServer/Turn.h"

namespace LocalServer
{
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
