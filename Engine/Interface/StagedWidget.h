#pragma once

#include "Engine/Draw/DrawTarget.h"
#include "Engine/Draw/Mesh.h"

class Widget;
struct StageGroup;

// What the stage keeps of an active widget from picture to picture.
struct StagedWidget
{
    Widget* widget = nullptr;
    StageGroup* group = nullptr;
    size_t indexInGroup = 0;

    bool needsFill = true;
    bool needsPlacing = true;

    Mesh mesh;
    // Pixels per unit: what the mesh was filled for, what it is shown at, and since which frame.
    float filledDensity = 0;
    float shownDensity = 0;
    int64_t shownSince = 0;

    // The mesh on the screen; empty while it can't be seen.
    std::vector<Vertex> vertices;
    Rect bounds;
    // The pixels that it has a part in.
    Rect painted;
};
