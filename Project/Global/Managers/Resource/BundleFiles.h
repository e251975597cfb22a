#pragma once

#include "Engine/Core/Bytes.h"
#include "Engine/Core/Ptr.h"
#include "Project/Data/GLEnum/Application.h"

#include <filesystem>

class Archive;

// What each archive holds. The files lie once, under Resources/: the game reads them there when it has no file server,
// and a file server packs the same into zips. For any thread.
namespace BundleFiles
{
inline constexpr std::string_view EXTENSION = ".zip";
// In the heroes' archive: the names of its atlases, with commas between them.
inline constexpr std::string_view FILE_LIST = "filelist";

struct Description
{
    GLEnum::BundleType type;
    // It changes with the files' names and contents.
    int version = 0;
    float kilobytes = 0;
};

// Every built-in archive. Their files are read for that, once in a run.
const std::vector<Description>& Describe();
// One, in a folder that is laid out like Resources/.
Description Describe(GLEnum::BundleType type, const std::filesystem::path& root);
// None when its files are missing.
Ptr<Archive> OpenBuiltIn(GLEnum::BundleType type);
// The zip that is asked for under this name ("VNBG_Android.zip"): the same for every platform and language.
std::optional<Bytes> Pack(std::string_view fileName);
} // namespace BundleFiles
