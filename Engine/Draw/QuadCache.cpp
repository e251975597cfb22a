#include "Engine/Draw/QuadCache.h"

#include "Engine/Draw/QuadPainter.h"

#include <algorithm>
#include <cmath>
#include <string_view>

size_t QuadCache::Hash::operator()(const Quad& quad) const
{
    return std::hash<std::string_view>()({reinterpret_cast<const char*>(&quad.corners), sizeof quad.corners});
}

void QuadCache::Paint(Image& canvas, const Rect& clip, const std::shared_ptr<const Image>& source,
                      std::span<const Vertex, 4> corners)
{
    Rect bounds{corners[0].place, corners[0].place};
    for (const Vertex& corner : corners)
        bounds = bounds.Union({corner.place, corner.place});
    if (bounds.Intersection(clip).IsEmpty())
        return;
    // Without a texture there is nothing to scale.
    if (!source)
        return PaintQuad(canvas, clip, nullptr, corners);

    const Rect seen = bounds.Intersection({{}, {float(canvas.width), float(canvas.height)}});
    const Rect area{{std::floor(seen.min.x), std::floor(seen.min.y)}, {std::ceil(seen.max.x), std::ceil(seen.max.y)}};
    const auto [found, isNew] = m_Quads.try_emplace({source, {corners[0], corners[1], corners[2], corners[3]}, area});
    auto& [quad, kept] = *found;
    kept.lastPicture = m_Picture;
    // A moving quad is new in each picture, so keeping its pixels would be useless. All others are kept little by
    // little: each picture adds only a sixteenth of its size to the cache, so that none takes much longer.
    if (!isNew)
        KeepMoreRows(quad, kept.scaled, int(canvas.pixels.size()) / 16);

    CopyQuad(canvas, clip, {kept.scaled, int(area.min.x), int(area.min.y)});
    const float end = area.min.y + float(kept.scaled.height);
    PaintQuad(canvas, {{clip.min.x, std::max(clip.min.y, end)}, clip.max}, source.get(), corners);
}

void QuadCache::KeepMoreRows(const Quad& quad, Image& scaled, int mostPixels)
{
    const int width = int(quad.area.Width()), height = int(quad.area.Height());
    const int rows = std::min(height - scaled.height, (mostPixels - m_Added) / width);
    if (rows <= 0)
        return;
    const Vec2 from{quad.area.min.x, quad.area.min.y + float(scaled.height)};
    scaled.width = width;
    scaled.height += rows;
    scaled.pixels.reserve(size_t(width) * height);
    scaled.pixels.resize(size_t(width) * scaled.height, Color{0, 0, 0, 0});
    PaintQuad({scaled, int(quad.area.min.x), int(quad.area.min.y)}, {from, from + Vec2{float(width), float(rows)}},
              quad.source.get(), quad.corners);
    m_Added += rows * width;
}

void QuadCache::EndPicture()
{
    std::erase_if(m_Quads, [this](const auto& quad) { return quad.second.lastPicture != m_Picture; });
    ++m_Picture;
    m_Added = 0;
}
