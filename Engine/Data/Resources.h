#pragma once

#include "Engine/Core/Bytes.h"

#include <filesystem>
#include <optional>
#include <string_view>

// The built-in files under Resources/, by their path with its ending, from any thread. Case matters; a path that leads
// out of the folder finds nothing.
namespace Resources
{
// The nearest folder of that name at or above the program's own.
const std::filesystem::path& Folder();
bool Exists(std::string_view path);
std::optional<Bytes> Read(std::string_view path);
} // namespace Resources
