#pragma once
// Sums of the server's 64-bit counts. Instead of overflowing, they stop at the limits of the type.

#include <cstdint>

inline int64_t SaturatedSum(int64_t a, int64_t b)
{
    int64_t sum;
    return __builtin_add_overflow(a, b, &sum) ? (b > 0 ? INT64_MAX : INT64_MIN) : sum;
}

inline int64_t SaturatedDifference(int64_t a, int64_t b)
{
    int64_t difference;
    return __builtin_sub_overflow(a, b, &difference) ? (b < 0 ? INT64_MAX : INT64_MIN) : difference;
}
