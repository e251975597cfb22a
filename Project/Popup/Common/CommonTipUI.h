#pragma once

#include "Engine/Core/Geometry.h"

#include <string>

// A tip that floats beside a tapped button, until the next tap or drag.
namespace CommonTipUI
{
// The middle of its foot stands at that place. An empty tip shows nothing.
void Show(const std::string& tip, Vec2 worldPosition);
} // namespace CommonTipUI
