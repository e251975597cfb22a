#pragma once

#include "Engine/Core/Bytes.h"
#include "Engine/Core/Geometry.h"

#include <vector>

// Pixels in memory, top row first. The colours are premultiplied with their alpha, so that filtering leaves no false
// colours along the edges.
struct Image
{
    int width = 0;
    int height = 0;
    std::vector<Color> pixels;

    Image() = default;
    // All pixels are transparent.
    Image(int width, int height);

    // Decodes PNG, JPEG or WebP. Returns nullopt if that fails.
    static std::optional<Image> Decode(std::string_view file);
    Bytes ToPng() const;

    Color& At(int x, int y) { return pixels[size_t(y) * width + x]; }
    const Color& At(int x, int y) const { return pixels[size_t(y) * width + x]; }
};

constexpr Color Premultiplied(Color color)
{
    return color * Color{color.a, color.a, color.a, 255};
}
