#pragma once
// Reads a code table into records, which replace the old ones.

#include "Project/Data/Tables/CodeTable.h"

#include <cstdint>
#include <set>

class Json;

class CodeDataExtractor
{
public:
    // The address from which the archives in the `BundleInfo` table are downloaded, and how much disk space they may
    // use.
    struct BundleSource
    {
        std::string url;
        int64_t maxSize;
    };

    // If the table can't be read, these throw JsonError and change nothing.
    void Extract(CodeTable table, const Json& json, const BundleSource& bundles = {});
    void ExtractText(CodeTable table, std::string_view text, const BundleSource& bundles = {});

    // Whether the table has been read in this run.
    bool IsLoaded(CodeTable table) const { return m_Loaded.contains(table); }

private:
    static void Replace(CodeTable table, const Json& json, const BundleSource& bundles);
    // Updates other data that depends on this table, such as the game's tips.
    static void Announce(CodeTable table);

    std::set<CodeTable> m_Loaded;
};
