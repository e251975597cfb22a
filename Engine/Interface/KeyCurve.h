#pragma once

#include <vector>

// A smooth curve through the points in `keys`, which are sorted by time. Before the first point and after the last one,
// the value stays the same.
struct KeyCurve
{
    struct Point
    {
        float time = 0;
        float value = 0;
        // At a smooth point, the curve's slope is the mean of the slopes to both neighbours. At any other point, and at
        // the first and the last one, the curve is flat.
        bool smooth = false;
    };

    std::vector<Point> keys;

    float At(float time) const;
};
