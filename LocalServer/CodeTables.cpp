#include "LocalServer/CodeTables.h"

#include "Engine/Data/Ciphers.h"
#include "LocalServer/DataFiles.h"
#include "LocalServer/Rules.h"
#include "LocalServer/TableNames.h"

namespace LocalServer
{
namespace
{
// The names of the code tables, in the order of the tables' protocol IDs.
constexpr std::array NAMES = {"Building",   "HeroUnit",   "ArmUnit", "Tech",  "VisualNovel", "Quest", "ShopItem",
                              "BundleInfo", "ManageInfo", "VIPInfo", "Guild", "Format",      "Event"};

// Reads a file and translates it. An error names the file.
Json ReadTranslated(const std::string& path, std::string_view table,
                    const std::function<Json(const Json& texts)>& ofText)
{
    const Json contents = ReadData(path);
    try
    {
        return Translated(contents, table, ofText);
    }
    catch (const JsonError& error)
    {
        throw JsonError("LocalServer/" + path + ": " + error.what());
    }
}

// The ID is computed from the text, so equal texts share one. It has 48 bits, which keeps it apart from the small IDs
// that are assigned by hand.
int64_t FormatIDOf(const Json& texts)
{
    return std::stoll(Ciphers::Md5(texts.ToText()).substr(0, 12), nullptr, 16);
}
} // namespace

CodeTables::Table::Table(const Json& contents) : reply(Json::Object({{"ResCode", ResCode::CODEDATA_VERSION}}))
{
    reply.Merge(contents);
    hash = Ciphers::Md5(reply.ToText());
}

int CodeTables::Version()
{
    std::string hashes;
    for (int id = FIRST; id <= LAST; ++id)
        hashes += m_Replaced.contains(id) ? m_Replaced.at(id).hash : Find(id, "English").hash;
    return std::stoi(Ciphers::Md5(hashes).substr(0, 7), nullptr, 16);
}

const Book& CodeTables::TheBook()
{
    if (!m_Book)
        m_Book = std::make_shared<const Book>(*this);
    return *m_Book;
}

void CodeTables::ReadAll()
{
    // This table contains the texts of all others, so they are read too.
    Find(FORMAT_CODE_DATA, "English");
    for (const Json& story : Reply(VISUALNOVEL_CODE_DATA).GetList("VisualNovelDataList"))
        Scenes(story.GetInt("VisualNovelID"), "English");
    TheBook();
}

void CodeTables::SetSeason(GLEnum::EventSeasonType season)
{
    if (m_SeasonsEvents && m_SeasonsEvents->first == season)
        return;
    Json events = Reply(EVENT_CODE_DATA);
    std::vector<Json>& weeks = events["WeeklyDataList"].EditItems();
    const auto seasonOf = [](const Json& week) { return week.GetEnum<GLEnum::EventSeasonType>("SeasonType"); };
    // Move the season's week to the front, since the client takes the season from the first week in progress.
    std::ranges::rotate(weeks, std::ranges::find(weeks, season, seasonOf));
    for (size_t i = 0; i < weeks.size(); ++i)
    {
        // Two weeks are in progress, since the events of the next season have already begun.
        weeks[i]["ProgressFlag"] = int(i < 2);
        // The client shows the icon of only one of them, and in the year's last week that is the second.
        weeks[i]["IconSpriteName"] = weeks[0].GetString("IconSpriteName");
    }
    m_SeasonsEvents.emplace(season, Table(events));
}

void CodeTables::Replace(int protocolID, const Json& table)
{
    m_Replaced.insert_or_assign(protocolID, Table(table));
}

Json CodeTables::Scenes(int storyID, const std::string& language) const
{
    return ReadTranslated("Tables/Stories/" + std::to_string(storyID) + ".json", "Stories",
                          [&](const Json& texts) { return InLanguage(texts, language); });
}

const CodeTables::Table& CodeTables::Find(int protocolID, const std::string& language)
{
    if (const auto known = m_Tables.find(protocolID); known != m_Tables.end())
        return known->second;
    if (protocolID != FORMAT_CODE_DATA)
        return m_Tables.emplace(protocolID, ReadTable(protocolID)).first->second;
    if (!m_FormatTables.contains(language))
        m_FormatTables.emplace(language, GatherTexts(language));
    return m_FormatTables.at(language);
}

const CodeTables::Table& CodeTables::Sent(int protocolID, const std::string& language)
{
    const auto replaced = m_Replaced.find(protocolID);
    if (replaced != m_Replaced.end())
        return replaced->second;
    return protocolID == EVENT_CODE_DATA && m_SeasonsEvents ? m_SeasonsEvents->second : Find(protocolID, language);
}

Json CodeTables::ReadTable(int protocolID)
{
    // The table of the asset archives has no file: it is computed from the archives.
    if (protocolID == BUNDLEINFO_CODE_DATA)
        return m_Options.describeArchives();
    const std::string name = NAMES.at(protocolID - FIRST);
    const auto keepText = [&](const Json& texts) { return m_Texts.emplace(FormatIDOf(texts), texts).first->first; };
    return ReadTranslated("Tables/" + name + "CodeData.json", name, keepText);
}

// The format table: the texts of its own file, and those that were found in the other tables.
Json CodeTables::GatherTexts(const std::string& language)
{
    // The table of the asset archives has no texts, and computing it would delay the start.
    for (int id = FIRST; id <= LAST; ++id)
        if (id != FORMAT_CODE_DATA && id != BUNDLEINFO_CODE_DATA)
            Find(id, language);

    Json rows = Json::List();
    const auto add = [&](int64_t formatID, const Json& texts) {
        rows.Add(Json::Object({{"FID", formatID}, {"Val", InLanguage(texts, language)}}));
    };
    const Json file = ReadTranslated("Tables/FormatCodeData.json", "Format", std::identity());
    for (const Json& row : file.GetList("FormatDataList"))
        add(row.GetLong("FID"), row["Val"]);
    for (const auto& [formatID, texts] : m_Texts)
        add(formatID, texts);
    return Json::Object({{"FormatDataList", rows}});
}
} // namespace LocalServer
