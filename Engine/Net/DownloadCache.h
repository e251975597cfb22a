// Downloads archives and keeps them on the device, App().Single<DownloadCache>(). A copy is known by its address
// without the query, and its version. Beyond the limit, the copies used longest ago go first.
#pragma once

#include "Engine/Data/Archive.h"

#include <cstdint>

struct HttpRequest;

class DownloadCache
{
public:
    DownloadCache();

    // In bytes; it takes effect with the next copy stored.
    void SetLimit(int64_t bytes) { m_Limit = bytes; }

    // False when there is no such copy.
    bool MarkAsUsed(std::string_view url, int version);
    // False when something could not be deleted. Archives that are open stay readable.
    bool Clear();

    // Opens the stored copy, or else fetches it. What arrives damaged is an error, and is not stored.
    MutablePtr<ArchiveLoad> Load(const std::string& url, int version);

private:
    std::filesystem::path PathOf(std::string_view url, int version) const;
    void Fetch(const std::string& url, const std::filesystem::path& copy, const MutablePtr<ArchiveLoad>& load);
    void Take(HttpRequest& request, const std::filesystem::path& copy, const MutablePtr<ArchiveLoad>& load);

    std::filesystem::path m_Folder;
    int64_t m_Limit = INT64_MAX;
};
