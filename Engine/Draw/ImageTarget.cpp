#include "Engine/Draw/ImageTarget.h"

#include <algorithm>
#include <bit>
#include <cmath>

namespace
{
// The four channels of a colour, 16 bits apart, so that one multiplication weighs them all.
using Channels = uint64_t;
constexpr Channels CHANNEL_BITS = 0x00FF00FF00FF00FF;

Channels Spread(Color color)
{
    const uint64_t bits = std::bit_cast<uint32_t>(color);
    return (bits | bits << 24) & CHANNEL_BITS;
}

Color Gather(Channels channels)
{
    return std::bit_cast<Color>(uint32_t(channels | channels >> 24));
}

// The weight of the second goes from 0 to 256.
Channels Mix(Channels first, Channels second, unsigned weight)
{
    return (first * (256 - weight) + second * weight + 0x0080008000800080) >> 8 & CHANNEL_BITS;
}

// Between the four pixels around the place; (0, 0) is the middle of the first.
Color Sample(const Image& image, Vec2 place)
{
    const int x = int(std::clamp(place.x, 0.f, float(image.width - 1)) * 256 + 0.5f);
    const int y = int(std::clamp(place.y, 0.f, float(image.height - 1)) * 256 + 0.5f);
    const Color* upper = &image.At(x >> 8, y >> 8);
    const Color* lower = y & 255 ? upper + image.width : upper;
    const int right = x & 255 ? 1 : 0;
    return Gather(Mix(Mix(Spread(upper[0]), Spread(upper[right]), x & 255),
                      Mix(Spread(lower[0]), Spread(lower[right]), x & 255), y & 255));
}

Color Over(Color top, Color ground)
{
    if (top.a == 255)
        return top;
    const auto blend = [&](int a, int b) { return uint8_t(std::min(255, a + (b * (255 - top.a) + 127) / 255)); };
    return {blend(top.r, ground.r), blend(top.g, ground.g), blend(top.b, ground.b), blend(top.a, ground.a)};
}

// The first pixel whose middle lies at or beyond the edge: so neighbours share no pixel and leave none out.
int FirstPixel(float edge)
{
    return int(std::ceil(edge - 0.5f));
}
} // namespace

void ImageTarget::Begin(int width, int height, Color ground)
{
    m_Result.width = width;
    m_Result.height = height;
    m_Result.pixels.assign(size_t(width) * height, Premultiplied(ground));
    m_Clip = {{}, {float(width), float(height)}};
}

void ImageTarget::SetClip(const Rect& pixels)
{
    m_Clip = pixels.Intersection({{}, {float(m_Result.width), float(m_Result.height)}});
}

void ImageTarget::Draw(const std::shared_ptr<Texture>& texture, std::span<const Vertex> quads)
{
    if (texture && !m_Unpacked[texture])
        m_Unpacked[texture] = texture->Pixels();
    const Image* source = texture ? m_Unpacked[texture].get() : nullptr;
    for (size_t i = 0; i + 4 <= quads.size(); i += 4)
        DrawQuad(source, &quads[i]);
}

void ImageTarget::DrawQuad(const Image* source, const Vertex* corners)
{
    const Affine shape{corners[1].place - corners[0].place, corners[3].place - corners[0].place, corners[0].place};
    const std::optional<Affine> toUnit = shape.Inverse();
    const Rect unit{{0, 0}, {1, 1}};
    const Rect area = shape.Bounds(unit).Intersection(m_Clip);
    if (!toUnit || area.IsEmpty())
        return;

    const Vec2 size = source ? Vec2{float(source->width), float(source->height)} : Vec2{};
    const Vec2 part = (corners[2].uv - corners[0].uv) * size;
    const Affine toSource = Affine{{part.x, 0}, {0, part.y}, corners[0].uv * size - Vec2{0.5f, 0.5f}} * *toUnit;
    const bool fillsItsBounds =
        (shape.xAxis.y == 0 && shape.yAxis.x == 0) || (shape.xAxis.x == 0 && shape.yAxis.y == 0);
    const Color tint = corners[0].color;
    const bool tinted = tint != Color();

    const int left = FirstPixel(area.min.x), right = FirstPixel(area.max.x), bottom = FirstPixel(area.max.y);
    for (int y = FirstPixel(area.min.y); y < bottom; ++y)
        for (int x = left; x < right; ++x)
        {
            const Vec2 middle{x + 0.5f, y + 0.5f};
            if (!fillsItsBounds && !unit.Contains(toUnit->Point(middle)))
                continue;
            const Color color = source ? Sample(*source, toSource.Point(middle)) : Color();
            if (std::bit_cast<uint32_t>(color) != 0)
                m_Result.At(x, y) = Over(tinted ? color * tint : color, m_Result.At(x, y));
        }
}
