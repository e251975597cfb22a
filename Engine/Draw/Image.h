#pragma once

#include "Engine/Core/Bytes.h"
#include "Engine/Core/Geometry.h"

#include <vector>

// Pixels in memory, rows from the top. Their colours are multiplied by their alpha, so that filtering leaves no
// fringes.
struct Image
{
    int width = 0;
    int height = 0;
    std::vector<Color> pixels;

    Image() = default;
    // Transparent.
    Image(int width, int height);

    // From PNG, JPEG or WebP; none when that fails.
    static std::optional<Image> Decode(std::string_view file);
    Bytes ToPng() const;

    Color& At(int x, int y) { return pixels[size_t(y) * width + x]; }
    const Color& At(int x, int y) const { return pixels[size_t(y) * width + x]; }
};

constexpr Color Premultiplied(Color color)
{
    return color * Color{color.a, color.a, color.a, 255};
}
