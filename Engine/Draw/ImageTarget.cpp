#include "Engine/Draw/ImageTarget.h"

#include "Engine/Draw/QuadPainter.h"

#include <algorithm>
#include <array>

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
    const std::shared_ptr<const Image> source = texture ? m_Unpacked.Get(texture, std::identity()) : nullptr;
    for (; quads.size() >= 4; quads = quads.subspan(4))
        m_Quads.Paint(m_Result, m_Clip, source, quads.first<4>());
}

// Painting many overlapping clouds at full size would be slow. So they are painted onto a small image, which is then
// enlarged and drawn over the picture.
void ImageTarget::DrawSoft(const std::shared_ptr<Texture>& texture, std::span<const Vertex> quads)
{
    constexpr int COARSENESS = 6;
    constexpr Vec2 BLUR{SOFT_BLUR, SOFT_BLUR};
    m_Haze.width = m_Result.width / COARSENESS + 1;
    m_Haze.height = m_Result.height / COARSENESS + 1;
    m_Haze.pixels.assign(size_t(m_Haze.width) * m_Haze.height, Color{0, 0, 0, 0});
    const Vec2 size{float(m_Haze.width), float(m_Haze.height)};
    const Rect needed =
        Rect{(m_Clip.min - BLUR) / COARSENESS, (m_Clip.max + BLUR) / COARSENESS}.Intersection({{}, size});

    const Image* source = texture ? m_Unpacked.Get(texture, std::identity()).get() : nullptr;
    Rect reach{quads.front().place, quads.front().place};
    for (; quads.size() >= 4; quads = quads.subspan(4))
    {
        std::array<Vertex, 4> small = {quads[0], quads[1], quads[2], quads[3]};
        for (Vertex& corner : small)
        {
            reach = reach.Union({corner.place, corner.place});
            corner.place = corner.place / COARSENESS;
        }
        PaintQuad(m_Haze, needed, source, small);
    }

    const Vec2 end = size * COARSENESS;
    const Vertex sheet[] = {
        {{0, 0}, {}, {0, 0}}, {{end.x, 0}, {}, {1, 0}}, {end, {}, {1, 1}}, {{0, end.y}, {}, {0, 1}}};
    PaintQuad(m_Result, m_Clip.Intersection({reach.min - BLUR, reach.max + BLUR}), &m_Haze, sheet);
}
