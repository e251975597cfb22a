#pragma once

#include "Engine/Draw/Image.h"

#include <functional>
#include <memory>

// A picture that can be drawn. A packed texture is only decoded when its pixels are needed.
class Texture
{
public:
    // Returns the file with this name, or nullopt. It lets textures and atlases be read from an archive.
    using Files = std::function<std::optional<Bytes>(const std::string& name)>;
    // Called on any thread, each time the pixels are needed.
    using Unpack = std::function<std::optional<Image>()>;

    // Finds a built-in texture by its path without the extension, such as "Textures/Logo/Logo". Null if it is missing.
    static std::shared_ptr<Texture> Find(std::string_view path);
    // Reads NAME.webp, NAME.png or NAME.jpg, and the pixel size from NAME.json.
    static std::shared_ptr<Texture> FromFiles(const std::string& name, const Files& files);
    // Decodes PNG or JPEG, or returns null if that fails. WebP stays packed until its pixels are needed.
    static std::shared_ptr<Texture> FromBytes(Bytes file, float pixelSize = 1);

    explicit Texture(Image image, float pixelSize = 1);
    Texture(Unpack unpack, int width, int height, float pixelSize);

    // In pixels.
    int Width() const { return m_Width; }
    int Height() const { return m_Height; }
    // In interface units, rounded to whole numbers.
    Vec2 NaturalSize() const;
    Bytes ToPng() const { return Pixels()->ToPng(); }

    // Frees the pixels, for instance when their archive is closed. Widgets that still use the texture draw nothing.
    void Close();
    bool IsClosed() const { return !m_Image && !m_Unpack; }

    bool IsPacked() const { return bool(m_Unpack); }
    // A packed texture is unpacked anew for each call.
    std::shared_ptr<const Image> Pixels() const;
    // Copies `part` into the pixels. The texture must not be packed, and no widget may show the overwritten pixels,
    // since draw targets may keep scaled copies of them.
    void Paste(const Image& part, int x, int y);
    // The areas that Paste has changed. The window updates them in its own copy of the texture.
    const std::vector<Rect>& Pasted() const { return m_Pasted; }

private:
    int m_Width;
    int m_Height;
    float m_PixelSize;
    Unpack m_Unpack;
    std::shared_ptr<Image> m_Image;
    std::vector<Rect> m_Pasted;
};
