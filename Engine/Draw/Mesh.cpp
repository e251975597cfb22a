#include "Engine/Draw/Mesh.h"

void Mesh::Add(const std::shared_ptr<Texture>& texture, const Affine& shape, const Rect& part, Color premultiplied)
{
    if (m_Runs.empty() || m_Runs.back().texture != texture)
        m_Runs.push_back({texture});
    ++m_Runs.back().quads;
    const Vec2 perPixel = texture ? Vec2{1.f / texture->Width(), 1.f / texture->Height()} : Vec2{};
    m_Quads.push_back({shape, {part.min * perPixel, part.max * perPixel}, premultiplied});
}

void Mesh::Add(const std::shared_ptr<Texture>& texture, const Rect& area, const Rect& part, Color color)
{
    Add(texture, Affine{{area.Width(), 0}, {0, -area.Height()}, {area.min.x, area.max.y}}, part, Premultiplied(color));
}

void Mesh::Clear()
{
    m_Quads.clear();
    m_Runs.clear();
}
