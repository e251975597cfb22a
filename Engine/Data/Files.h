// App().Single<Files>() reads and writes the files in the application's private data folder. Call it only on the main
// thread. Other threads must get a copy of the Files object.
#pragma once

#include "Engine/Core/Bytes.h"

#include <filesystem>
#include <optional>
#include <stdexcept>
#include <string_view>

// Thrown if a file exists but can't be read. Don't overwrite such a file, since its data may still be intact.
struct UnreadableFile : std::runtime_error
{
    using std::runtime_error::runtime_error;
};

// Returns nullopt if the file doesn't exist. Throws UnreadableFile.
std::optional<Bytes> ReadFile(const std::filesystem::path& file);
// Creates missing folders. Writes a temporary file and renames it, so after a crash either the old or the new file is
// complete. Only the user who runs the program can read the file. On failure, logs a warning and returns false.
bool WriteFile(const std::filesystem::path& file, std::string_view bytes);
// Like WriteFile, but never replaces a file with other contents, since that may be the only copy of lost data. Instead,
// the new file gets a number after its name. Returns the path of the new file, or nullopt on failure.
std::optional<std::filesystem::path> WriteCopy(const std::filesystem::path& file, std::string_view bytes);
// Removes the temporary files that interrupted writes have left in the folder and its subfolders.
void SweepDrafts(const std::filesystem::path& folder);

// A new folder inside the system's temporary folder, removed with this object.
struct TemporaryFolder
{
    TemporaryFolder();
    ~TemporaryFolder();
    TemporaryFolder(const TemporaryFolder&) = delete;

    std::filesystem::path path;
};

// Reads and writes the files in one folder. Their names are paths inside it, such as "images/a1b2". A path that leads
// out of the folder is refused with a warning.
class Files
{
public:
    Files();
    explicit Files(std::filesystem::path folder);

    const std::filesystem::path& Folder() const { return m_Folder; }

    bool Exists(std::string_view name) const;
    // For data that can be downloaded again: a file that can't be read is treated as missing, with a warning.
    std::optional<Bytes> Read(std::string_view name) const;
    bool Write(std::string_view name, std::string_view bytes) const;
    void Delete(std::string_view name) const;

private:
    std::optional<std::filesystem::path> PathOf(std::string_view name) const;

    std::filesystem::path m_Folder;
};
