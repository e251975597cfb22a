#pragma once

#include "Engine/Core/Geometry.h"
#include "Engine/Core/Numbers.h"

#include <algorithm>

// Equal cells in rows. A row has as many cells as fit into the width, and equal margins on both sides. Positions are
// relative to the grid's upper left corner.
struct Grid
{
    float width = 0;
    Vec2 cell;

    int Columns() const { return cell.x > 0 ? std::max(ToInt(width / cell.x), 1) : 1; }
    float Margin() const { return (width - cell.x * Columns()) / 2; }
    // The position of the cell's middle.
    Vec2 PlaceOf(int index) const
    {
        return {Margin() + cell.x * (index % Columns() + 0.5f), -cell.y * (index / Columns() + 0.5f)};
    }
};
