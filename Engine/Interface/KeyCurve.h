#pragma once

#include <vector>

// A smooth curve through keys in the order of their times. Before the first key and after the last it stays level.
struct KeyCurve
{
    struct Point
    {
        float time = 0;
        float value = 0;
        // The curve is flat at a key; at a smoothed one between two others its slope is the mean of both sides'.
        bool smooth = false;
    };

    std::vector<Point> keys;

    float At(float time) const;
};
