#pragma once

#include "Engine/Draw/Image.h"

#include <functional>
#include <memory>

// A picture that can be drawn; it is freed when nothing holds it. A painted one stays packed until a target needs it.
class Texture
{
public:
    // Gives the file of a name, or none: how textures and atlases are read from an archive.
    using Files = std::function<std::optional<Bytes>(const std::string& name)>;
    // Called on any thread, each time the pixels are needed.
    using Unpack = std::function<std::optional<Image>()>;

    // A built-in one by its path without the ending ("Textures/Logo/Logo"); none when it is missing.
    static std::shared_ptr<Texture> Find(std::string_view path);
    // NAME.webp, .png or .jpg, with the pixel size of NAME.json.
    static std::shared_ptr<Texture> FromFiles(const std::string& name, const Files& files);
    // From PNG, JPEG or WebP; none when it can't be decoded.
    static std::shared_ptr<Texture> FromBytes(Bytes file, float pixelSize = 1);

    explicit Texture(Image image, float pixelSize = 1);
    Texture(Unpack unpack, int width, int height, float pixelSize);

    // In pixels.
    int Width() const { return m_Width; }
    int Height() const { return m_Height; }
    // In whole units.
    Vec2 NaturalSize() const;
    Bytes ToPng() const { return Pixels()->ToPng(); }

    // Gives its memory up, as when its archive is closed: who still shows it draws nothing.
    void Close();
    bool IsClosed() const { return !m_Image && !m_Unpack; }

    bool IsPacked() const { return bool(m_Unpack); }
    // A packed texture is unpacked anew for each call.
    std::shared_ptr<const Image> Pixels() const;
    // Writes into a texture that was made from an image.
    void Paste(const Image& part, int x, int y);
    // Where each Paste wrote, so that a target can bring its copy up to date.
    const std::vector<Rect>& Pasted() const { return m_Pasted; }

private:
    int m_Width;
    int m_Height;
    float m_PixelSize;
    Unpack m_Unpack;
    std::shared_ptr<Image> m_Image;
    std::vector<Rect> m_Pasted;
};
