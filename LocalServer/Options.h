#pragma once

#include "Engine/Core/Bytes.h"
#include "Engine/Core/DateTime.h"
#include "Engine/Data/Json.h"

#include <filesystem>
#include <functional>

namespace LocalServer
{
// The server's settings, and what it needs from the client. The functions are called on any thread.
struct Options
{
    Bytes bodyKey;
    // The file in which the world is saved. Without one the world is lost when the server ends.
    std::filesystem::path worldFile;
    // Determines the random numbers of a new world.
    int64_t seed = 0;
    // The starting point of new lords: the name of a file in Data/Lords.
    std::string start = "new";
    // The current time in the server's time zone, without the time that `Server::Skip` adds.
    std::function<DateTime()> clock;
    // Whether the server records the requests that it gets, for `Server::Requests`. Only tests need this.
    bool keepsRequests = false;

    // The names of the available languages.
    std::vector<std::string> languages;

    // `describeArchives`: returns the list of the asset archives. `packArchive`: returns the archive with this file
    // name, or nothing.
    std::function<Json()> describeArchives;
    std::function<std::optional<Bytes>(const std::string& fileName)> packArchive;
};
} // namespace LocalServer
