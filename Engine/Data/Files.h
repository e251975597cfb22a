// The application's private data folder, App().Single<Files>(). A copy of it works on any thread.
#pragma once

#include "Engine/Core/Bytes.h"

#include <filesystem>
#include <optional>
#include <stdexcept>
#include <string_view>

// The file is there, but its bytes can't be had. Whoever keeps something in it must not write over it.
struct UnreadableFile : std::runtime_error
{
    using std::runtime_error::runtime_error;
};

// None when the file is absent. Throws UnreadableFile.
std::optional<Bytes> ReadFile(const std::filesystem::path& file);
// Makes missing folders, writes beside the old file and renames, so a crash leaves the old or the new one whole. Only
// its user can read the file. False, with a warning, when it could not be written.
bool WriteFile(const std::filesystem::path& file, std::string_view bytes);
// Removes what writes that were killed have left in and below the folder.
void SweepDrafts(const std::filesystem::path& folder);

// A fresh folder below the system's temporary one, removed with this object.
struct TemporaryFolder
{
    TemporaryFolder();
    ~TemporaryFolder();
    TemporaryFolder(const TemporaryFolder&) = delete;

    std::filesystem::path path;
};

// Names are paths below the folder, such as "images/a1b2". One that leads out of it names no file.
class Files
{
public:
    Files();
    explicit Files(std::filesystem::path folder);

    const std::filesystem::path& Folder() const { return m_Folder; }

    bool Exists(std::string_view name) const;
    // For what can be fetched again: an unreadable file gives none too, and a warning.
    std::optional<Bytes> Read(std::string_view name) const;
    bool Write(std::string_view name, std::string_view bytes) const;
    void Delete(std::string_view name) const;

private:
    std::optional<std::filesystem::path> PathOf(std::string_view name) const;

    std::filesystem::path m_Folder;
};
