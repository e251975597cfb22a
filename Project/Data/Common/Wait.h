#pragma once

#include <cstdint>

// How many seconds of a wait are left, rounded up. `progress` is from 0 to 1, and `seconds` is the length of the whole
// wait. Keep the calculation in single precision: a more exact result would change the prices that depend on it.
int64_t SecondsLeft(float progress, int64_t seconds);
