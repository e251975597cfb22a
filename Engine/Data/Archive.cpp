#include "Engine/Data/Archive.h"

#include "Engine/Data/Resources.h"

#include <zip.h>

#include <deque>
#include <mutex>

namespace fs = std::filesystem;

namespace
{
constexpr zip_uint64_t LARGEST_FILE = 256 << 20, LARGEST_CONTENTS = 1 << 30;

using Source = std::unique_ptr<zip_source_t, void (*)(zip_source_t*)>;
using Zip = std::unique_ptr<zip_t, void (*)(zip_t*)>;

Source SourceOf(std::string_view bytes)
{
    return {zip_source_buffer_create(bytes.data(), bytes.size(), 0, nullptr), zip_source_free};
}

// An open zip takes over the caller's reference to the source. So this function adds a reference for the caller.
Zip OpenSource(const Source& source, int flags)
{
    Zip zip(source ? zip_open_from_source(source.get(), flags, nullptr) : nullptr, zip_discard);
    if (zip)
        zip_source_keep(source.get());
    return zip;
}

// Reads in pieces, so that a false size in the zip's directory can't make it allocate too much memory. Returns false if
// the entry is damaged.
bool ReadPieces(zip_t* zip, zip_uint64_t index, const std::function<void(std::string_view)>& take)
{
    zip_stat_t facts;
    if (zip_stat_index(zip, index, 0, &facts) != 0 || facts.size > LARGEST_FILE)
        return false;
    const std::unique_ptr<zip_file_t, int (*)(zip_file_t*)> file(zip_fopen_index(zip, index, 0), zip_fclose);
    char piece[1 << 16];
    for (zip_uint64_t total = 0; file && total <= facts.size;)
    {
        // The library compares the checksum only in the read after the last byte, so don't stop before that read.
        const zip_int64_t count = zip_fread(file.get(), piece, sizeof piece);
        if (count <= 0)
            return count == 0 && total == facts.size;
        take({piece, size_t(count)});
        total += zip_uint64_t(count);
    }
    return false;
}

std::optional<Bytes> ReadEntry(zip_t* zip, zip_uint64_t index)
{
    Bytes bytes;
    if (!ReadPieces(zip, index, [&](std::string_view piece) { bytes += piece; }))
        return std::nullopt;
    bytes.shrink_to_fit();
    return bytes;
}

// Returns false for a zip bomb, a small archive whose files are huge when they are unpacked.
bool HasSensibleSize(zip_t* zip)
{
    zip_uint64_t room = LARGEST_CONTENTS;
    for (zip_int64_t i = 0; i < zip_get_num_entries(zip, 0); ++i)
    {
        zip_stat_t facts;
        if (zip_stat_index(zip, zip_uint64_t(i), 0, &facts) != 0 || facts.size > room)
            return false;
        room -= facts.size;
    }
    return true;
}

bool IsWhole(const Zip& zip)
{
    if (!zip || !HasSensibleSize(zip.get()))
        return false;
    for (zip_int64_t i = 0; i < zip_get_num_entries(zip.get(), 0); ++i)
        if (!ReadPieces(zip.get(), zip_uint64_t(i), [](std::string_view) {}))
            return false;
    return true;
}

Bytes ContentOf(const Source& source)
{
    zip_stat_t facts;
    if (zip_source_stat(source.get(), &facts) != 0 || zip_source_open(source.get()) != 0)
        return {};
    Bytes bytes(facts.size, '\0');
    zip_source_read(source.get(), bytes.data(), bytes.size());
    zip_source_close(source.get());
    return bytes;
}
} // namespace

struct ZipReader
{
    Bytes bytes;
    Zip zip{nullptr, zip_discard};
    std::mutex reading;

    std::optional<Bytes> Read(zip_int64_t index)
    {
        const std::lock_guard lock(reading);
        return ReadEntry(zip.get(), zip_uint64_t(index));
    }

