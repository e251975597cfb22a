// Files by name: those of a zip archive, or built-in ones that stand in for one. A file is read when it is asked for,
// and decoded by whoever owns its kind. Any thread may read; an archive closes with its last Ptr.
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
    // Whether the bytes are a zip, none of whose files is damaged. All are read for that, so it belongs on the worker.
    static bool IsWhole(std::string_view zip);
    // None unless it is whole.
    static Ptr<Archive> FromBytes(Bytes zip);
    // None when it is no zip. Only the list of names is held in memory.
    static Ptr<Archive> FromFile(const std::filesystem::path& zip);
    // Over these built-in files and all files in these built-in folders, each under its name without the folder. None
    // when one of them is missing.
    static Ptr<Archive> FromResources(const std::vector<std::string>& paths);

    // By its name with the ending.
    std::optional<Bytes> Read(std::string_view name) const;

    // The bytes of a zip with the same files, as a file server hands them out.
    Bytes ToZip() const;

private:
    friend struct ZipReader;

    std::map<std::string, std::function<std::optional<Bytes>()>, std::less<>> m_Files;
};

// An archive on its way: look at it once a frame. When it is done it has the archive or an error text.
struct ArchiveLoad
{
    bool done = false;
    float progress = 0;
    std::string error;
    // There was no whole reply, so the host may be out of reach for others too.
    bool isLineBad = false;
    Ptr<Archive> archive;

    // Without an archive, the failure becomes the error text.
    void Finish(Ptr<Archive> opened, std::string failure = "The archive is damaged.");
};
