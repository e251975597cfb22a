#include "Engine/Draw/WindowTarget.h"

#include "Engine/Core/Log.h"
#include "Engine/Draw/ImageTarget.h"

#include <SDL.h>

#include <cstring>
#include <utility>

namespace
{
struct TextureDeleter
{
    void operator()(SDL_Texture* texture) const { SDL_DestroyTexture(texture); }
};
using SdlTexture = std::unique_ptr<SDL_Texture, TextureDeleter>;

SdlTexture CreateTexture(SDL_Renderer* renderer, Uint32 format, SDL_TextureAccess access, const Image& image)
{
    SdlTexture texture(SDL_CreateTexture(renderer, format, access, image.width, image.height));
    if (!texture)
        Log::Warning(std::string("a texture can't be made: ") + SDL_GetError());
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
    explicit AcceleratedTarget(SDL_Renderer* renderer) : m_Renderer(renderer)
    {
        SDL_SetRenderDrawBlendMode(renderer, PremultipliedBlend());
    }

    bool IsReady(const std::shared_ptr<Texture>& texture) override { return m_Uploaded.IsReady(texture); }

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
        SDL_Texture* uploaded = texture ? UpToDate(texture) : nullptr;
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
        SdlTexture texture;
        size_t pastes = 0;
    };

    SdlTexture Upload(const Image& image)
    {
        SdlTexture texture = CreateTexture(m_Renderer, SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_STATIC, image);
        SDL_UpdateTexture(texture.get(), nullptr, image.pixels.data(), image.width * 4);
        SDL_SetTextureBlendMode(texture.get(), PremultipliedBlend());
        SDL_SetTextureScaleMode(texture.get(), SDL_ScaleModeLinear);
        return texture;
    }

    SDL_Texture* UpToDate(const std::shared_ptr<Texture>& texture)
    {
        const std::vector<Rect>& pasted = texture->Pasted();
        Uploaded& copy = m_Uploaded.Get(texture,
                                        [&](const auto& pixels) {
                                            return Uploaded{Upload(*pixels), pasted.size()};
                                        });
        if (copy.pastes < pasted.size())
        {
            Rect changed = pasted[copy.pastes];
            for (; copy.pastes < pasted.size(); ++copy.pastes)
                changed = changed.Union(pasted[copy.pastes]);
            const SDL_Rect part = ToSdl(changed);
            SDL_UpdateTexture(copy.texture.get(), &part, &texture->Pixels()->At(part.x, part.y), texture->Width() * 4);
        }
        return copy.texture.get();
    }

    SDL_Renderer* m_Renderer;
    TextureCopies<Uploaded> m_Uploaded;
    std::vector<int> m_Indices;
};

// Converts to the channel order of screens. SDL would need several milliseconds for it.
void CopySwappingRedAndBlue(const Color* from, char* to, int count)
{
    const auto copy = [&]<class Pixels>(Pixels pixels, int at)
    {
        std::memcpy(&pixels, from + at, sizeof pixels);
        pixels = (pixels & 0xFF00FF00) | (pixels & 255) << 16 | (pixels >> 16 & 255);
        std::memcpy(to + at * sizeof(Color), &pixels, sizeof pixels);
    };
    using FourPixels [[gnu::vector_size(16)]] = uint32_t;
    int at = 0;
    for (; at + 4 <= count; at += 4)
        copy(FourPixels{}, at);
    for (; at < count; ++at)
        copy(uint32_t{}, at);
}

class SelfPaintingTarget : public ImageTarget
{
public:
    explicit SelfPaintingTarget(SDL_Renderer* renderer) : m_Renderer(renderer) {}

    bool IsReady(const std::shared_ptr<Texture>& texture) override { return m_Unpacked.IsReady(texture); }

    void End() override
    {
        ImageTarget::End();
        const Image& picture = Result();
        const std::pair size(picture.width, picture.height);
        if (std::exchange(m_ScreenSize, size) != size)
            m_Screen = CreateTexture(m_Renderer, SDL_PIXELFORMAT_XRGB8888, SDL_TEXTUREACCESS_STREAMING, picture);
        void* pixels = nullptr;
        int pitch = 0;
        if (SDL_LockTexture(m_Screen.get(), nullptr, &pixels, &pitch) != 0)
            return;
        for (int y = 0; y < picture.height; ++y)
            CopySwappingRedAndBlue(&picture.At(0, y), static_cast<char*>(pixels) + y * pitch, picture.width);
        SDL_UnlockTexture(m_Screen.get());
        // In a window of another shape, bars lie beside the picture. They must be painted black, since a resized window
        // may contain remains of old pictures.
        std::pair<int, int> window;
        SDL_GetRendererOutputSize(m_Renderer, &window.first, &window.second);
        if (window != size)
            SDL_RenderClear(m_Renderer);
        SDL_RenderCopy(m_Renderer, m_Screen.get(), nullptr, nullptr);
        SDL_RenderPresent(m_Renderer);
    }

private:
    SDL_Renderer* m_Renderer;
    SdlTexture m_Screen;
    std::pair<int, int> m_ScreenSize;
};
} // namespace

std::unique_ptr<DrawTarget> MakeWindowTarget(SDL_Renderer* renderer)
{
    SDL_RendererInfo info{};
    SDL_GetRendererInfo(renderer, &info);
    if (info.flags & SDL_RENDERER_SOFTWARE)
        return std::make_unique<SelfPaintingTarget>(renderer);
    return std::make_unique<AcceleratedTarget>(renderer);
}
