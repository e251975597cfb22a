#pragma once

#include "Engine/Core/Bytes.h"

#include <filesystem>
#include <optional>
#include <string_view>

// The built-in files in the folder Resources. Paths are relative to it, case-sensitive, and include the extension; a
// path that leads out of the folder finds nothing. Any thread may read.
namespace Resources
{
// The folder Resources beside the program, or else in the nearest folder above it.
const std::filesystem::path& Folder();
bool Exists(std::string_view path);
std::optional<Bytes> Read(std::string_view path);
} // namespace Resources
