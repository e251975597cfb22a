#pragma once

#include "Engine/Core/Bytes.h"
#include "Engine/Core/Ptr.h"
#include "Project/Data/GLEnum/Application.h"

#include <filesystem>

class Archive;

// Reads the files of each archive from Resources/, or packs them into a zip for a file server. These functions can be
// called on any thread.
namespace BundleFiles
{
inline constexpr std::string_view EXTENSION = ".zip";
// The file in the heroes' archive that lists the names of its atlases, separated by commas.
inline constexpr std::string_view FILE_LIST = "filelist";

struct Description
{
    GLEnum::BundleType type;
    // Changes when the name or the content of a file changes.
    int version = 0;
    float kilobytes = 0;
};

// Describes all built-in archives. The first call reads all their files.
const std::vector<Description>& Describe();
// Describes one archive. `root` is a folder with the same layout as Resources/.
Description Describe(GLEnum::BundleType type, const std::filesystem::path& root);
// Null if the archive's files are missing.
Ptr<Archive> OpenBuiltIn(GLEnum::BundleType type);
// The zip with this file name, such as "VNBG_Android.zip". Its content is the same for every platform and language.
std::optional<Bytes> Pack(std::string_view fileName);
} // namespace BundleFiles
