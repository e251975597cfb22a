#include "Engine/Draw/ImageTarget.h"

#include "Engine/Draw/QuadPainter.h"

#include <algorithm>

void ImageTarget::Begin(int width, int height, Color ground)
{
    m_Result.width = width;
    m_Result.height = height;
    m_Result.pixels.resize(size_t(width) * height);
    // The rows are copied, which is several times faster than filling them.
    std::fill_n(m_Result.pixels.begin(), width, Premultiplied(ground));
    for (int y = 1; y < height; ++y)
        std::copy_n(m_Result.pixels.data(), width, &m_Result.At(0, y));
    m_Clip = {{}, {float(width), float(height)}};
}

void ImageTarget::SetClip(const Rect& pixels)
{
    m_Clip = pixels.Intersection({{}, {float(m_Result.width), float(m_Result.height)}});
}

void ImageTarget::Draw(const std::shared_ptr<Texture>& texture, std::span<const Vertex> quads)
{
    const Image* source = texture ? m_Unpacked.Get(texture, std::identity()).get() : nullptr;
    for (; quads.size() >= 4; quads = quads.subspan(4))
        PaintQuad(m_Result, m_Clip, source, quads.first<4>());
}
