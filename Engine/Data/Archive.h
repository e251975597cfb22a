// A set of files, either from a zip archive or from the game's built-in files. Each file is found by its name without
// the folder, read each time it is asked for, and returned as raw bytes. Any thread may read. A zip archive stays open
// as long as its Archive object exists.
#pragma once

#include "Engine/Core/Bytes.h"
#include "Engine/Core/Ptr.h"

#include <filesystem>
#include <functional>
#include <map>
#include <optional>
#include <vector>

class Archive
{
public:
    // Whether the bytes are a zip without a damaged file. This reads all files, so call it on the worker thread.
    static bool IsWhole(std::string_view zip);
    // Null if the zip is damaged.
    static Ptr<Archive> FromBytes(Bytes zip);
    // Null if the file is no zip or is damaged. Only the names of its files stay in memory.
    static Ptr<Archive> FromFile(const std::filesystem::path& zip);
    // An archive of these built-in files and of all files in these built-in folders. Null if one of the paths doesn't
    // exist.
    static Ptr<Archive> FromResources(const std::vector<std::string>& paths);

    // `name` includes the extension.
    std::optional<Bytes> Read(std::string_view name) const;

    Bytes ToZip() const;

private:
    friend struct ZipReader;

    std::map<std::string, std::function<std::optional<Bytes>()>, std::less<>> m_Files;
};

// An archive that is being loaded. Check `done` each frame; once it is true, either `archive` or `error` is set.
struct ArchiveLoad
{
    bool done = false;
    float progress = 0;
    std::string error;
    // True if the host gave no complete reply. Then other downloads from it may fail too.
    bool isLineBad = false;
    Ptr<Archive> archive;

    // If `opened` is null, `failure` becomes the error text.
    void Finish(Ptr<Archive> opened, std::string failure = "The archive is damaged.");
};
