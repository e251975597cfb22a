#pragma once

#include "LocalServer/Options.h"
#include "Project/Data/GLEnum/HeaderIDs.h"
#include "Project/Data/GLEnum/Quests.h"

#include <map>
#include <memory>

namespace LocalServer
{
using namespace HeaderIDs;

class Book;

// The 13 tables with the game's data, which clients load from the server. LocalServer/Tables/README.md describes the
// files of these tables.
class CodeTables
{
public:
    static constexpr int FIRST = BUILDING_CODE_DATA;
    static constexpr int LAST = EVENT_CODE_DATA;

    // `options` must outlive this object.
    explicit CodeTables(const Options& options) : m_Options(options) {}

    // The reply that contains this table, without the changes by `Replace` and `SetSeason`. `language` only matters for
    // FORMAT_CODE_DATA, which contains the texts of all tables.
    const Json& Reply(int protocolID, const std::string& language = {}) { return Find(protocolID, language).reply; }
    // The reply that clients get: the same, unless `Replace` or `SetSeason` has changed the table.
    const Json& SentReply(int protocolID, const std::string& language) { return Sent(protocolID, language).reply; }
    const std::string& Hash(int protocolID, const std::string& language) { return Sent(protocolID, language).hash; }
    // The version of all tables. It is computed from their contents. So after a table's file was edited, clients load
    // the tables again by themselves.
    int Version();

    const Book& TheBook();

    // Reads the files of all tables and stories. Throws JsonError if there is a mistake in one.
    void ReadAll();

    // Sets the season in the table of events that clients get. Doesn't change `Version`, since a new version would
    // interrupt running games.
    void SetSeason(GLEnum::EventSeasonType season);

    // From now on, clients get this table instead of the one from the file, in every language. The server's own rules
    // still use the file.
    void Replace(int protocolID, const Json& table);

    // The scenes of a story, with their texts in this language. Throws JsonError when there is no such story.
    Json Scenes(int storyID, const std::string& language) const;

private:
    struct Table
    {
        explicit Table(const Json& contents);

        Json reply;
        std::string hash;
    };

    const Table& Find(int protocolID, const std::string& language);
    const Table& Sent(int protocolID, const std::string& language);
    Json ReadTable(int protocolID);
    Json GatherTexts(const std::string& language);

    const Options& m_Options;
    std::shared_ptr<const Book> m_Book;
    std::map<int, Table> m_Tables;
    std::map<int, Table> m_Replaced;
    std::optional<std::pair<GLEnum::EventSeasonType, Table>> m_SeasonsEvents;
    std::map<std::string, Table> m_FormatTables; // by language
    std::map<int64_t, Json> m_Texts;             // the texts of `m_Tables`, by ID
};
} // namespace LocalServer
