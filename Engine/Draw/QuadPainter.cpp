#include "Engine/Draw/QuadPainter.h"

#include <algorithm>
#include <bit>
#include <cmath>
#include <cstring>
#include <utility>

namespace
{
// All functions up to `pop` are inlined into `Run`, which contains them twice: for processors with AVX2, which
// calculate with 32 bytes at once, and for all others.
#pragma clang attribute push([[gnu::always_inline]], apply_to = function)
// Older compilers warn that AVX2 changes how functions pass such vectors. Inlined functions pass none.
#pragma clang diagnostic ignored "-Wpsabi"

constexpr int LANES = 8;

// Each of these three types holds 32 bytes: eight, four or sixteen numbers that are calculated at once.
using Pixels [[gnu::vector_size(32)]] = uint32_t;
using Pairs [[gnu::vector_size(32)]] = uint64_t;
using Numbers [[gnu::vector_size(32)]] = uint16_t;

// Eight pixels with 16 bits for each channel, so that there is room to multiply.
struct Channels
{
    Numbers redBlue, greenAlpha;
};

Channels Spread(Pixels pixels)
{
    return {Numbers(pixels) & 255, Numbers(pixels) >> 8};
}

Channels Spread(Color color)
{
    return Spread(Pixels{} + std::bit_cast<uint32_t>(color));
}

Pixels Join(Channels colors)
{
    return Pixels(colors.redBlue | colors.greenAlpha << 8);
}

// Blends two colours. `weight` is the share of the second one, from 0 to 256.
Channels Mix(Channels first, Channels second, Numbers weight)
{
    const auto mix = [&](Numbers a, Numbers b) { return ((a << 8) + (b - a) * weight + 128) >> 8; };
    return {mix(first.redBlue, second.redBlue), mix(first.greenAlpha, second.greenAlpha)};
}

// Multiplies channels, where 255 means 1.
Numbers Times(Numbers a, Numbers b)
{
    const Numbers product = a * b + 128;
    return (product + (product >> 8)) >> 8;
}

// Whether all pixels are transparent, and none of them glows.
bool IsClear(Pixels pixels)
{
    const auto pairs = Pairs(pixels);
    return (pairs[0] | pairs[1] | pairs[2] | pairs[3]) == 0;
}

// Whether all pixels are opaque.
bool IsSolid(Pixels pixels)
{
    return IsClear(~pixels & 0xFF000000);
}

// Copies eight pixels, or fewer if the image ends sooner: `available` is the number of pixels up to its end.
void CopyPixels(void* to, const void* from, ptrdiff_t available)
{
    if (available >= LANES) [[likely]]
        std::memcpy(to, from, sizeof(Pixels));
    else
        std::memcpy(to, from, size_t(available) * sizeof(Color));
}

Pixels Over(Pixels top, Pixels ground)
{
    using Bytes [[gnu::vector_size(32)]] = uint8_t;
    const Numbers greenAlpha = Spread(top).greenAlpha;
    const Numbers uncovered =
        255 - __builtin_shufflevector(greenAlpha, greenAlpha, 1, 1, 3, 3, 5, 5, 7, 7, 9, 9, 11, 11, 13, 13, 15, 15);
    const Channels under = Spread(ground);
    const Pixels rest = Join({Times(under.redBlue, uncovered), Times(under.greenAlpha, uncovered)});
    // Glowing colours have alpha 0 and are added to the ground, so the sum can exceed 255 and is clamped.
    return Pixels(__builtin_elementwise_add_sat(Bytes(top), Bytes(rest)));
}

// A position between two neighbouring pixels of a row or column: the index of the first, and the weight of the second.
struct Tap
{
    int index = 0;
    uint16_t weight = 0;

    // A `place` of 0 is the middle of the first pixel.
    Tap(float place, int length)
    {
        const int steps = int((place > 0 ? std::min(place, float(length - 1)) : 0) * 256 + 0.5f);
        index = std::min(steps >> 8, std::max(length - 2, 0));
        weight = uint16_t(steps - index * 256);
    }
};

// The source pixels for eight canvas pixels, which are painted together. Each canvas pixel needs a mix of two
// neighbours in a source row: `offsets` has the place of the first, and `weights` the share of the second.
struct Taps
{
    Numbers weights{};
    int offsets[LANES]{};

    void Set(int lane, int offset, uint16_t weight)
    {
        offsets[lane] = offset;
        weights[2 * lane] = weights[2 * lane + 1] = weight;
    }

