#pragma once

#include "Engine/Core/Bytes.h"
#include "Engine/Core/DateTime.h"
#include "Engine/Data/Json.h"

#include <filesystem>
#include <functional>

namespace LocalServer
{
// What the server can't know by itself, as it knows nothing of the client. The functions are called on any thread.
struct Options
{
    Bytes bodyKey;
    // Where the world is kept between runs; without one it lasts as long as the server.
    std::filesystem::path worldFile;
    // Of a new world's chances.
    int64_t seed = 0;
    // What a new lord becomes: a file in Data/Lords.
    std::string start = "new";
    // The time in the server's zone, before what has been skipped.
    std::function<DateTime()> clock;
    // Only tests read them.
    bool keepsRequests = false;

    // The names of the languages on offer, the version of their files, and the file of one.
    std::vector<std::string> languages;
    int languageVersion = 1;
    std::function<std::string(const std::string& language)> printLanguage;

    // The code table of the asset archives, and the archive of a file name or none.
    std::function<Json()> describeArchives;
    std::function<std::optional<Bytes>(const std::string& fileName)> packArchive;
};
} // namespace LocalServer
