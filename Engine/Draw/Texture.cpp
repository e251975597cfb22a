#include "Engine/Draw/Texture.h"

#include "Engine/Core/Log.h"
#include "Engine/Core/Numbers.h"
#include "Engine/Data/Json.h"
#include "Engine/Data/Resources.h"
#include "Engine/Scene/Application.h"

#include <webp/decode.h>

#include <algorithm>
#include <map>

namespace
{
constexpr float PAINTED_PIXEL_SIZE = 0.5f;

struct BuiltInTextures : std::map<std::string, std::weak_ptr<Texture>>
{
};

float PixelSizeIn(const std::optional<Bytes>& description)
{
    const Json json = Json::Parse(description.value_or("")).value_or(Json());
    const Json* size = json.Find("pixelSize");
    return size && size->IsNumber() ? size->AsFloat() : PAINTED_PIXEL_SIZE;
}
} // namespace

std::shared_ptr<Texture> Texture::Find(std::string_view path)
{
    std::weak_ptr<Texture>& known = App().Single<BuiltInTextures>()[std::string(path)];
    std::shared_ptr<Texture> texture = known.lock();
    if (!texture || texture->IsClosed())
        known = texture = FromFiles(std::string(path), Resources::Read);
    return texture;
}

std::shared_ptr<Texture> Texture::FromFiles(const std::string& name, const Files& files)
{
    for (const char* ending : {".webp", ".png", ".jpg"})
        if (std::optional<Bytes> file = files(name + ending))
            return FromBytes(std::move(*file), PixelSizeIn(files(name + ".json")));
    return nullptr;
}

std::shared_ptr<Texture> Texture::FromBytes(Bytes file, float pixelSize)
{
    int width = 0, height = 0;
    if (WebPGetInfo(reinterpret_cast<const uint8_t*>(file.data()), file.size(), &width, &height))
    {
        const auto unpack = [kept = std::make_shared<const Bytes>(std::move(file))] { return Image::Decode(*kept); };
        return std::make_shared<Texture>(unpack, width, height, pixelSize);
    }
    std::optional<Image> image = Image::Decode(file);
    return image ? std::make_shared<Texture>(std::move(*image), pixelSize) : nullptr;
}

Texture::Texture(Image image, float pixelSize)
    : m_Width(image.width), m_Height(image.height), m_PixelSize(pixelSize),
      m_Image(std::make_shared<Image>(std::move(image)))
{
}

Texture::Texture(Unpack unpack, int width, int height, float pixelSize)
    : m_Width(width), m_Height(height), m_PixelSize(pixelSize), m_Unpack(std::move(unpack))
{
}

Vec2 Texture::NaturalSize() const
{
    return {float(RoundEven(m_PixelSize * m_Width)), float(RoundEven(m_PixelSize * m_Height))};
}

void Texture::Close()
{
    m_Image.reset();
    m_Unpack = nullptr;
}

std::shared_ptr<const Image> Texture::Pixels() const
{
    if (m_Image)
        return m_Image;
    std::optional<Image> image = m_Unpack ? m_Unpack() : std::nullopt;
    if (!image && !IsClosed())
        Log::Warning("a texture can't be unpacked");
    return std::make_shared<Image>(image ? std::move(*image) : Image(1, 1));
}

void Texture::Paste(const Image& part, int x, int y)
{
    for (int row = 0; row < part.height; ++row)
        std::copy_n(&part.At(0, row), part.width, &m_Image->At(x, y + row));
    m_Pasted.push_back({{float(x), float(y)}, {float(x + part.width), float(y + part.height)}});
}