    Channels Read(const Color* row) const
    {
        const auto pair = [&](int lane)
        {
            uint64_t neighbours;
            std::memcpy(&neighbours, row + offsets[lane], sizeof neighbours);
            return neighbours;
        };
        const auto low = Pixels(Pairs{pair(0), pair(1), pair(2), pair(3)});
        const auto high = Pixels(Pairs{pair(4), pair(5), pair(6), pair(7)});
        return Mix(Spread(__builtin_shufflevector(low, high, 0, 2, 4, 6, 8, 10, 12, 14)),
                   Spread(__builtin_shufflevector(low, high, 1, 3, 5, 7, 9, 11, 13, 15)), weights);
    }
};

// The first pixel whose middle lies at or beyond the edge. So adjacent quads share no pixel and leave no gap.
int FirstPixel(float edge)
{
    return int(std::ceil(edge - 0.5f));
}

// The rectangle of the canvas in which a quad is painted.
struct Patch
{
    Canvas canvas;
    int left, top, right, bottom;
    Color tint;

    // `pixelsAt(i)` returns the i-th group of eight pixels in the row.
    template <class Source>
    void PaintRow(int y, Source pixelsAt) const
    {
        const bool tinted = tint != Color();
        const Channels factors = Spread(tint);
        Color* const row = &canvas.At(left, y);
        const auto paint = [&](Color* to, Pixels pixels, ptrdiff_t available)
        {
            if (tinted)
            {
                const Channels colors = Spread(pixels);
                pixels = Join({Times(colors.redBlue, factors.redBlue), Times(colors.greenAlpha, factors.greenAlpha)});
            }
            if (IsClear(pixels))
                return;
            if (!IsSolid(pixels))
            {
                Pixels ground{};
                CopyPixels(&ground, to, available);
                pixels = Over(pixels, ground);
            }
            CopyPixels(to, &pixels, available);
        };
        const int width = right - left, whole = width / LANES * LANES;
        for (int x = 0; x < whole; x += LANES)
            paint(row + x, pixelsAt(x / LANES), LANES);
        if (whole == width)
            return;
        // The last group reaches beyond the patch, perhaps into the next row. Its pixels there are made transparent, so
        // the canvas stays as it is.
        const auto isInside = Pixels(Pixels{0, 1, 2, 3, 4, 5, 6, 7} < uint32_t(width - whole));
        const Color* const end = canvas.image.pixels.data() + canvas.image.pixels.size();
        paint(row + whole, pixelsAt(whole / LANES) & isInside, end - row - whole);
    }
};

// For quads that aren't rotated. The columns of the source are the same for all rows, so they are calculated only once.
void PaintUpright(const Patch& patch, const Image& source, const Affine& toSource)
{
    const size_t groups = (patch.right - patch.left + LANES - 1) / LANES;
    static thread_local std::vector<Taps> kept;
    kept.assign(groups, {});
    Taps* const columns = kept.data();
    for (int x = 0; x < patch.right - patch.left; ++x)
    {
        const Tap tap(toSource.xAxis.x * (patch.left + x + 0.5f) + toSource.origin.x, source.width);
        columns[x / LANES].Set(x % LANES, tap.index, tap.weight);
    }

    // An enlarged picture reads the same rows many times, so the last even row and the last odd row are cached.
    static thread_local std::vector<Channels> rows;
    rows.resize(std::max(rows.size(), 2 * groups));
    int keptRows[] = {-1, -1};
    const auto stretched = [&](int y)
    {
        Channels* const row = &rows[y % 2 * groups];
        const Color* const pixels = &source.At(0, y);
        if (std::exchange(keptRows[y % 2], y) != y)
            for (size_t i = 0; i < groups; ++i)
                row[i] = columns[i].Read(pixels);
        return row;
    };
    for (int y = patch.top; y < patch.bottom; ++y)
    {
        const Tap tap(toSource.yAxis.y * (y + 0.5f) + toSource.origin.y, source.height);
        const Channels* const upper = stretched(tap.index);
        const Numbers down = Numbers{} + tap.weight;
        // Common for texts: glyphs lie on whole pixels, so there is no second row to blend with.
        if (tap.weight == 0)
            patch.PaintRow(y, [=](int i) { return Join(upper[i]); });
        else
            patch.PaintRow(y, [=, lower = stretched(tap.index + 1)](int i)
                           { return Join(Mix(upper[i], lower[i], down)); });
    }
}

// For rotated quads. Each row is clipped to the quad first, so that no pixel needs a check whether it lies inside.
void PaintTurned(const Patch& patch, const Image& source, const Affine& toSource, const Affine& toUnit)
{
    using Ints [[gnu::vector_size(32)]] = int32_t;
    using Floats [[gnu::vector_size(32)]] = float;
    const Color *upper = source.pixels.data(), *lower = upper + (source.height > 1 ? source.width : 0);
    // Converts a position to 256ths of a pixel. The result lies before the last pixel, since each pixel is mixed with
    // the next one. If there is only one pixel, the result is 0.
    const auto steps = [](Floats place, int length)
    {
        const Floats last = Floats{} + float(std::max((length - 1) * 256 - 1, 0));
        place = place * 256 + 0.5f;
        place = place > 0 ? place : 0;
        return __builtin_convertvector(place < last ? place : last, Ints);
    };
    const auto weights = [](Ints steps) { return Numbers((steps & 255) | (steps & 255) << 16); };
    for (int y = patch.top; y < patch.bottom; ++y)
    {
        const Vec2 unit = toUnit.Point({0, y + 0.5f}), start = toSource.Point({0.5f, y + 0.5f});
        float from = float(patch.left), to = float(patch.right);
        for (const auto& [at, step] : {std::pair{unit.x, toUnit.xAxis.x}, {unit.y, toUnit.xAxis.y}})
            if (step != 0)
            {
                from = std::max(from, std::min(-at / step, (1 - at) / step));
                to = std::min(to, std::max(-at / step, (1 - at) / step));
            }
        if (!(from < to))
            continue;
        const Patch row{patch.canvas, FirstPixel(from), y, FirstPixel(to), y + 1, patch.tint};
        const auto pixelsAt = [&](int i)
        {
            const Floats x = Floats{0, 1, 2, 3, 4, 5, 6, 7} + float(row.left + i * LANES);
            const Ints across = steps(start.x + x * toSource.xAxis.x, source.width);
            const Ints down = steps(start.y + x * toSource.xAxis.y, source.height);
            const Ints at = (down >> 8) * source.width + (across >> 8);
            const Taps taps{weights(across), {at[0], at[1], at[2], at[3], at[4], at[5], at[6], at[7]}};
            return Join(Mix(taps.Read(upper), taps.Read(lower), weights(down)));
        };
        if (row.left < row.right)
            row.PaintRow(y, pixelsAt);
    }
}

// For quads that PaintQuad has already drawn onto `part`.
void PaintCopy(const Patch& patch, const Canvas& part)
{
    const Color* const end = part.image.pixels.data() + part.image.pixels.size();
    for (int y = patch.top; y < patch.bottom; ++y)
        patch.PaintRow(y,
                       [row = &part.At(patch.left, y), end](int i)
                       {
                           const Color* const from = row + i * LANES;
                           Pixels pixels{};
                           CopyPixels(&pixels, from, end - from);
                           return pixels;
                       });
}
#pragma clang attribute pop

// Calls `PAINT` as it was translated for this processor.
template <auto PAINT, class... Arguments>
void Run(const Arguments&... arguments)
{
#ifdef __x86_64__
    const auto runWithAvx2 = [&]() __attribute__((target("avx2")))
    {
        PAINT(arguments...);
    };
    if (__builtin_cpu_supports("avx2"))
        return runWithAvx2();
#endif
    PAINT(arguments...);
}

// Doubles a picture that is one pixel wide, since pixels are read in pairs.
Image Doubled(const Image& column)
{
    Image image(2, column.height);
    for (int y = 0; y < column.height; ++y)
        image.At(0, y) = image.At(1, y) = column.At(0, y);
    return image;
}

const Image& White()
{
    static const Image white = []
    {
        Image image(2, 1);
        std::ranges::fill(image.pixels, Color());
        return image;
    }();
    return white;
}
} // namespace

