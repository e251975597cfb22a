#include "Engine/Draw/Noise.h"

#include <cmath>
#include <cstdint>

namespace
{
// The gradient at a grid corner is one of the four diagonals, chosen by a hash of the corner.
float FromCorner(int cornerX, int cornerY, float x, float y)
{
    uint32_t hash = uint32_t(cornerX) * 0x9E3779B1u ^ uint32_t(cornerY) * 0x85EBCA77u;
    hash = (hash ^ hash >> 15) * 0xC2B2AE3Du;
    const float dx = x - float(cornerX), dy = y - float(cornerY);
    return (hash >> 31 ? dx : -dx) + (hash >> 30 & 1 ? dy : -dy);
}

float Smooth(float t)
{
    return t * t * t * (t * (t * 6 - 15) + 10);
}
} // namespace

float GradientNoise(float x, float y)
{
    const int left = int(std::floor(x)), bottom = int(std::floor(y));
    const auto along = [&](int row)
    { return std::lerp(FromCorner(left, row, x, y), FromCorner(left + 1, row, x, y), Smooth(x - float(left))); };
    return 0.5f + 0.5f * std::lerp(along(bottom), along(bottom + 1), Smooth(y - float(bottom)));
}
