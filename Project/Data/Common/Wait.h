#pragma once

#include <cstdint>

// What is left of a wait that has come so far, in whole seconds. Prices follow from it, so it stays in single
// precision.
int64_t SecondsLeft(float progress, int64_t seconds);
