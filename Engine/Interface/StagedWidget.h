#pragma once

#include "Engine/Draw/DrawTarget.h"
#include "Engine/Draw/Mesh.h"

class Widget;
struct StageGroup;

// What the stage remembers about an active widget from one frame to the next.
struct StagedWidget
{
    Widget* widget = nullptr;
    StageGroup* group = nullptr;
    size_t indexInGroup = 0;

    bool needsFill = true;
    bool needsPlacing = true;

    Mesh mesh;
    // The scale of a label on the screen, in pixels per unit of length. `shownDensity` is the current scale.
    // `filledDensity` is the scale for which `mesh` was made. For other widgets, both are 0.
    float filledDensity = 0;
    float shownDensity = 0;
    // The frame in which `shownDensity` last changed.
    int64_t shownSince = 0;

    // The mesh in screen pixels; empty while the widget is fully transparent or scaled to 0.
    std::vector<Vertex> vertices;
    Rect bounds;
    // The area of the screen that the widget was last painted in.
    Rect painted;
};
