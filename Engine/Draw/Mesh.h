#pragma once

#include "Engine/Draw/Texture.h"

// The quads of one widget, in its own coordinates and in drawing order. Successive quads of one texture form a run.
class Mesh
{
public:
    struct Quad
    {
        // Converts (0, 0) to the quad's upper left corner, and (1, 1) to its lower right corner.
        Affine shape;
        Rect uv;
        // Premultiplied with its alpha.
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