void PaintQuad(const Canvas& canvas, const Rect& clip, const Image* source, std::span<const Vertex, 4> corners)
{
    const auto [left, right] =
        std::minmax({corners[0].place.x, corners[1].place.x, corners[2].place.x, corners[3].place.x});
    const auto [top, bottom] =
        std::minmax({corners[0].place.y, corners[1].place.y, corners[2].place.y, corners[3].place.y});
    const Rect area = Rect{{left, top}, {right, bottom}}.Intersection(clip);
    if (area.IsEmpty())
        return;
    const Image& image = source ? *source : White();
    if (image.width == 1)
    {
        const Image doubled = Doubled(image);
        return PaintQuad(canvas, clip, &doubled, corners);
    }

    const Affine shape{corners[1].place - corners[0].place, corners[3].place - corners[0].place, corners[0].place};
    const std::optional<Affine> toUnit = shape.Inverse();
    const Patch patch{
        canvas,          FirstPixel(area.min.x), FirstPixel(area.min.y), FirstPixel(area.max.x), FirstPixel(area.max.y),
        corners[0].color};
    if (!toUnit || patch.left == patch.right)
        return;

    const Vec2 size{float(image.width), float(image.height)};
    const Vec2 part = (corners[2].uv - corners[0].uv) * size;
    const Affine toSource = Affine{{part.x, 0}, {0, part.y}, corners[0].uv * size - Vec2{0.5f, 0.5f}} * *toUnit;
    if (shape.xAxis.y == 0 && shape.yAxis.x == 0)
        Run<PaintUpright>(patch, image, toSource);
    else
        Run<PaintTurned>(patch, image, toSource, *toUnit);
}

void CopyQuad(Image& canvas, const Rect& clip, const Canvas& part)
{
    const Vec2 corner{float(part.left), float(part.top)};
    const Rect area = Rect{corner, corner + Vec2{float(part.image.width), float(part.image.height)}}.Intersection(clip);
    if (area.IsEmpty())
        return;
    const Patch patch{canvas, int(area.min.x), int(area.min.y), int(area.max.x), int(area.max.y), Color()};
    Run<PaintCopy>(patch, part);
}
