#include "Engine/Interface/Sprite.h"

#include "Engine/Core/Numbers.h"
#include "Engine/Draw/Atlas.h"
#include "Engine/Draw/Mesh.h"
#include "Engine/Scene/Templates.h"

#include <algorithm>
#include <cmath>

REGISTER_COMPONENT(Sprite, "sprite");

namespace
{
constexpr float MOST_REPEATS = 256;

// The measures of a sprite along one axis, horizontal or vertical. They are in pixels of the sprite.
struct Axis
{
    float pixels;
    float paddingBefore, paddingAfter;
    float borderBefore, borderAfter;
    bool repeats;
};

// A part of the sprite, along one axis. `from` and `pixels` are its start and length in the sprite. `to` and `length`
// are its start and length in the widget.
struct Cut
{
    float from, pixels;
    float to, length;
};
using Cuts = std::vector<Cut>;

Cuts Stretched(const Axis& axis, float length)
{
    const float scale = length / (axis.pixels + axis.paddingBefore + axis.paddingAfter);
    return {{0, axis.pixels, axis.paddingBefore * scale, axis.pixels * scale}};
}

// Keeps the borders, and stretches or repeats the rest. Art/lib/stretch.mjs follows the same rule.
Cuts Sliced(const Axis& axis, float frame, float pixelSize)
{
    const float start = axis.paddingBefore * pixelSize;
    const float length = frame - start - axis.paddingAfter * pixelSize;
    const float borders = axis.borderBefore + axis.borderAfter;
    const float scale = borders > 0 ? std::min(pixelSize, length / borders) : pixelSize;
    const float head = axis.borderBefore * scale, tail = axis.borderAfter * scale, open = length - head - tail;
    const float centre = axis.pixels - borders;
    const float times = axis.repeats && centre > 0 ? std::min(std::round(open / pixelSize / centre), MOST_REPEATS) : 1;
    const float count = std::max(times, 1.f);

    Cuts cuts{{0, axis.borderBefore, start, head}};
    for (float i = 0; i < count; ++i)
        cuts.push_back(
            {axis.borderBefore, times > 0 ? centre : open / pixelSize, start + head + open / count * i, open / count});
    cuts.push_back({axis.pixels - axis.borderAfter, axis.borderAfter, start + length - tail, tail});
    return cuts;
}

void Crop(Cuts& cuts, float start, float end)
{
    for (Cut& cut : cuts)
        if (cut.length > 0)
        {
            const float to = std::max(cut.to, start), length = std::min(cut.to + cut.length, end) - to;
            const float density = cut.pixels / cut.length;
            cut = {cut.from + (to - cut.to) * density, length * density, to, length};
        }
}

Cuts Tiled(const Axis& axis, float length, float pixelSize)
{
    const float step = (axis.pixels + axis.paddingBefore + axis.paddingAfter) * pixelSize;
    Cuts cuts;
    for (float i = 0; i * step < length && i < MOST_REPEATS; ++i)
        cuts.push_back({0, axis.pixels, i * step + axis.paddingBefore * pixelSize, axis.pixels * pixelSize});
    Crop(cuts, 0, length);
    return cuts;
}

// Cuts the sprite into strips that are two units high. WithinOval then cuts each strip to the width of the oval.
Cuts Strips(const Axis& axis, float length)
{
    Cuts strips;
    for (float top = 0; top < length; top += 2)
    {
        Cuts strip = Stretched(axis, length);
        Crop(strip, top, top + 2);
        strips.push_back(strip.front());
    }
    return strips;
}

Cuts WithinOval(Cuts columns, const Cut& row, Vec2 size)
{
    const float height = 2 * (row.to + row.length / 2) / size.y - 1;
    const float half = std::sqrt(std::max(1 - height * height, 0.f)) * size.x / 2;
    Crop(columns, size.x / 2 - half, size.x / 2 + half);
    return columns;
}

Cuts CutsOf(SpriteMode mode, const Axis& axis, float length, float pixelSize)
{
    if (mode == SpriteMode::Plain)
        return {{std::floor(axis.pixels / 2) + 0.5f, 0, 0, length}};
    if (mode == SpriteMode::Tiled)
        return Tiled(axis, length, pixelSize);
    const bool slices = mode == SpriteMode::Sliced && (axis.borderBefore + axis.borderAfter > 0 || axis.repeats);
    return slices ? Sliced(axis, length, pixelSize) : Stretched(axis, length);
}
} // namespace

