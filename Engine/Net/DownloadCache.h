// Downloads archives and caches them on the device: App().Single<DownloadCache>(). A copy is identified by its version
// and its address, without the query. Beyond the size limit, the least recently used copies are deleted.
#pragma once

#include "Engine/Data/Archive.h"

#include <cstdint>

struct HttpRequest;

class DownloadCache
{
public:
    DownloadCache();

    // Sets the size limit of the cache. Copies beyond it are deleted when the next download is stored.
    void SetLimit(int64_t bytes) { m_Limit = bytes; }

    // Returns false if there is no stored copy of this address and version.
    bool MarkAsUsed(std::string_view url, int version);
    // False when something could not be deleted. Archives that are open stay readable.
    bool Clear();

    // Opens the stored copy. If it is missing or damaged, downloads the archive. A damaged download is an error and is
    // not stored.
    MutablePtr<ArchiveLoad> Load(const std::string& url, int version);

private:
    std::filesystem::path PathOf(std::string_view url, int version) const;
    void Fetch(const std::string& url, const std::filesystem::path& copy, const MutablePtr<ArchiveLoad>& load);
    void Take(HttpRequest& request, const std::filesystem::path& copy, const MutablePtr<ArchiveLoad>& load);

    std::filesystem::path m_Folder;
    int64_t m_Limit = INT64_MAX;
};
