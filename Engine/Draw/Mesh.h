#pragma once

#include "Engine/Draw/Texture.h"

// What one widget shows, in its own space: quads in the order of drawing, in runs of one texture.
class Mesh
{
public:
    struct Quad
    {
        // Takes (0, 0) to the upper left corner of the texture's part, and (1, 1) to its lower right.
        Affine shape;
        Rect uv;
        // Multiplied by its alpha.
        Color color;
    };
    struct Run
    {
        std::shared_ptr<Texture> texture;
        size_t quads = 0;
    };

    // `part` is in pixels of the texture, from its upper left. Without a texture the quad is plain.
    void Add(const std::shared_ptr<Texture>& texture, const Affine& shape, const Rect& part, Color premultiplied);
    void Add(const std::shared_ptr<Texture>& texture, const Rect& area, const Rect& part, Color color);
    void Clear();

    const std::vector<Quad>& Quads() const { return m_Quads; }
    const std::vector<Run>& Runs() const { return m_Runs; }

private:
    std::vector<Quad> m_Quads;
    std::vector<Run> m_Runs;
};
