#include "Project/Global/Managers/Resource/BundleFiles.h"

#include "Engine/Core/Format.h"
#include "Engine/Data/Archive.h"
#include "Engine/Data/Ciphers.h"
#include "Engine/Data/Files.h"
#include "Engine/Data/Resources.h"

using GLEnum::BundleType;

namespace
{
// The paths of the files that belong to the archive `type`, relative to `root`. Sorted alphabetically.
std::vector<std::string> PathsOf(BundleType type, const std::filesystem::path& root)
{
    const bool isClips = type == BundleType::AudioClips;
    const bool isTextures = type >= BundleType::VNCharacter && type <= BundleType::InGameBG;
    const std::string folder = isClips ? "AudioClips/" : isTextures ? Format("Textures/{0}/", type) : "Atlases/";
    const std::string prefix = isClips || isTextures ? "" : NameOf(type) + "Atlas";

    std::vector<std::string> paths;
    std::error_code missingFolder;
    for (const auto& file : std::filesystem::directory_iterator(root / folder, missingFolder))
    {
        const std::string name = file.path().filename();
        if (name.starts_with(prefix) || (type == BundleType::HeroProfile && name == BundleFiles::FILE_LIST))
            paths.push_back(folder + name);
    }
    std::ranges::sort(paths);
    return paths;
}

std::vector<BundleFiles::Description> DescribeAll()
{
    std::vector<BundleFiles::Description> descriptions;
    for (const BundleType type : MembersOf<BundleType>())
        if (type != BundleType::None)
            descriptions.push_back(BundleFiles::Describe(type, Resources::Folder()));
    return descriptions;
}
} // namespace

const std::vector<BundleFiles::Description>& BundleFiles::Describe()
{
    static const std::vector<Description> DESCRIPTIONS = DescribeAll();
    return DESCRIPTIONS;
}

BundleFiles::Description BundleFiles::Describe(BundleType type, const std::filesystem::path& root)
{
    std::string listing;
    size_t bytes = 0;
    for (const std::string& path : PathsOf(type, root))
    {
        const Bytes file = ReadFile(root / path).value_or("");
        listing += Format("{0} {1}\n", path, Ciphers::Md5(file));
        bytes += file.size();
    }
    return {type, std::stoi(Ciphers::Md5(listing).substr(0, 7), nullptr, 16), static_cast<float>(bytes) / 1024};
}

Ptr<Archive> BundleFiles::OpenBuiltIn(BundleType type)
{
    const std::vector<std::string> paths = PathsOf(type, Resources::Folder());
    return paths.empty() ? nullptr : Archive::FromResources(paths);
}

std::optional<Bytes> BundleFiles::Pack(std::string_view fileName)
{
    const std::optional<BundleType> type = ValueOf<BundleType>(fileName.substr(0, fileName.find('_')));
    const Ptr<Archive> archive = type && fileName.ends_with(EXTENSION) ? OpenBuiltIn(*type) : nullptr;
    return archive ? std::optional(archive->ToZip()) : std::nullopt;
}
