#pragma once

#include "Engine/Core/Geometry.h"

#include <memory>
#include <span>

class Texture;

struct Vertex
{
    // In pixels from the upper left.
    Vec2 place;
    // Premultiplied with its alpha.
    Color color;
    // From 0 to 1, from the texture's upper left.
    Vec2 uv;

    friend bool operator==(const Vertex&, const Vertex&) = default;
};

// Where the stage draws: a window, or a picture in memory.
class DrawTarget
{
public:
    static constexpr float SOFT_BLUR = 8;

    virtual ~DrawTarget() = default;

    // Whether the texture can be drawn without waiting for it to be unpacked. If not, a target that draws into a window
    // starts a thread that unpacks the texture.
    virtual bool IsReady(const std::shared_ptr<Texture>&) { return true; }

    // Whether the picture remains after End, so that the next frame can skip Begin and repaint only parts of it.
    virtual bool KeepsItsPicture() const { return false; }
    // Starts a picture of this size, filled with the colour.
    virtual void Begin(int width, int height, Color ground) = 0;
    // Limits drawing to this area, in whole pixels from the upper left, until the next call.
    virtual void SetClip(const Rect& pixels) = 0;
    // Draws parallelograms. Each has one colour and four vertices, in the order upper left, upper right, lower right,
    // lower left. That is their order in the texture: on the screen, they may be mirrored or rotated. Without a
    // texture, the parallelograms are plain. Without quads, this only loads the texture.
    virtual void Draw(const std::shared_ptr<Texture>& texture, std::span<const Vertex> quads) = 0;
    // Like Draw, for things without fine detail, such as clouds. A target may draw these more coarsely, which blurs
    // them by up to SOFT_BLUR pixels.
    virtual void DrawSoft(const std::shared_ptr<Texture>& texture, std::span<const Vertex> quads)
    {
        Draw(texture, quads);
    }
    virtual void End() = 0;
};
