#include "Engine/Draw/WindowTarget.h"

#include "Engine/Core/Log.h"
#include "Engine/Draw/ImageTarget.h"

#include <SDL.h>
#include <malloc.h>

namespace
{
struct TextureDeleter
{
    void operator()(SDL_Texture* texture) const { SDL_DestroyTexture(texture); }
};
using SdlTexture = std::unique_ptr<SDL_Texture, TextureDeleter>;

SdlTexture CreateTexture(SDL_Renderer* renderer, const Image& image)
{
    SdlTexture texture(
        SDL_CreateTexture(renderer, SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_STATIC, image.width, image.height));
    if (!texture)
        Log::Warning(std::string("a texture can't be made: ") + SDL_GetError());
    SDL_UpdateTexture(texture.get(), nullptr, image.pixels.data(), image.width * 4);
    return texture;
}

SDL_Rect ToSdl(const Rect& pixels)
{
    return {int(pixels.min.x), int(pixels.min.y), int(pixels.Width()), int(pixels.Height())};
}

SDL_BlendMode PremultipliedBlend()
{
    return SDL_ComposeCustomBlendMode(SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA, SDL_BLENDOPERATION_ADD,
                                      SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA, SDL_BLENDOPERATION_ADD);
}

class AcceleratedTarget : public DrawTarget
{
public:
    explicit AcceleratedTarget(SDL_Renderer* renderer) : m_Renderer(renderer) {}

    void Begin(int, int, Color ground) override
    {
        SDL_RenderSetClipRect(m_Renderer, nullptr);
        SDL_SetRenderDrawColor(m_Renderer, ground.r, ground.g, ground.b, ground.a);
        SDL_RenderClear(m_Renderer);
    }

    void SetClip(const Rect& pixels) override
    {
        const SDL_Rect clip = ToSdl(pixels);
        SDL_RenderSetClipRect(m_Renderer, &clip);
    }

    void Draw(const std::shared_ptr<Texture>& texture, std::span<const Vertex> quads) override
    {
        SDL_Texture* uploaded = texture ? Upload(texture) : nullptr;
        if (quads.empty() || (texture && !uploaded))
            return;
        const size_t indices = quads.size() / 4 * 6;
        for (int first = int(m_Indices.size() / 6 * 4); m_Indices.size() < indices; first += 4)
            m_Indices.insert(m_Indices.end(), {first, first + 1, first + 2, first, first + 2, first + 3});
        const Vertex& vertex = quads.front();
        SDL_RenderGeometryRaw(m_Renderer, uploaded, &vertex.place.x, sizeof(Vertex),
                              reinterpret_cast<const SDL_Color*>(&vertex.color), sizeof(Vertex), &vertex.uv.x,
                              sizeof(Vertex), int(quads.size()), m_Indices.data(), int(indices), sizeof(int));
    }

    void End() override
    {
        SDL_RenderPresent(m_Renderer);
        m_Uploaded.DropUnused();
    }

private:
    struct Uploaded
    {
        std::optional<SdlTexture> texture;
        size_t pastes = 0;
    };

    SDL_Texture* Upload(const std::shared_ptr<Texture>& texture)
    {
        Uploaded& copy = m_Uploaded[texture];
        const std::vector<Rect>& pasted = texture->Pasted();
        if (!copy.texture)
        {
            copy = {CreateTexture(m_Renderer, *texture->Pixels()), pasted.size()};
            SDL_SetTextureBlendMode(copy.texture->get(), PremultipliedBlend());
            SDL_SetTextureScaleMode(copy.texture->get(), SDL_ScaleModeLinear);
            // The allocator would keep the room of the unpacked pixels, 16 MB for a page.
            malloc_trim(0);
        }
        if (copy.pastes < pasted.size())
        {
            Rect changed = pasted[copy.pastes];
            for (; copy.pastes < pasted.size(); ++copy.pastes)
                changed = changed.Union(pasted[copy.pastes]);
            const SDL_Rect part = ToSdl(changed);
            SDL_UpdateTexture(copy.texture->get(), &part, &texture->Pixels()->At(part.x, part.y), texture->Width() * 4);
        }
        return copy.texture->get();
    }

    SDL_Renderer* m_Renderer;
    TextureCopies<Uploaded> m_Uploaded;
    std::vector<int> m_Indices;
};

class SelfPaintingTarget : public ImageTarget
{
public:
    explicit SelfPaintingTarget(SDL_Renderer* renderer) : m_Renderer(renderer) {}

    void End() override
    {
        ImageTarget::End();
        SDL_RenderClear(m_Renderer);
        SDL_RenderCopy(m_Renderer, CreateTexture(m_Renderer, Result()).get(), nullptr, nullptr);
        SDL_RenderPresent(m_Renderer);
    }

private:
    SDL_Renderer* m_Renderer;
};
} // namespace

std::unique_ptr<DrawTarget> MakeWindowTarget(SDL_Renderer* renderer)
{
    // The software renderer is the one that refuses a blend mode of our own.
    if (SDL_SetRenderDrawBlendMode(renderer, PremultipliedBlend()) != 0)
        return std::make_unique<SelfPaintingTarget>(renderer);
    return std::make_unique<AcceleratedTarget>(renderer);
}
