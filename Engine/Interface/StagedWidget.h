#pragma once

#include "Engine/Draw/DrawTarget.h"
#include "Engine/Draw/Mesh.h"

class Widget;
struct StageGroup;

// What the stage keeps for an active widget between two pictures.
struct StagedWidget
{
    Widget* widget = nullptr;
    StageGroup* group = nullptr;
    size_t indexInGroup = 0;

    bool needsFill = true;
    bool needsPlacing = true;

    Mesh mesh;
    // How many pixels a unit covered when the mesh was filled, how many it covers now, and since which frame.
    float filledDensity = 0;
    float shownDensity = 0;
    int64_t shownSince = 0;

    // The mesh in screen pixels; empty while the widget can't be seen.
    std::vector<Vertex> vertices;
    Rect bounds;
    // The area of the screen that the widget was last painted in.
    Rect painted;
};