const std::shared_ptr<Atlas>& Sprite::GetAtlas() const
{
    if (!m_Atlas)
        m_Atlas = Atlas::Find(Atlas::INTERFACE);
    return *m_Atlas;
}

void Sprite::SetAtlas(std::shared_ptr<Atlas> atlas)
{
    Update(m_Atlas, std::optional(std::move(atlas)));
}

void Sprite::SetSpriteName(std::string_view name)
{
    if (name != m_Name)
        Update(m_Name, std::string(name));
}

void Sprite::SetSprite(std::shared_ptr<Atlas> atlas, std::string_view name)
{
    SetAtlas(std::move(atlas));
    SetSpriteName(name);
}

const AtlasSprite* Sprite::Entry() const
{
    return !m_Name.empty() && GetAtlas() ? GetAtlas()->Entry(m_Name) : nullptr;
}

void Sprite::SetNaturalSize()
{
    if (const AtlasSprite* entry = Entry())
        SetSize(entry->NaturalSize());
}

void Sprite::KeepRatio()
{
    if (const AtlasSprite* entry = Entry())
        SetSize(Vec2{entry->NaturalSize().x / entry->NaturalSize().y * Size().y, Size().y});
}

void Sprite::Fill(Mesh& mesh, float)
{
    const AtlasSprite& entry = *Entry();
    const std::shared_ptr<Texture>& page = GetAtlas()->Page(entry.page);
    Vec2 size = Size();
    // With alpha 0, the colour is added to what is behind the sprite.
    Color color = Tint();
    if (m_Glows)
        color.a = 0;
    if (const Vec2 natural = entry.NaturalSize(); m_KeepsRatio)
        size = natural * std::min(size.x / natural.x, size.y / natural.y);
    const float filled = Clamp01(m_Fill);
    if (!page || !(size.x > 0 && size.y > 0) || filled == 0)
        return;

    const AtlasSprite::Sides &padding = entry.padding, &border = entry.border;
    const Axis across{entry.size.x, padding.left, padding.right, border.left, border.right, entry.tilesX};
    const Axis down{entry.size.y, padding.top, padding.bottom, border.top, border.bottom, entry.tilesY};
    Cuts columns = CutsOf(m_Mode, across, size.x, entry.pixelSize),
         rows = m_Mode == SpriteMode::Round ? Strips(down, size.y) : CutsOf(m_Mode, down, size.y, entry.pixelSize);
    if (filled < 1)
        Crop(columns, -INFINITY, size.x * filled);

    const Vec2 direction = m_Flip * Vec2{1, -1};
    const Vec2 corner = LocalRect().Center() - size * direction / 2;
    const auto add = [&](const Cut& row, const Cuts& parts)
    {
        for (const Cut& column : parts)
            if (row.length > 0 && column.length > 0)
            {
                const Affine shape{{column.length * direction.x, 0},
                                   {0, row.length * direction.y},
                                   corner + Vec2{column.to, row.to} * direction};
                const Vec2 from = entry.place + Vec2{column.from, row.from};
                mesh.Add(page, shape, {from, from + Vec2{column.pixels, row.pixels}}, color);
            }
    };
    for (const Cut& row : rows)
        m_Mode == SpriteMode::Round ? add(row, WithinOval(columns, row, size)) : add(row, columns);
}

void Sprite::Read(const Attributes& attributes)
{
    Widget::Read(attributes);
    if (attributes.Has("atlas"))
        SetAtlas(Atlas::Find(attributes.Text("atlas")));
    m_Name = attributes.Text("sprite", m_Name);
    m_Mode = attributes.Choice("mode", m_Mode);
    m_Glows = attributes.Flag("glow", m_Glows);
    m_KeepsRatio = attributes.Flag("keep-ratio", m_KeepsRatio);
    if (const std::string flip = attributes.Text("flip"); !flip.empty())
        m_Flip = {flip.starts_with('x') ? -1.f : 1.f, flip.ends_with('y') ? -1.f : 1.f};
    // Only the first call sets the natural size. A later call changes the style of a sprite that already has its size.
    if (!std::exchange(m_WasRead, true) && !attributes.Has("size"))
        SetNaturalSize();
}
