#pragma once

#include "Engine/Draw/DrawTarget.h"
#include "Engine/Draw/Image.h"

#include <array>
#include <unordered_map>

// Paints quads as PaintQuad does, but faster if they stay in their places. Scaling a texture takes most of the time, so
// a quad's scaled pixels are kept for the next picture. They are dropped at the end of a picture that didn't paint the
// quad in the same place, even if only because that picture repainted another part of the screen.
class QuadCache
{
public:
    void Paint(Image& canvas, const Rect& clip, const std::shared_ptr<const Image>& source,
               std::span<const Vertex, 4> corners);
    // Must be called after each picture.
    void EndPicture();

private:
    struct Quad
    {
        std::shared_ptr<const Image> source;
        std::array<Vertex, 4> corners;
        // The part of the canvas that the quad covers, in whole pixels.
        Rect area;

        friend bool operator==(const Quad&, const Quad&) = default;
    };
    struct Hash
    {
        size_t operator()(const Quad& quad) const;
    };
    struct Kept
    {
        // The upper rows of the quad's area. The other rows are not kept yet.
        Image scaled;
        int64_t lastPicture = 0;
    };

    void KeepMoreRows(const Quad& quad, Image& scaled, int mostPixels);

    std::unordered_map<Quad, Kept, Hash> m_Quads;
    int64_t m_Picture = 0;
    // How many pixels were added to the cache during this picture.
    int m_Added = 0;
};
