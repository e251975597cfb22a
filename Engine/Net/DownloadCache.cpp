#include "Engine/Net/DownloadCache.h"

#include "Engine/Core/Format.h"
#include "Engine/Data/Ciphers.h"
#include "Engine/Data/Files.h"
#include "Engine/Net/HttpClient.h"
#include "Engine/Scene/Application.h"
#include "Engine/Scene/Worker.h"

#include <algorithm>

namespace fs = std::filesystem;

namespace
{
// A download may take any time, but not stand still for longer than this.
constexpr double MOST_SILENT_SECONDS = 30;
constexpr size_t LARGEST_ARCHIVE = 512 << 20;

// Whether the file is a cached copy, judging by its name (see PathOf). The cache deletes no other files.
bool IsCopy(const fs::path& file)
{
    constexpr size_t DIGITS = 32;
    const std::string name = file.filename().string();
    return name.find_first_not_of("0123456789abcdef") == DIGITS && name[DIGITS] == '_' && name.ends_with(".zip");
}

// Marks a copy as used now, by setting its file time.
bool Touch(const fs::path& copy)
{
    std::error_code error;
    fs::last_write_time(copy, fs::file_time_type::clock::now(), error);
    return !error;
}

// All copies, each with the time when it was last used.
std::vector<std::pair<fs::file_time_type, fs::path>> CopiesIn(const fs::path& folder)
{
    std::error_code ignored;
    std::vector<std::pair<fs::file_time_type, fs::path>> copies;
    for (const fs::directory_entry& entry : fs::directory_iterator(folder, ignored))
        if (IsCopy(entry))
            copies.emplace_back(entry.last_write_time(ignored), entry.path());
    return copies;
}

void Trim(const fs::path& folder, int64_t limit)
{
    auto copies = CopiesIn(folder);
    std::ranges::sort(copies, std::greater());

    int64_t size = 0;
    std::error_code ignored;
    for (const auto& [used, copy] : copies)
        if ((size += int64_t(fs::file_size(copy, ignored))) > limit)
            fs::remove(copy, ignored);
}

Ptr<Archive> Store(Bytes zip, const fs::path& copy, int64_t limit)
{
    if (std::ssize(zip) > limit || !Archive::IsWhole(zip) || !WriteFile(copy, zip))
        return Archive::FromBytes(std::move(zip));
    // Opened from the stored file, since the archive then takes hardly any memory.
    const Ptr<Archive> onDisk = Archive::FromFile(copy);
    Touch(copy);
    Trim(copy.parent_path(), limit);
    return onDisk ? onDisk : Archive::FromBytes(std::move(zip));
}
} // namespace

DownloadCache::DownloadCache() : m_Folder(Files().Folder() / "downloads") {}

bool DownloadCache::MarkAsUsed(std::string_view url, int version)
{
    return Touch(PathOf(url, version));
}

bool DownloadCache::Clear()
{
    bool isClear = true;
    for (const auto& [used, copy] : CopiesIn(m_Folder))
    {
        std::error_code error;
        fs::remove(copy, error);
        isClear &= !error;
    }
    return isClear;
}

MutablePtr<ArchiveLoad> DownloadCache::Load(const std::string& url, int version)
{
    const MutablePtr<ArchiveLoad> load = MakePtr<ArchiveLoad>();
    const fs::path copy = PathOf(url, version);
    App().Single<Worker>().Compute<Ptr<Archive>>([copy] { return Touch(copy) ? Archive::FromFile(copy) : nullptr; },
                                                 [=, this](Ptr<Archive> stored)
                                                 { stored ? load->Finish(stored) : Fetch(url, copy, load); });
    return load;
}

fs::path DownloadCache::PathOf(std::string_view url, int version) const
{
    return m_Folder / Format("{0}_{1}.zip", Ciphers::Md5(url.substr(0, url.find('?'))), version);
}

void DownloadCache::Fetch(const std::string& url, const fs::path& copy, const MutablePtr<ArchiveLoad>& load)
{
    const double start = App().Time().Now(Clock::Real);
    const auto onProgress = [=](HttpRequest& request, int64_t received, int64_t announced)
    {
        request.timeout = App().Time().Now(Clock::Real) - start + MOST_SILENT_SECONDS;
        load->progress = announced > 0 ? float(received) / float(announced) : 0;
    };
    App().Single<HttpClient>().Send({.url = url,
                                     .mayArriveTwice = true,
                                     .timeout = MOST_SILENT_SECONDS,
                                     .longestReply = LARGEST_ARCHIVE,
                                     .onProgress = onProgress,
                                     .onFinished = [=, this](HttpRequest& request) { Take(request, copy, load); }});
}

void DownloadCache::Take(HttpRequest& request, const fs::path& copy, const MutablePtr<ArchiveLoad>& load)
{
    load->isLineBad = request.state != HttpState::Finished;
    if (load->isLineBad)
        return load->Finish(nullptr, request.error);
    if (request.status != 200)
        return load->Finish(nullptr, Format("{0} {1}", request.status, request.reason));
    App().Single<Worker>().Compute<Ptr<Archive>>([zip = std::move(request.reply), copy, limit = m_Limit]() mutable
                                                 { return Store(std::move(zip), copy, limit); },
                                                 [load](Ptr<Archive> archive)
                                                 {
                                                     if (!archive)
                                                         App().Single<HttpClient>().Distrust();
                                                     load->Finish(archive);
                                                 });
}
