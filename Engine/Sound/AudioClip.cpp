#include "Engine/Sound/AudioClip.h"

#include "Engine/Data/Archive.h"
#include "Engine/Data/Resources.h"

namespace
{
constexpr const char* ENDING = ".ogg";

// The little-endian number at `offset` from the position `mark`, or 0 if the file doesn't contain it.
uint64_t NumberAt(std::string_view file, size_t mark, size_t offset, size_t size)
{
    if (mark == std::string_view::npos || mark + offset + size > file.size())
        return 0;
    uint64_t number = 0;
    while (size-- > 0)
        number = number << 8 | uint8_t(file[mark + offset + size]);
    return number;
}
} // namespace

Ptr<AudioClip> AudioClip::Load(std::string_view path)
{
    return FromBytes(std::string(path.substr(path.rfind('/') + 1)), Resources::Read(std::string(path) + ENDING));
}

Ptr<AudioClip> AudioClip::Load(const Archive& archive, std::string_view name)
{
    return FromBytes(std::string(name), archive.Read(std::string(name) + ENDING));
}

Ptr<AudioClip> AudioClip::FromBytes(std::string name, std::optional<Bytes> file)
{
    if (!file || !file->starts_with("OggS"))
        return nullptr;
    // The first header contains the samples per second, and the last page the number of all samples.
    const uint64_t rate = NumberAt(*file, file->find("\1vorbis"), 12, 4);
    const uint64_t samples = NumberAt(*file, file->rfind("OggS"), 6, 8);
    if (rate == 0 || samples == 0)
        return nullptr;

    const auto clip = MakePtr<AudioClip>();
    clip->m_Name = std::move(name);
    clip->m_File = std::move(*file);
    clip->m_Seconds = double(samples) / double(rate);
    return clip;
}
