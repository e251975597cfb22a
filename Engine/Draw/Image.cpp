#include "Engine/Draw/Image.h"

#include <SDL_image.h>
#include <webp/decode.h>

#include <algorithm>
#include <memory>

namespace
{
// A limit, since a downloaded file could otherwise make us allocate too much memory.
constexpr int LONGEST_SIDE = 4096;
// A small JPEG can contain thousands of scans, which would take too long to decode. Ten are usual.
constexpr size_t MOST_SCANS = 100;
// Each compressed text in a PNG can unpack to 8 MB, so many texts would take too long. Up to three are usual.
constexpr size_t MOST_TEXTS = 10;

using Surface = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;

// Decodes straight into the image, since an atlas page is too large to copy.
std::optional<Image> DecodeWebP(const uint8_t* file, size_t size, int width, int height)
{
    WebPDecoderConfig config;
    if (std::max(width, height) > LONGEST_SIDE || !WebPInitDecoderConfig(&config))
        return {};
    Image image(width, height);
    config.options.use_threads = 1;
    config.output.colorspace = MODE_rgbA;
    config.output.is_external_memory = 1;
    config.output.u.RGBA = {&image.pixels.front().r, width * 4, image.pixels.size() * 4};
    if (WebPDecode(file, size, &config) != VP8_STATUS_OK)
        return {};
    return image;
}

// Reads a number whose highest byte comes first.
uint32_t NumberAt(std::string_view file, size_t at, size_t bytes)
{
    uint32_t value = 0;
    for (const char byte : file.substr(std::min(at, file.size()), bytes))
        value = value << 8 | uint8_t(byte);
    return value;
}

// The longer side of the picture, read from the file's header, or 0 if it isn't there. It is checked before decoding,
// since a huge picture would take too much memory.
uint32_t LongerSideOf(std::string_view file)
{
    const auto number = [&](size_t at, size_t bytes) { return NumberAt(file, at, bytes); };
    if (file.starts_with("\x89PNG"))
        return file.substr(std::min<size_t>(12, file.size())).starts_with("IHDR")
                   ? std::max(number(16, 4), number(20, 4))
                   : 0;
    // A JPEG is a sequence of segments, each with a marker. The segments C0 to CF contain the size, except for C4, C8
    // and CC. If the invalid marker 00 comes before the size, the file must be refused, since the library might read a
    // different size from it.
    for (size_t at = 2; number(at, 1) == 0xFF && number(at + 1, 1) != 0;)
    {
        const uint32_t mark = number(at + 1, 1);
        if (mark >> 4 == 0xC && (mark == 0xC0 || mark % 4 != 0))
            return std::max(number(at + 5, 2), number(at + 7, 2));
        const bool isBare = mark == 0x01 || (mark >= 0xD0 && mark <= 0xD7);
        at += mark == 0xFF ? 1 : isBare ? 2 : 2 + number(at + 2, 2);
    }
    return 0;
}

// Whether the file would take too long to decode: a JPEG with too many scans, or a PNG with too many texts. The count
// can be too high, since other data may contain the same bytes, but never too low.
bool TakesTooLong(std::string_view file)
{
    const auto count = [&](std::string_view mark)
    {
        size_t found = 0;
        for (size_t at = file.find(mark); at != file.npos; at = file.find(mark, at + mark.size()))
            ++found;
        return found;
    };
    return file.starts_with("\x89PNG") ? count("zTXt") + count("iTXt") > MOST_TEXTS : count("\xFF\xDA") > MOST_SCANS;
}

// Returns the complete chunks of the PNG, followed by the chunk IEND, at which the library stops. The library doesn't
// notice where a file ends: without IEND, for instance after a broken download, it might read the last bytes for ever.
// A whole PNG then has two of these chunks, which does no harm.
Bytes WithEnd(std::string_view png)
{
    // After its signature, a PNG consists of chunks: the length of the data, a name, the data and a checksum.
    constexpr uint64_t SIGNATURE = 8, ALL_BUT_DATA = 12;
    uint64_t end = SIGNATURE;
    for (uint64_t next = end; next <= png.size(); next += ALL_BUT_DATA + NumberAt(png, next, 4))
        end = next;
    Bytes whole;
    whole.reserve(end + ALL_BUT_DATA);
    whole.append(png.substr(0, end)).append("\0\0\0\0IEND\xAE\x42\x60\x82", ALL_BUT_DATA);
    return whole;
}

std::optional<Image> DecodePngOrJpeg(std::string_view file)
{
    if (const uint32_t side = LongerSideOf(file); side == 0 || side > LONGEST_SIDE || TakesTooLong(file))
        return {};
    const std::unique_ptr<SDL_RWops, decltype(&SDL_RWclose)> in(SDL_RWFromConstMem(file.data(), int(file.size())),
                                                                SDL_RWclose);
    if (!in || !(IMG_isPNG(in.get()) || IMG_isJPG(in.get())))
        return {};
    const Surface read(IMG_Load_RW(in.get(), 0), SDL_FreeSurface);
    if (!read)
        return {};
    const Surface rgba(SDL_ConvertSurfaceFormat(read.get(), SDL_PIXELFORMAT_RGBA32, 0), SDL_FreeSurface);
    if (!rgba)
        return {};
    Image image(rgba->w, rgba->h);
    for (int y = 0; y < image.height; ++y)
    {
        const auto* row = reinterpret_cast<const Color*>(static_cast<const char*>(rgba->pixels) + y * rgba->pitch);
        std::transform(row, row + image.width, &image.At(0, y), Premultiplied);
    }
    return image;
}

Color Straight(Color color)
{
    const auto divide = [&](int value) { return uint8_t(std::min(255, (value * 255 + color.a / 2) / color.a)); };
    return color.a == 0 ? color : Color{divide(color.r), divide(color.g), divide(color.b), color.a};
}
} // namespace

Image::Image(int width, int height) : width(width), height(height), pixels(size_t(width) * height, Color{0, 0, 0, 0}) {}

std::optional<Image> Image::Decode(std::string_view file)
{
    const auto* bytes = reinterpret_cast<const uint8_t*>(file.data());
    int width = 0, height = 0;
    if (WebPGetInfo(bytes, file.size(), &width, &height))
        return DecodeWebP(bytes, file.size(), width, height);
    if (file.starts_with("\x89PNG"))
        return DecodePngOrJpeg(WithEnd(file));
    return DecodePngOrJpeg(file);
}

Bytes Image::ToPng() const
{
    std::vector<Color> straight(pixels.size());
    std::ranges::transform(pixels, straight.begin(), Straight);
    const Surface surface(
        SDL_CreateRGBSurfaceWithFormatFrom(straight.data(), width, height, 32, width * 4, SDL_PIXELFORMAT_RGBA32),
        SDL_FreeSurface);

    Bytes file;
    SDL_RWops out{};
    out.hidden.unknown.data1 = &file;
    out.write = [](SDL_RWops* to, const void* data, size_t size, size_t count)
    {
        static_cast<Bytes*>(to->hidden.unknown.data1)->append(static_cast<const char*>(data), size * count);
        return count;
    };
    return surface && IMG_SavePNG_RW(surface.get(), &out, 0) == 0 ? file : Bytes();
}
