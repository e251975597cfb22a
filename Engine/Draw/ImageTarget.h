#pragma once

#include "Engine/Draw/DrawTarget.h"
#include "Engine/Draw/Image.h"
#include "Engine/Draw/QuadCache.h"
#include "Engine/Draw/TextureCopies.h"

// Draws into a picture in memory, without a window or a GPU, but filters textures as a GPU does. It keeps the unpacked
// textures (see TextureCopies), and the scaled pixels of what stays in its place (see QuadCache).
//
//     ImageTarget target;   Stage::Current().Draw(target);   Bytes png = target.Result().ToPng();
class ImageTarget : public DrawTarget
{
public:
    const Image& Result() const { return m_Result; }

    bool KeepsItsPicture() const override { return true; }
    void Begin(int width, int height, Color ground) override;
    void SetClip(const Rect& pixels) override;
    void Draw(const std::shared_ptr<Texture>& texture, std::span<const Vertex> quads) override;
    void DrawSoft(const std::shared_ptr<Texture>& texture, std::span<const Vertex> quads) override;
    void End() override
    {
        m_Quads.EndPicture();
        m_Unpacked.DropUnused();
    }

protected:
    TextureCopies<std::shared_ptr<const Image>> m_Unpacked;

private:
    QuadCache m_Quads;
    Image m_Result;
    Image m_Haze;
    Rect m_Clip;
};
