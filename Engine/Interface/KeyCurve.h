#pragma once

#include <vector>

// A smooth curve through keys, which are in the order of their times. Before the first key and after the last one the
// value stays the same.
struct KeyCurve
{
    struct Point
    {
        float time = 0;
        float value = 0;
        // At a smooth key, the curve's slope is the mean of the slopes to both neighbours. At any other key, and at the
        // first and the last one, the curve is flat.
        bool smooth = false;
    };

    std::vector<Point> keys;

    float At(float time) const;
};
