/*
 * Holds the longer calculations for rectangles, affine maps and colours. Affine::Of builds the
 * axes from scale and angles, Bounds maps the corners of a rectangle, and Inverse undoes a map
 * where that is possible.
 */
#include "Engine/Core/Geometry.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <numbers>

namespace
{
// Exactly 0 at quarter turns, so that a picture seen edge-on really has no area.
float Cosine(float degrees)
{
    if (degrees == 0)
        return 1;
    const double cosine = std::cos(degrees * std::numbers::pi / 180);
    return std::abs(cosine) < 1e-9 ? 0 : static_cast<float>(cosine);
}

// The excess is 0 if the range fits. 5 to 25 in the area 0 to 10 has an excess of 10 and moves by
// -5, so that it still covers the area.
float AxisOffset(float min, float max, float areaMin, float areaMax)
{
    const float excess = std::max((max - min) - (areaMax - areaMin), 0.f);
    return std::max(areaMin - excess - min, 0.f) - std::max(max - areaMax - excess, 0.f);
}
} // namespace

float Vec2::Length() const
{
    return std::hypot(x, y);
}

Rect Rect::Union(const Rect& other) const
{
    return {{std::min(min.x, other.min.x), std::min(min.y, other.min.y)},
            {std::max(max.x, other.max.x), std::max(max.y, other.max.y)}};
}

// Rectangles that don't meet give a min beyond the max, which IsEmpty reports as empty.
Rect Rect::Intersection(const Rect& other) const
{
    return {{std::max(min.x, other.min.x), std::max(min.y, other.min.y)},
            {std::min(max.x, other.max.x), std::min(max.y, other.max.y)}};
}

Vec2 Rect::OffsetInto(const Rect& area) const
{
    return {AxisOffset(min.x, max.x, area.min.x, area.max.x), AxisOffset(min.y, max.y, area.min.y, area.max.y)};
}

Affine Affine::Of(Vec2 position, Vec2 scale, Vec3 angles)
{
    if (angles == Vec3{})
        return {{scale.x, 0}, {0, scale.y}, position};
    const float cosine = Cosine(angles.z);
    // Taken from Cosine, so that the sine is exactly 0 at half turns too.
    const float sine = Cosine(angles.z - 90);
    // Applies after the turn about z: y narrows the width, x the height.
    const Vec2 squeeze{Cosine(angles.y), Cosine(angles.x)};
    return {Vec2{cosine, sine} * scale.x * squeeze, Vec2{-sine, cosine} * scale.y * squeeze, position};
}

Rect Affine::Bounds(const Rect& rect) const
{
    Rect bounds{Point(rect.min), Point(rect.min)};
    for (const Vec2 corner : {Point(rect.max), Point({rect.min.x, rect.max.y}), Point({rect.max.x, rect.min.y})})
        bounds = bounds.Union({corner, corner});
    return bounds;
}

std::optional<Affine> Affine::Inverse() const
{
    const float determinant = xAxis.x * yAxis.y - xAxis.y * yAxis.x;
    // Also rejects subnormal, infinite and NaN determinants.
    if (!std::isnormal(determinant))
        return std::nullopt;
    Affine inverse{Vec2{yAxis.y, -xAxis.y} / determinant, Vec2{-yAxis.x, xAxis.x} / determinant, {}};
    // Needs the inverted axes set above. It makes the inverse map the old origin to 0.
    inverse.origin = -inverse.Direction(origin);
    return inverse;
}

std::optional<Color> Color::Parse(std::string_view hex)
{
    const char* end = hex.data() + hex.size();
    uint32_t value = 0;
    // Parsing stops at the first character that isn't a hexadecimal digit, so it must reach the
    // end.
    if ((hex.size() != 6 && hex.size() != 8) || std::from_chars(hex.data(), end, value, 16).ptr != end)
        return std::nullopt;
    if (hex.size() == 6)
        return Rgb(value);
    Color color = Rgb(value >> 8);
    color.a = static_cast<uint8_t>(value);
    return color;
}