    static Ptr<Archive> ListFiles(const std::shared_ptr<ZipReader>& reader)
    {
        if (!reader->zip)
            return nullptr;
        const auto archive = MakePtr<Archive>();
        for (zip_int64_t i = 0; i < zip_get_num_entries(reader->zip.get(), 0); ++i)
        {
            const char* path = zip_get_name(reader->zip.get(), zip_uint64_t(i), 0);
            const std::string name = path ? fs::path(path).filename() : ""; // empty for a folder
            // Callers don't know whether the files were packed with their folder. Of two files with the same name, one
            // outside any folder wins, since the other may be an old copy.
            if (!name.empty() && (name == path || !archive->m_Files.contains(name)))
                archive->m_Files[name] = [reader, i] { return reader->Read(i); };
        }
        return archive;
    }
};

bool Archive::IsWhole(std::string_view bytes)
{
    return !bytes.empty() && ::IsWhole(OpenSource(SourceOf(bytes), ZIP_RDONLY));
}

Ptr<Archive> Archive::FromBytes(Bytes zip)
{
    if (!IsWhole(zip))
        return nullptr;
    const auto reader = std::make_shared<ZipReader>();
    reader->bytes = std::move(zip);
    reader->zip = OpenSource(SourceOf(reader->bytes), ZIP_RDONLY);
    return ZipReader::ListFiles(reader);
}

Ptr<Archive> Archive::FromFile(const fs::path& zip)
{
    const auto reader = std::make_shared<ZipReader>();
    reader->zip.reset(zip_open(zip.c_str(), ZIP_RDONLY, nullptr));
    return ::IsWhole(reader->zip) ? ZipReader::ListFiles(reader) : nullptr;
}

Ptr<Archive> Archive::FromResources(const std::vector<std::string>& paths)
{
    const auto archive = MakePtr<Archive>();
    const auto add = [&](const fs::path& file)
    {
        if (Resources::Exists(file.string()))
            archive->m_Files[file.filename()] = [file] { return Resources::Read(file.string()); };
    };
    for (const fs::path path : paths)
    {
        std::error_code noFolder;
        for (const fs::path& file : fs::directory_iterator(Resources::Folder() / path, noFolder))
            add(path / file.filename());
        if (noFolder && !Resources::Exists(path.string()))
            return nullptr;
        add(path);
    }
    return archive;
}

std::optional<Bytes> Archive::Read(std::string_view name) const
{
    const auto found = m_Files.find(name);
    return found == m_Files.end() ? std::nullopt : found->second();
}

Bytes Archive::ToZip() const
{
    // The library writes nothing if there are no files. An empty zip consists only of its end record.
    if (m_Files.empty())
        return "PK\5\6" + Bytes(18, '\0');

    constexpr time_t FIXED_TIME = 1'000'000'000; // So that the same files always give the same bytes.
    const Source target = SourceOf({});
    Zip zip = OpenSource(target, ZIP_TRUNCATE);
    std::deque<Bytes> contents;
    for (const auto& [name, read] : m_Files)
    {
        Source file = SourceOf(contents.emplace_back(read().value()));
        const zip_int64_t index = zip ? zip_file_add(zip.get(), name.c_str(), file.get(), ZIP_FL_ENC_UTF_8) : -1;
        if (index < 0)
            throw std::runtime_error("Archive: " + name + " could not be packed");
        file.release();
        // Pictures and sounds are compressed already.
        zip_set_file_compression(zip.get(), zip_uint64_t(index), ZIP_CM_STORE, 0);
        zip_file_set_mtime(zip.get(), zip_uint64_t(index), FIXED_TIME, 0);
    }
    if (zip_close(zip.get()) != 0)
        throw std::runtime_error("Archive: the zip could not be written");
    zip.release();
    contents.clear();
    return ContentOf(target);
}

void ArchiveLoad::Finish(Ptr<Archive> opened, std::string failure)
{
    done = true;
    progress = 1;
    archive = std::move(opened);
    error = archive ? "" : std::move(failure);
}
