#include "LocalServer/CodeTables.h"

#include "Engine/Data/Ciphers.h"
#include "LocalServer/DataFiles.h"
#include "LocalServer/Rules.h"

namespace LocalServer
{
namespace
{
// In the order of their protocol IDs.
constexpr std::array NAMES = {"Building",   "HeroUnit",   "ArmUnit", "Tech",  "VisualNovel", "Quest", "ShopItem",
                              "BundleInfo", "ManageInfo", "VIPInfo", "Guild", "Format",      "Event"};
} // namespace

int CodeTables::Version()
{
    std::string hashes;
    for (int id = FIRST; id <= LAST; ++id)
        hashes += Hash(id);
    return std::stoi(Ciphers::Md5(hashes).substr(0, 7), nullptr, 16);
}

void CodeTables::Replace(int protocolID, const Json& table)
{
    Json reply = Json::Object({{"ResCode", ResCode::CODEDATA_VERSION}});
    reply.Merge(table);
    std::string hash = Ciphers::Md5(reply.ToText());
    m_Tables[protocolID] = {std::move(reply), std::move(hash)};
}

const CodeTables::Table& CodeTables::Find(int protocolID)
{
    if (!m_Tables.contains(protocolID))
    {
        const std::string name = NAMES.at(protocolID - FIRST);
        Replace(protocolID,
                protocolID == BUNDLE_INFO ? m_DescribeArchives() : ReadData("Tables/" + name + "CodeData.json"));
    }
    return m_Tables.at(protocolID);
}
} // namespace LocalServer
