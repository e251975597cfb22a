#pragma once

#include "Engine/Draw/DrawTarget.h"
#include "Engine/Draw/Image.h"

// An image to paint on. If it is only a part of the picture, its upper left pixel has the place (left, top) in the
// picture. Quads and clips always have their places in the picture.
struct Canvas
{
    Image& image;
    int left = 0;
    int top = 0;

    Canvas(Image& image, int left = 0, int top = 0) : image(image), left(left), top(top) {}
    Color& At(int x, int y) const { return image.At(x - left, y - top); }
};

// Draws one quad onto the canvas, inside `clip`, filtered as a GPU does it. Without a source the quad has a plain
// colour. Eight pixels are painted at a time, so that a machine without a GPU keeps the frame rate.
void PaintQuad(const Canvas& canvas, const Rect& clip, const Image* source, std::span<const Vertex, 4> corners);

// Draws a quad that PaintQuad has already drawn onto the transparent image `part`. The pixels are the same as if
// PaintQuad drew it again, but nothing is scaled.
void CopyQuad(Image& canvas, const Rect& clip, const Canvas& part);
