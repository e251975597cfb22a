// Functions that speed up a running construction, research, drill or healing for diamonds. They return false, and
// change nothing, if the lord has too few.
#pragma once

#include "LocalServer/Turn.h"

namespace LocalServer
{
// Finishes the task and applies its result at once. The price depends on the time that is left. `discount` is in
// diamonds.
bool FinishWork(const Seat& seat, Task& work, int64_t discount = 0);
// Reduces the remaining time by a fixed percentage, for a fixed price.
bool ShortenWork(const Seat& seat, Task& work);
} // namespace LocalServer
