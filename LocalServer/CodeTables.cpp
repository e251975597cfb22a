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

// Converts a value from a table's file to what clients get. Names of enumeration values become numbers, and texts
// become the result of `ofText`.
struct Translation
{
    Json operator()(const Json& value, std::string_view key = {}) const
    {
        if (value.Has("English"))
            return ofText(value);
        if (value.IsString())
        {
            const std::optional<int> number = NumberOfName(table, key, value.AsString());
            return number ? Json(*number) : value;
        }
        if (value.IsList())
        {
            Json list = Json::List();
            for (const Json& item : value.Items())
                list.Add((*this)(item, key));
            return list;
        }
        if (!value.IsObject())
            return value;
        std::vector<Json::Member> members;
        for (const Json::Member& member : value.Members())
            members.push_back({member.name, (*this)(member.value, member.name)});
        return Json(std::move(members));
    }

    std::string_view table;
    std::function<Json(const Json& texts)> ofText;
};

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
    const Translation translate{"Stories", [&](const Json& texts) { return InLanguage(texts, language); }};
    return translate(ReadData("Tables/Stories/" + std::to_string(storyID) + ".json"));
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
    return Translation{name, keepText}(ReadData("Tables/" + name + "CodeData.json"));
}

// The format table: the texts of its own file, and those that were found in the other tables.
Json CodeTables::GatherTexts(const std::string& language)
{
    for (int id = FIRST; id <= LAST; ++id)
        if (id != FORMAT_CODE_DATA)
            Find(id, language);

    Json rows = Json::List();
    const auto add = [&](int64_t formatID, const Json& texts) {
        rows.Add(Json::Object({{"FID", formatID}, {"Val", InLanguage(texts, language)}}));
    };
    const Json file = ReadData("Tables/FormatCodeData.json");
    for (const Json& row : file.GetList("FormatDataList"))
        add(row.GetLong("FID"), row["Val"]);
    for (const auto& [formatID, texts] : m_Texts)
        add(formatID, texts);
    return Json::Object({{"FormatDataList", rows}});
}
} // namespace LocalServer
