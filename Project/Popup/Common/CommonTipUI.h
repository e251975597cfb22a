#pragma once

#include "Engine/Core/Geometry.h"

#include <string>

// A tip that is shown beside a tapped button until the next tap or drag.
namespace CommonTipUI
{
// The bottom centre of the text is at `worldPosition`. An empty tip shows nothing.
void Show(const std::string& tip, Vec2 worldPosition);
} // namespace CommonTipUI
