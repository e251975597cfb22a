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

// The 13 code tables, each read from its file in Tables/ when it is first needed. The files spell enumerations by name
// and hold their texts in place (Tables/README.md); what is sent has numbers for both.
class CodeTables
{
public:
    static constexpr int FIRST = BUILDING_CODE_DATA;
    static constexpr int LAST = EVENT_CODE_DATA;

    // `options` must outlive it.
    explicit CodeTables(const Options& options) : m_Options(options) {}

    // The reply that carries the table. Only the format table differs by language.
    const Json& Reply(int protocolID, const std::string& language = {}) { return Find(protocolID, language).reply; }
    // What clients get: the same, unless it has been replaced.
    const Json& SentReply(int protocolID, const std::string& language) { return Sent(protocolID, language).reply; }
    const std::string& Hash(int protocolID, const std::string& language) { return Sent(protocolID, language).hash; }
    // It follows from the contents, so that an edited file reaches every client by itself.
    int Version();

    const Book& TheBook();

    // The sent table of events begins with the week of this season, and marks it and the next as in progress. That is
    // part of no version: it stops no running game, which asks for the table each day.
    void SetSeason(GLEnum::EventSeasonType season);

    // For every language. The rules still go by the files.
    void Replace(int protocolID, const Json& table);

    // The scenes of a story, which carry their words with them. Throws JsonError when there is no such story.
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
    std::map<int64_t, Json> m_Texts;             // of the tables read so far, by format ID
};
} // namespace LocalServer
