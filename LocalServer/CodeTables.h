#pragma once

#include "Engine/Data/Json.h"

#include <functional>
#include <map>

namespace LocalServer
{
// The 13 code tables, each read from its file in Tables/ when it is first needed.
class CodeTables
{
public:
    static constexpr int FIRST = 1101;
    static constexpr int BUNDLE_INFO = 1108;
    static constexpr int MANAGE_INFO = 1109;
    static constexpr int LAST = 1113;

    // The table of the asset archives has no file: it follows from the archives.
    explicit CodeTables(std::function<Json()> describeArchives) : m_DescribeArchives(std::move(describeArchives)) {}

    // The reply that carries the table, and the digest of its text.
    const Json& Reply(int protocolID) { return Find(protocolID).reply; }
    const std::string& Hash(int protocolID) { return Find(protocolID).hash; }
    // It follows from the contents, so that an edited file reaches every client by itself.
    int Version();

    void Replace(int protocolID, const Json& table);

private:
    struct Table
    {
        Json reply;
        std::string hash;
    };

    const Table& Find(int protocolID);

    std::function<Json()> m_DescribeArchives;
    std::map<int, Table> m_Tables;
};
} // namespace LocalServer
