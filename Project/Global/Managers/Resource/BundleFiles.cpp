#include "Project/Global/Managers/Resource/BundleFiles.h"

#include "Engine/Core/Format.h"
#include "Engine/Data/Archive.h"
#include "Engine/Data/Ciphers.h"
#include "Engine/Data/Resources.h"

using GLEnum::BundleType;

namespace
{
// The paths of the archive's built-in files, in the order of the alphabet.
std::vector<std::string> PathsOf(BundleType type)
{
    const bool isClips = type == BundleType::AudioClips;
    const bool isTextures = type >= BundleType::VNCharacter && type <= BundleType::InGameBG;
    const std::string folder = isClips ? "AudioClips/" : isTextures ? Format("Textures/{0}/", type) : "Atlases/";
    const std::string prefix = isClips || isTextures ? "" : NameOf(type) + "Atlas";

    std::vector<std::string> paths;
    std::error_code missingFolder;
    for (const auto& file : std::filesystem::directory_iterator(Resources::Folder() / folder, missingFolder))
    {
        const std::string name = file.path().filename();
        if (name.starts_with(prefix) || (type == BundleType::HeroProfile && name == BundleFiles::FILE_LIST))
            paths.push_back(folder + name);
    }
    std::ranges::sort(paths);
    return paths;
}

BundleFiles::Description DescriptionOf(BundleType type)
{
    std::string listing;
    uintmax_t bytes = 0;
    for (const std::string& path : PathsOf(type))
    {
        const uintmax_t size = std::filesystem::file_size(Resources::Folder() / path);
        listing += Format("{0} {1}\n", path, size);
        bytes += size;
    }
    return {type, std::stoi(Ciphers::Md5(listing).substr(0, 7), nullptr, 16), static_cast<float>(bytes) / 1024};
}
} // namespace

std::vector<BundleFiles::Description> BundleFiles::Describe()
{
    std::vector<Description> descriptions;
    for (const BundleType type : MembersOf<BundleType>())
        if (type != BundleType::None)
            descriptions.push_back(DescriptionOf(type));
    return descriptions;
}

Ptr<Archive> BundleFiles::OpenBuiltIn(BundleType type)
{
    const std::vector<std::string> paths = PathsOf(type);
    return paths.empty() ? nullptr : Archive::FromResources(paths);
}

std::optional<Bytes> BundleFiles::Pack(std::string_view fileName)
{
    const std::optional<BundleType> type = ValueOf<BundleType>(fileName.substr(0, fileName.find('_')));
    const Ptr<Archive> archive = type && fileName.ends_with(EXTENSION) ? OpenBuiltIn(*type) : nullptr;
    return archive ? std::optional(archive->ToZip()) : std::nullopt;
}
