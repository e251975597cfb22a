#pragma once

#include "Engine/Draw/DrawTarget.h"
#include "Engine/Draw/Image.h"

// Draws one quad onto the canvas, inside `clip`, filtered as a GPU does it. Without a source the quad has a plain
// colour. Four pixels are painted at a time, so that a machine without a GPU keeps the frame rate.
void PaintQuad(Image& canvas, const Rect& clip, const Image* source, std::span<const Vertex, 4> corners);
