#pragma once
// Turns the text of a code table into records, and puts them in the place of the old ones.

#include "Project/Data/Tables/CodeTable.h"

#include <cstdint>
#include <set>

class Json;

class CodeDataExtractor
{
public:
    // Where the archives that the archive table lists come from, and how much of the disk they may take.
    struct BundleSource
    {
        std::string url;
        int64_t maxSize;
    };

    // Throws JsonError for a table that cannot be read; the old records and the load flag then stay as they were.
    // The format table must come before the buildings, whose tips are looked up here.
    void Extract(CodeTable table, const Json& json, const BundleSource& bundles = {});
    void ExtractText(CodeTable table, std::string_view text, const BundleSource& bundles = {});

    // Whether the table has been read in this run.
    bool IsLoaded(CodeTable table) const { return m_Loaded.contains(table); }

private:
    static void Replace(CodeTable table, const Json& json, const BundleSource& bundles);
    // Tells those who live on the table's records: the tips, the shop's "new" marks, the store's billing.
    static void Announce(CodeTable table);

    std::set<CodeTable> m_Loaded;
};
