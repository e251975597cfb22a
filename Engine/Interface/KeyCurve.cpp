#include "Engine/Interface/KeyCurve.h"

#include <algorithm>

namespace
{
float Slope(const KeyCurve::Point& from, const KeyCurve::Point& to)
{
    return to.time > from.time ? (to.value - from.value) / (to.time - from.time) : 0;
}

float SlopeAt(const std::vector<KeyCurve::Point>& keys, size_t index)
{
    if (!keys[index].smooth || index == 0 || index + 1 == keys.size())
        return 0;
    return (Slope(keys[index - 1], keys[index]) + Slope(keys[index], keys[index + 1])) / 2;
}
} // namespace

float KeyCurve::At(float time) const
{
    if (keys.empty())
        return 0;
    const size_t next = std::ranges::upper_bound(keys, time, {}, &Point::time) - keys.begin();
    if (next == 0)
        return keys.front().value;
    if (next == keys.size())
        return keys.back().value;

    // The cubic curve through both keys, with their slopes.
    const Point& from = keys[next - 1];
    const Point& to = keys[next];
    const float span = to.time - from.time;
    const float t = (time - from.time) / span;
    const float bend = (1 - t) * SlopeAt(keys, next - 1) - t * SlopeAt(keys, next);
    return from.value + (to.value - from.value) * t * t * (3 - 2 * t) + span * t * (1 - t) * bend;
}
