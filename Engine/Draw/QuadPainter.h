#pragma once

#include "Engine/Draw/DrawTarget.h"
#include "Engine/Draw/Image.h"

// Lays one quad over the canvas, within the clip, filtered as a GPU does it. Without a source the quad is plain. It
// takes four pixels at a time, which lets a machine without a GPU keep the frame rate.
void PaintQuad(Image& canvas, const Rect& clip, const Image* source, std::span<const Vertex, 4> corners);
