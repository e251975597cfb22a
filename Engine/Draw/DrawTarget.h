#pragma once

#include "Engine/Core/Geometry.h"

#include <memory>
#include <span>

class Texture;

struct Vertex
{
    // In pixels from the upper left.
    Vec2 place;
    // Multiplied by its alpha.
    Color color;
    // From 0 to 1, from the texture's upper left.
    Vec2 uv;
};

// Where the stage draws: a window, or a picture in memory.
class DrawTarget
{
public:
    static constexpr float SOFT_BLUR = 8;

    virtual ~DrawTarget() = default;

    // Whether the texture can be drawn without waiting for it to be unpacked. A window does not wait: asked about a
    // packed one, it begins to unpack it beside the frames.
    virtual bool IsReady(const std::shared_ptr<Texture>&) { return true; }

    // Whether a picture is still there after End, so that the next may do without Begin and paint over parts of it.
    virtual bool KeepsItsPicture() const { return false; }
    // Starts a picture of this size, filled with the colour.
    virtual void Begin(int width, int height, Color ground) = 0;
    // In whole pixels from the upper left; it holds until the next one.
    virtual void SetClip(const Rect& pixels) = 0;
    // Parallelograms of one colour, four vertices each: upper left, upper right, lower right, lower left of the
    // texture's part. Without a texture they are plain; without quads the texture is only taken in.
    virtual void Draw(const std::shared_ptr<Texture>& texture, std::span<const Vertex> quads) = 0;
    // The same for a haze without fine detail, which a target may paint more coarsely, and so blur by SOFT_BLUR pixels.
    virtual void DrawSoft(const std::shared_ptr<Texture>& texture, std::span<const Vertex> quads)
    {
        Draw(texture, quads);
    }
    virtual void End() = 0;
};
