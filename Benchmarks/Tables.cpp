// Measures how long the game takes to read all code tables from their files in the cache.

#include "Benchmarks/Bench.h"
#include "Engine/Data/Ciphers.h"
#include "Engine/Data/Files.h"
#include "Engine/Device/DeviceFacts.h"
#include "LocalServer/CodeTables.h"
#include "Programs/Support/LocalServing.h"
#include "Project/Data/DM.h"
#include "Project/Data/Edit.h"
#include "Project/Data/FileManager.h"
#include "Project/Global/Managers/Security/SecurityUtil.h"

namespace
{
// Writes all tables to the cache. Returns the tables with their hashes. The first one is the table of texts.
std::vector<std::pair<CodeTable, std::string>> FillCache(const SecurityUtil& cipher)
{
    const LocalServer::Options options = LocalServing::OptionsOfThisBuild();
    LocalServer::CodeTables server(options);
    std::vector<std::pair<CodeTable, std::string>> tables;
    for (int id = server.FIRST; id <= server.LAST; ++id)
    {
        const auto table = CodeTable(id - server.FIRST);
        FileManager::CodeData(table).Save(cipher.Encrypt(Ciphers::Gzip(server.Reply(id, "Korean").ToText())));
        tables.emplace(id == HeaderIDs::FORMAT_CODE_DATA ? tables.begin() : tables.end(), table,
                       server.Hash(id, "Korean"));
    }
    return tables;
}

// In the game, the worker thread reads, checks and parses the files. Here a single thread does everything.
void TablesFromCache(benchmark::State& state)
{
    // The folder must outlive the application, which saves once more when it ends.
    const TemporaryFolder folder;
    BenchApp app;
    app.Device().dataFolder = folder.path;
    const SecurityUtil cipher;
    const auto tables = FillCache(cipher);
    for (auto _ : state)
        for (const auto& [table, hash] : tables)
        {
            const Bytes text = cipher.DecodeReply(FileManager::CodeData(table).Read().value()).value();
            if (Ciphers::Md5(text) != hash)
                throw std::runtime_error("the cache has changed a table");
            EditDM().Extractor().ExtractText(table, text);
        }
}
BENCHMARK(TablesFromCache);
LIMIT(TablesFromCache, 100);
} // namespace
