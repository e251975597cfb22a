#include "Engine/Data/Files.h"

#include "Engine/Core/Format.h"
#include "Engine/Core/Log.h"
#include "Engine/Device/DeviceFacts.h"
#include "Engine/Scene/Application.h"

#include <fcntl.h>
#include <unistd.h>

#include <algorithm>
#include <fstream>

namespace fs = std::filesystem;

namespace
{
// The extension of a file that is still being written. No other file may have it.
constexpr std::string_view DRAFT = ".half-written";

bool WriteThrough(int descriptor, std::string_view bytes)
{
    while (!bytes.empty())
    {
        const ssize_t written = write(descriptor, bytes.data(), bytes.size());
        if (written < 0 && errno != EINTR)
            return false;
        bytes.remove_prefix(size_t(std::max<ssize_t>(written, 0)));
    }
    return fdatasync(descriptor) == 0;
}
} // namespace

std::optional<Bytes> ReadFile(const fs::path& file)
{
    std::error_code error;
    const uintmax_t size = fs::file_size(file, error);
    if (error == std::errc::no_such_file_or_directory || error == std::errc::not_a_directory)
        return std::nullopt;
    Bytes bytes(error ? 0 : size, '\0');
    if (error || !std::ifstream(file, std::ios::binary).read(bytes.data(), std::ssize(bytes)))
        throw UnreadableFile(file.string() + " is there, but can't be read");
    return bytes;
}

bool WriteFile(const fs::path& file, std::string_view bytes)
{
    std::error_code ignored;
    fs::create_directories(file.parent_path(), ignored);
    std::string draft = (file.string() + ".XXXXXX").append(DRAFT);
    const int descriptor = mkostemps(draft.data(), int(DRAFT.size()), O_CLOEXEC);
    const bool written = descriptor >= 0 && WriteThrough(descriptor, bytes) && rename(draft.c_str(), file.c_str()) == 0;
    const std::error_code error(errno, std::generic_category());
    if (descriptor >= 0)
        close(descriptor);
    if (written)
        return true;
    fs::remove(draft, ignored);
    Log::Warning(Format("{0} could not be written: {1}", file.string(), error.message()));
    return false;
}

std::optional<fs::path> WriteCopy(const fs::path& file, std::string_view bytes)
{
    const Files folder(file.parent_path());
    const std::string name = file.filename();
    std::string copy = name;
    // A file that can't be read counts as different, so it stays too.
    for (int number = 2; folder.Exists(copy) && folder.Read(copy) != bytes; ++number)
        copy = name + std::to_string(number);
    return folder.Write(copy, bytes) ? std::optional(folder.Folder() / copy) : std::nullopt;
}

void SweepDrafts(const fs::path& folder)
{
    // A file that is less than a minute old may still be in use by a running program.
    const fs::file_time_type longAgo = fs::file_time_type::clock::now() - std::chrono::minutes(1);
    std::error_code ignored;
    for (fs::recursive_directory_iterator file(folder, ignored), end; file != end; file.increment(ignored))
        if (file->path().extension() == DRAFT && file->last_write_time(ignored) < longAgo)
            fs::remove(file->path(), ignored);
}

TemporaryFolder::TemporaryFolder()
{
    std::string name = fs::temp_directory_path() / "jade-crown-XXXXXX";
    if (!mkdtemp(name.data()))
        throw std::runtime_error("the folder " + name + " could not be made");
    path = name;
}

TemporaryFolder::~TemporaryFolder()
{
    std::error_code ignored;
    fs::remove_all(path, ignored);
}

Files::Files() : Files(App().Device().dataFolder) {}

Files::Files(fs::path folder) : m_Folder(std::move(folder)) {}

bool Files::Exists(std::string_view name) const
{
    const std::optional<fs::path> path = PathOf(name);
    std::error_code ignored;
    return path && fs::is_regular_file(*path, ignored);
}

std::optional<Bytes> Files::Read(std::string_view name) const
try
{
    const std::optional<fs::path> path = PathOf(name);
    return path ? ReadFile(*path) : std::nullopt;
}
catch (const UnreadableFile& failure)
{
    Log::Warning(failure.what());
    return std::nullopt;
}

bool Files::Write(std::string_view name, std::string_view bytes) const
{
    const std::optional<fs::path> path = PathOf(name);
    return path && WriteFile(*path, bytes);
}

void Files::Delete(std::string_view name) const
{
    if (const std::optional<fs::path> path = PathOf(name))
        unlink(path->c_str());
}

std::optional<fs::path> Files::PathOf(std::string_view name) const
{
    const fs::path path(name);
    if (path.is_relative() && std::ranges::count(path, "..") == 0 && name.find('\0') == std::string_view::npos)
        return m_Folder / path;
    Log::Warning(Format("{0} is no name in the data folder", name));
    return std::nullopt;
}
