#pragma once

#include <cstdint>
#include <optional>
#include <string_view>

// Places, areas and colours. Lengths are interface units; y grows upwards.

struct Vec2
{
    float x = 0;
    float y = 0;

    float Length() const;

    friend bool operator==(Vec2, Vec2) = default;
    friend constexpr Vec2 operator+(Vec2 a, Vec2 b) { return {a.x + b.x, a.y + b.y}; }
    friend constexpr Vec2 operator-(Vec2 a, Vec2 b) { return {a.x - b.x, a.y - b.y}; }
    friend constexpr Vec2 operator-(Vec2 a) { return {-a.x, -a.y}; }
    friend constexpr Vec2 operator*(Vec2 a, Vec2 b) { return {a.x * b.x, a.y * b.y}; }
    friend constexpr Vec2 operator*(Vec2 a, float factor) { return {a.x * factor, a.y * factor}; }
    friend constexpr Vec2 operator/(Vec2 a, float divisor) { return {a.x / divisor, a.y / divisor}; }
    constexpr Vec2& operator+=(Vec2 other) { return *this = *this + other; }
    constexpr Vec2& operator-=(Vec2 other) { return *this = *this - other; }
};

struct Vec3
{
    float x = 0;
    float y = 0;
    float z = 0;

    friend bool operator==(Vec3, Vec3) = default;
};

struct Rect
{
    Vec2 min;
    Vec2 max;

    static constexpr Rect Around(Vec2 center, Vec2 size) { return {center - size / 2, center + size / 2}; }

    constexpr float Width() const { return max.x - min.x; }
    constexpr float Height() const { return max.y - min.y; }
    constexpr Vec2 Size() const { return max - min; }
    constexpr Vec2 Center() const { return (min + max) / 2; }
    constexpr bool IsEmpty() const { return !(max.x > min.x && max.y > min.y); }
    constexpr bool Contains(Vec2 p) const { return p.x >= min.x && p.x <= max.x && p.y >= min.y && p.y <= max.y; }
    constexpr Rect Moved(Vec2 by) const { return {min + by, max + by}; }
    Rect Union(const Rect& other) const;
    Rect Intersection(const Rect& other) const;

    // How far this rectangle must move to lie inside the area. If it is wider or higher than the area, it must cover
    // the area in that direction instead.
    Vec2 OffsetInto(const Rect& area) const;

    friend bool operator==(const Rect&, const Rect&) = default;
};

// Converts points from one coordinate space to another: scales, rotates, then moves them.
struct Affine
{
    Vec2 xAxis{1, 0};
    Vec2 yAxis{0, 1};
    Vec2 origin;

    // Angles are in degrees. There is no perspective: a rotation about x or y only scales the picture by its cosine.
    static Affine Of(Vec2 position, Vec2 scale, Vec3 angles);

    constexpr Vec2 Direction(Vec2 step) const { return xAxis * step.x + yAxis * step.y; }
    constexpr Vec2 Point(Vec2 point) const { return Direction(point) + origin; }
    // The smallest upright rectangle that contains the transformed `rect`.
    Rect Bounds(const Rect& rect) const;
    // Returns nullopt if nothing visible is left: at scale 0, or for a picture seen edge-on.
    std::optional<Affine> Inverse() const;

    friend constexpr Affine operator*(const Affine& outer, const Affine& inner)
    {
        return {outer.Direction(inner.xAxis), outer.Direction(inner.yAxis), outer.Point(inner.origin)};
    }
};

struct Color
{
    uint8_t r = 255;
    uint8_t g = 255;
    uint8_t b = 255;
    uint8_t a = 255;

    static constexpr Color Rgb(uint32_t hex) { return {uint8_t(hex >> 16), uint8_t(hex >> 8), uint8_t(hex), 255}; }
    // Reads RRGGBB or RRGGBBAA, in upper or lower case.
    static std::optional<Color> Parse(std::string_view hex);

    friend bool operator==(Color, Color) = default;
    // Tints one colour with the other.
    friend constexpr Color operator*(Color p, Color q)
    {
        const auto mix = [](int m, int n) { return uint8_t((m * n + 127) / 255); };
        return {mix(p.r, q.r), mix(p.g, q.g), mix(p.b, q.b), mix(p.a, q.a)};
    }
};
