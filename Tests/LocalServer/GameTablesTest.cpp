// Checks the files of LocalServer/Tables for mistakes that a game designer can make in them.

#include "Engine/Core/Format.h"
#include "Engine/Core/Text.h"
#include "Engine/Data/Files.h"
#include "Engine/Data/Resources.h"
#include "Engine/Draw/Atlas.h"
#include "LocalServer/CodeTables.h"
#include "LocalServer/DataCheck.h"
#include "LocalServer/DataFiles.h"
#include "LocalServer/Realm/Wording.h"
#include "LocalServer/TableNames.h"
#include "Programs/Support/LocalServing.h"
#include "Project/Data/Building/BuildingData.h"
#include "Project/Data/ConfigData.h"
#include "Project/Data/DM.h"
#include "Project/Data/Edit.h"
#include "Project/Data/GLEnum/QuestEndType.h"
#include "Project/Global/Managers/LocalString/BuiltInTexts.h"
#include "Project/Network/Http/Protocol/CodeData.h"
#include "Project/Network/Http/ReplyReader.h"
#include "Tests/Support/ServerTest.h"
#include "Tests/Support/Wording.h"

#include <regex>
#include <set>
#include <sstream>
#include <unordered_set>

using namespace testing;

namespace
{
using Gate = HttpNetworkManager;
using IDs = std::set<int64_t>;

// Calls `visit` for every object in a value, the value itself included.
void EachObject(const Json& value, const std::function<void(const Json&)>& visit)
{
    if (value.IsList())
        for (const Json& item : value.Items())
            EachObject(item, visit);
    if (!value.IsObject())
        return;
    visit(value);
    for (const Json::Member& member : value.Members())
        EachObject(member.value, visit);
}

// Returns all values under this key, at any depth. If a value is a list, returns its items instead.
std::vector<Json> ValuesOf(const Json& value, std::string_view key)
{
    std::vector<Json> values;
    EachObject(value,
               [&](const Json& object)
               {
                   if (const Json& found = object[key]; found.IsList())
                       values.insert(values.end(), found.Items().begin(), found.Items().end());
                   else if (!found.IsNull())
                       values.push_back(found);
               });
    return values;
}

IDs NumbersOf(const Json& value, std::string_view key)
{
    IDs numbers;
    for (const Json& number : ValuesOf(value, key))
        numbers.insert(number.AsLong());
    return numbers;
}

// The IDs that a value in Data/Rules.json names: a number, the numbers in a list, or the keys of an object.
IDs IDsIn(const Json& value)
{
    IDs ids;
    if (value.IsInteger())
        ids.insert(value.AsLong());
    if (value.IsObject())
        for (const Json::Member& member : value.Members())
            ids.insert(std::stoll(member.name));
    if (value.IsList())
        for (const Json& item : value.Items())
            ids.merge(IDsIn(item));
    return ids;
}

// Calls `visit` for a table and for each of its rows, at any depth. `place` tells the row, and `lists` the names of the
// lists that lead to it.
void EachRow(const Json& row, const std::string& place, const std::string& lists, const auto& visit)
{
    visit(row, place, lists);
    for (const auto& [name, value] : row.Members())
        if (value.IsList())
            for (const Json& inner : value.Items())
                if (inner.IsObject() && !inner.Members().empty())
                {
                    const auto& [key, id] = inner.Members().front();
                    EachRow(inner, Format("{0}: {1} {2}", place, key, id.ToText()), lists + "/" + name, visit);
                }
}

// All words with a capital in the code of the game and of the local server. Both read a key by its name.
std::unordered_set<std::string> WordsOfTheCode(const std::filesystem::path& root)
{
    // The server puts this key together from two parts.
    std::unordered_set<std::string> words = {"ReqTechLevel"};
    for (const char* folder : {"Project", "LocalServer"})
        for (const auto& file : std::filesystem::recursive_directory_iterator(root / folder))
            if (file.path().extension() == ".cpp" || file.path().extension() == ".h")
            {
                std::string code = ReadFile(file.path()).value();
                std::ranges::replace_if(
                    code, [](char c) { return c != '_' && !std::isalnum(uint8_t(c)); }, ' ');
                std::istringstream stream(code);
                for (std::string word; stream >> word;)
                    if (const std::string key = word.starts_with("m_") ? word.substr(2) : word; key < "a")
                        words.insert(key);
            }
    return words;
}

class GameTablesTest : public ServerTest
{
protected:
    const Json& Table(CodeTable table, const std::string& language = "English")
    {
        return m_Tables.Reply(HeaderIDs::BUILDING_CODE_DATA + int(table), language);
    }

    // All tables, and the scenes of every story, in one list.
    Json Everything()
    {
        Json all = Json::List();
        for (const auto& table : EnumNames::Of<CodeTable>().Members())
            all.Add(Table(CodeTable(table.value)));
        for (const int64_t story : NumbersOf(Table(CodeTable::VisualNovel), "VisualNovelID"))
            all.Add(m_Tables.Scenes(int(story), "English"));
        return all;
    }

    // Loads all tables as signing in does. Returns the IDs of the requests that were sent. Tables in the client's cache
    // need no request.
    std::vector<int> LoadAll(SystemLanguage language)
    {
        constexpr std::array requests = {&Gate::FormatCodeData,  &Gate::BuildingCodeData,   &Gate::HeroUnitCodeData,
                                         &Gate::ArmUnitCodeData, &Gate::TechCodeData,       &Gate::VisualNovelCodeData,
                                         &Gate::QuestCodeData,   &Gate::ShopItemCodeData,   &Gate::BundleInfoCodeData,
                                         &Gate::VIPInfoCodeData, &Gate::ManageInfoCodeData, &Gate::GuildCodeData,
                                         &Gate::EventCodeData};
        ChooseServer();
        ASK(CreateSession(language, callBack));
        const int version = ASK(CodeDataHashList(callBack)).As<CodeDataHashListCBData>()->CodeDataVersion;
        Server().ForgetRequests();
        for (const auto request : requests)
            EXPECT_EQ(Ask([&](NetCallBack callBack) { (Gateway().*request)(callBack, false); })->ResCode, 0);
        DM::Inst().ConfigData().CodeDataVersion.Set(version);

        std::vector<int> fetched;
        for (const LocalServer::Request& request : Server().Requests())
            fetched.push_back(request.protocolID);
        return fetched;
    }

    LocalServer::Options m_Options = LocalServing::OptionsOfThisBuild();
    LocalServer::CodeTables m_Tables{m_Options};
};

// Simulates a town that builds and studies whatever it may, and can pay any price that fits into its storage.
class Town
{
public:
    Town(const Json& buildings, const Json& techs)
    {
        for (bool grew = true; grew;)
        {
            grew = false;
            for (const Json& building : buildings.Items())
                grew |= Build(building);
            for (const Json& tech : techs.Items())
                grew |= Study(tech);
        }
    }

    int LevelOfBuilding(const Json& row) const { return m_Buildings.Get(row.GetInt("BuildingType")); }
    int LevelOfTech(const Json& row) const { return m_Techs.Get(row.GetInt("TechType")); }

    bool Meets(const Json& row) const
    {
        const auto has = [&](const char* list, const OrderedMap<int, int>& levels, const std::string& stem)
        {
            return std::ranges::all_of(
                row[list].Items(), [&](const Json& need)
                { return levels.Get(need[stem + "Type"].AsInt()) >= need[stem + "Level"].AsInt(); });
        };
        const char* tech = row.Has("TechType") ? "Tech" : "ReqTech";
        return has("ReqBuildingList", m_Buildings, "ReqBuilding") && has("ReqTechList", m_Techs, tech) &&
               has("ViewBuildingList", m_Buildings, "ReqBuilding") && has("ViewTechList", m_Techs, tech) &&
               row["ReqProsperity"].AsInt() <= m_Prosperity;
    }

private:
    static double StorageOf(const Json& level)
    {
        for (const Json& effect : level["EffectList"].Items())
            if (effect.GetEnum<GLEnum::BuffEffectType>("EffectType") == GLEnum::BuffEffectType::ResStorageMaxCount)
                return effect.GetDouble("EffectValue");
        return 0;
    }

    bool CanPay(const Json& row, double factor = 1) const
    {
        return std::ranges::all_of(std::array{"ReqGold", "ReqFood", "ReqWood", "ReqIron"}, [&](const char* key)
                                   { return row[key].AsDouble() * factor <= std::max(m_Storage, FIRST_STOCK); });
    }

    bool Build(const Json& building)
    {
        const std::vector<Json>& levels = building.GetList("LevelDataList");
        const int level = LevelOfBuilding(building);
        if (level == std::ssize(levels) || !Meets(levels[level]) || !CanPay(levels[level]))
            return false;
        m_Buildings.Set(building.GetInt("BuildingType"), levels[level].GetInt("Level"));
        // The buildings of a palace have a `MaxLevel` of 1, and add nothing to a town.
        if (building.GetInt("MaxLevel") > 1)
        {
            const Json old = level > 0 ? levels[level - 1] : Json();
            m_Prosperity += levels[level].GetInt("Prosperity") - old["Prosperity"].AsInt();
            m_Storage += StorageOf(levels[level]) - StorageOf(old);
        }
        return levels[level].GetInt("Level") > level;
    }

    bool Study(const Json& tech)
    {
        const int level = LevelOfTech(tech);
        if (level == tech.GetInt("MaxLevel") || m_Buildings.Get(int(GLEnum::BuildingType::Laboratory)) == 0 ||
            !Meets(tech) || !CanPay(tech, std::pow(1 + tech["ResIncRate"].AsDouble(), level)))
            return false;
        m_Techs.Set(tech.GetInt("TechType"), level + 1);
        return true;
    }

    static constexpr double FIRST_STOCK = 500;

    OrderedMap<int, int> m_Buildings;
    OrderedMap<int, int> m_Techs;
    int m_Prosperity = 0;
    double m_Storage = 0;
};
} // namespace

TEST_F(GameTablesTest, AllAreReadFromTheServerAndFromTheCacheInThePlayersLanguage)
{
    const auto expectRecords = [&](const std::string& mansion)
    {
        EXPECT_THAT(TakeWarnings(), IsEmpty());
        for (const auto& table : EnumNames::Of<CodeTable>().Members())
            EXPECT_TRUE(EditDM().Extractor().IsLoaded(CodeTable(table.value))) << table.name;
        EXPECT_EQ(DM::Inst().GetBuildingData(GLEnum::BuildingType::Castle)->Name(), mansion);
    };
    EXPECT_THAT(LoadAll(SystemLanguage::English), SizeIs(13));
    expectRecords("Mansion");

    Restart();
    EXPECT_THAT(LoadAll(SystemLanguage::English), IsEmpty());
    expectRecords("Mansion");

    Restart();
    EXPECT_THAT(LoadAll(SystemLanguage::Korean), ElementsAre(HeaderIDs::FORMAT_CODE_DATA));
    expectRecords("관저");

    for (const auto& [language, mansion] : {std::pair(SystemLanguage::Japanese, "官邸"),
                                            {SystemLanguage::French, "Résidence"},
                                            {SystemLanguage::Spanish, "Residencia"},
                                            {SystemLanguage::German, "Mansion"}})
    {
        Restart();
        LoadAll(language);
        expectRecords(mansion);
    }
}

TEST_F(GameTablesTest, ANameBecomesTheNumberThatItHasInItsTable)
{
    constexpr auto number = LocalServer::NumberOfName;
    EXPECT_EQ(number("Tech", "EffectType", "IncreasingResGold"), int(GLEnum::BuffEffectType::IncreasingResGold));
    EXPECT_EQ(number("Guild", "EffectType", "IncreasingResGold"), int(GLEnum::GuildBuffEffectType::IncreasingResGold));
    EXPECT_EQ(number("Quest", "Condition1", "Commerce"), int(GLEnum::TechnologyType::Commerce));
    EXPECT_EQ(number("Building", "ProfileSpriteName", "Castle"), std::nullopt);
    EXPECT_THROW(number("Guild", "EffectType", "MakeResGoldPerHour"), JsonError);
}

TEST_F(GameTablesTest, AMistakeIsReportedWithItsPlace)
{
    const auto mistakeIn = [](const std::string& mission) -> std::string
    {
        const std::string table = R"({"QuestDataList": [{"QuestID": 801, "MissionDataList": [{"MissionID": 1}, )";
        const auto ofText = [](const Json&) { return 5; };
        try
        {
            LocalServer::Translated(Json::Parse(table + mission + "]}]}").value(), "Quest", ofText);
        }
        catch (const JsonError& error)
        {
            return error.what();
        }
        return "none";
    };
    const std::pair<const char*, const char*> missions[] = {
        {R"({"MissionID": 2, "RewardList": [{"RewardType": "Foods", "RewardCount": 200}]})",
         R"(QuestID 801: MissionID 2: RewardType can't be "Foods")"},
        {R"({"MissionID": 2, "RewardList": [{"RewardType": "Food", "RewardCount": "200"}]})",
         R"(QuestID 801: MissionID 2: RewardType "Food": RewardCount needs no quotes: "200")"},
        {R"({"MissionID": 2, "RewardList": {"RewardType": "Food"}})",
         "QuestID 801: MissionID 2: RewardList needs brackets: [ ]"},
        {R"({"MissionID": 2, "ProfileSpriteName": 300})",
         "QuestID 801: MissionID 2: ProfileSpriteName must be a text in quotes"},
        {R"({"MissionID": 2, "MissionTitleFmID": {"Korean": "논"}})",
         "QuestID 801: MissionID 2: MissionTitleFmID has no English text"},
        {R"({"MissionID": 1})", "QuestID 801: MissionID 1: two rows have this ID"},
        {R"({"MissionID": 2, "VisualNovelID": "The Gate"}, {"MissionID": 3, "VisualNovelID": 1})",
         R"(QuestID 801: MissionID 2: VisualNovelID can't be "The Gate")"},
        // These are correct, or nothing reads them.
        {R"({"MissionID": 2, "MissionTitleFmID": {"English": "300"}, "ProfileSpriteName": "300"})", "none"},
        {R"({"MissionID": 2, "Remark": "Not before summer"})", "none"},
        {R"({"VisualNovelID": -1, "MissionID": 2}, {"VisualNovelID": -1, "MissionID": 3})", "none"},
        {R"({"MissionID": 2, "ReqTechList": [{"TechType": "None"}, {"TechType": "None"}]})", "none"}};
    for (const auto& [mission, mistake] : missions)
        EXPECT_EQ(mistakeIn(mission), mistake);

    const std::pair<const char*, const char*> files[] = {{"{\n'a': 1}", "line 1 or 2"},
                                                         {"{\n\"a\": 1,, \"b\": 2}", "line 2"},
                                                         {"[1\n\n2]", "line 1 or 3"},
                                                         {"[1,\n]", "line 1 or 2"},
                                                         {"[\n1, \"a]\n]", "line 2"},
                                                         {"[\n1, 2}\n]", "line 2"},
                                                         {"{\"a\": [1]\n", "line 1 or 2"},
                                                         {"{\"a\":\n1: 2,\n\"b\": 3}", "line 2"},
                                                         {"{\n\"a\", 1,\n\"b\": 2}", "line 2"},
                                                         {"{\n\"a\": +1,\n\"b\": 2}", "line 2"},
                                                         {"\xEF\xBB\xBF{\r\n\"a\": .5}", "line 2"},
                                                         {"{}\n\n// the end", "line 1 or 3"}};
    for (const auto& [json, lines] : files)
        EXPECT_EQ(LocalServer::LinesOfMistake(json), lines) << json;
}

// Otherwise the first login fails, and the player only reads of a network error.
TEST_F(GameTablesTest, TheStartNamesAFileThatPreventsTheFirstLogin)
{
    const auto mistakeIn = [](const auto& check, const auto&... arguments) -> std::string
    {
        try
        {
            check(arguments...);
        }
        catch (const JsonError& error)
        {
            return error.what();
        }
        return "none";
    };
    const std::pair<const char*, const char*> values[] = {
        {R"({"Units": {"101": "5"}})", R"(Realm.json: Units: 101 needs no quotes: "5")"},
        {R"([{"Garrison": [105, "106"]}])", R"(Realm.json: Garrison needs no quotes: "106")"},
        {R"({"Name": {"English": "300", "Korean": "300"}, "Greeting": "300 men"})", "none"}};
    for (const auto& [value, mistake] : values)
        EXPECT_EQ(mistakeIn(LocalServer::CheckQuotes, Json::Parse(value).value(), "Realm.json"), mistake);

    LocalServer::Book book = m_Tables.TheBook();
    for (const auto& file :
         std::filesystem::directory_iterator(Resources::Folder().parent_path() / "LocalServer/Data/Lords"))
        if (file.path().extension() == ".json")
            EXPECT_EQ(mistakeIn(LocalServer::TryFirstLogin, book, file.path().stem()), "none") << file.path();
    book.items.erase(1022);
    EXPECT_EQ(mistakeIn(LocalServer::TryFirstLogin, book, "new"), "none");
    EXPECT_EQ(mistakeIn(LocalServer::TryFirstLogin, book, "stocked"),
              "LocalServer/Data/Lords/stocked.json: no table has ItemID 1022");
    book.heroes.erase(606);
    EXPECT_EQ(mistakeIn(LocalServer::TryFirstLogin, book, "new"),
              "LocalServer/Data/Realm.json: no table has HeroID 606");
}

// The game reads a misspelt key as 0, which can make a building free.
TEST_F(GameTablesTest, NoKeyIsMisspeltNoTextOrListIsMissingAndNoPriceIsNegative)
{
    for (const auto& [name, table] : EnumNames::Of<CodeTable>().Members())
        EXPECT_NO_THROW(EditDM().Extractor().Extract(CodeTable(table), Table(CodeTable(table)))) << name;

    const std::filesystem::path root = Resources::Folder().parent_path();
    const std::unordered_set<std::string> words = WordsOfTheCode(root);
    const std::regex price("Req|PayCount|DiaCount|Cost");
    int prices = 0;
    for (const auto& file : std::filesystem::recursive_directory_iterator(root / "LocalServer/Tables"))
    {
        if (file.path().extension() != ".json")
            continue;
        const std::string name = file.path().filename().string();
        const Json table = LocalServer::ReadData(relative(file.path(), root / "LocalServer"));
        // The texts and lists that at least one row has, by the lists that lead to the row.
        std::map<std::string, std::set<std::string>> needed;
        EachRow(table, name, "",
                [&](const Json& row, const std::string& place, const std::string& lists)
                {
                    std::set<std::string> keys;
                    for (const auto& [key, value] : row.Members())
                    {
                        EXPECT_TRUE(keys.insert(key).second) << place << ": " << key << " is there twice";
                        EXPECT_TRUE(words.contains(key)) << place << ": nothing reads " << key;
                        const bool isPrice = value.IsNumber() && std::regex_search(key, price);
                        prices += isPrice;
                        EXPECT_FALSE(isPrice && value.AsDouble() < 0) << place << ": " << key << " is negative";
                        if (value.IsList() || value.Has("English"))
                            needed[lists].insert(key);
                    }
                });

        // Only these may lack some: the scenes of a story, and two texts.
        if (table.Has("SceneDataList"))
            continue;
        needed["/QuestDataList/MissionDataList"].erase("MissionMessageFmID");
        needed["/BuildingDataList"].erase("StatEffectDescFmID");
        EachRow(table, name, "",
                [&](const Json& row, const std::string& place, const std::string& lists)
                {
                    for (const std::string& key : needed[lists])
                        EXPECT_TRUE(row.Has(key)) << place << ": " << key << " is missing";
                });
    }
    EXPECT_GT(prices, 1000);
}

// The server reads a misspelt key as 0.
TEST_F(GameTablesTest, TheServersOwnFilesHaveNoMisspeltKeyAndNoUnknownModel)
{
    const std::filesystem::path folder = Resources::Folder().parent_path() / "LocalServer";
    const std::unordered_set<std::string> words = WordsOfTheCode(folder.parent_path());
    for (const auto& file : std::filesystem::recursive_directory_iterator(folder / "Data"))
        if (const std::string name = relative(file.path(), folder); name.ends_with(".json"))
            EachObject(LocalServer::ReadData(name),
                       [&](const Json& object)
                       {
                           for (const auto& [key, value] : object.Members())
                               // Other keys are IDs, and the names of lords and models.
                               if (std::isupper(uint8_t(key[0])) && !Text::Contains(key, " "))
                                   EXPECT_TRUE(words.contains(key)) << name << ": nothing reads " << key;
                       });

    const Json realm = LocalServer::ReadData("Data/Realm.json");
    for (const Json& model : ValuesOf(realm, "Like"))
        EXPECT_TRUE(realm["Models"].Has(model.AsString())) << "Data/Realm.json: there is no model " << model;
}

TEST_F(GameTablesTest, EveryTextHasAllLanguagesWithTheSamePlacesAndMarks)
{
    const std::filesystem::path folder = Resources::Folder().parent_path() / "LocalServer";
    int count = 0;
    for (const auto& file : std::filesystem::recursive_directory_iterator(folder))
        if (file.path().extension() == ".json")
            EachObject(LocalServer::ReadData(relative(file.path(), folder)),
                       [&](const Json& texts)
                       {
                           const std::string english = texts["English"].AsString();
                           if (english.empty())
                               return;
                           ++count;
                           for (const SystemLanguage language : BuiltInTexts::SUPPORT_LANGUAGE)
                           {
                               const std::string text = texts.GetString(NameOf(language));
                               EXPECT_NE(text, "") << NameOf(language) << " of " << english;
                               EXPECT_EQ(PlacesOf(text), PlacesOf(english)) << text;
                               EXPECT_EQ(MarksOf(text), MarksOf(english)) << text;
                           }
                       });
    EXPECT_GT(count, 2000);
}

// When heroes are merged, only a part of their experience is kept. The academy's description must not show this
// percentage with a plus sign, as if it were a gain.
TEST_F(GameTablesTest, TheAcademyTellsWhatPartOfTheExperienceAMergerMoves)
{
    int count = 0;
    EachObject(LocalServer::ReadData("Tables/BuildingCodeData.json"),
               [&](const Json& level)
               {
                   for (const Json& effect : level["EffectList"].Items())
                   {
                       if (effect["EffectType"] != Json("UnionExpPointRate"))
                           continue;
                       ++count;
                       const std::string part = Format("{0:0}%", effect.GetDouble("EffectValue") * 100);
                       for (const auto& [language, text] : level["BuffInfoFmID"].Members())
                           EXPECT_THAT(text.AsString(), AllOf(HasSubstr(part), Not(HasSubstr("+" + part))));
                   }
               });
    EXPECT_EQ(count, 20);
}

TEST_F(GameTablesTest, EveryFormatIDHasItsText)
{
    std::map<int64_t, std::string> texts;
    for (const Json& row : Table(CodeTable::Format).GetList("FormatDataList"))
        texts[row.GetLong("FID")] = row.GetString("Val");

    const Json rules = LocalServer::ReadData("Data/Rules.json");
    for (const Json& title : rules.GetList("ReputationTitles"))
        EXPECT_NE(texts[title.GetLong("FID")], "") << title;
    Json all = Everything();
    all.Add(LocalServer::ReadData("Data/Lords/veteran.json")["Mail"]);
    EachObject(all,
               [&](const Json& object)
               {
                   for (const auto& [key, value] : object.Members())
                       if (key.ends_with("FmID") || key == "NC" || (key == "CN" && object.Has("AN")))
                           EXPECT_NE(texts[value.IsString() ? std::stoll(value.AsString()) : value.AsLong()], "")
                               << key << " of " << object;
               });
}

TEST_F(GameTablesTest, EveryPictureAndSoundIsThere)
{
    const std::tuple<CodeTable, const char*, const char*> sprites[] = {
        {CodeTable::Building, "ShrineExplorationDataList", "(Quest|Item)ProfileAtlas"},
        {CodeTable::Hero, "HeroUnitDataList", "HeroProfileAtlas.."},
        {CodeTable::Hero, "HeroSkillDataList", "HeroSkillIconAtlas"},
        {CodeTable::Hero, "HeroItemDataList", "ItemProfileAtlas"},
        {CodeTable::Hero, "ItemEquipEffectDataList", "Items"},
        {CodeTable::Hero, "FormationDataList", "ArmUnitProfileAtlas"},
        {CodeTable::Hero, "HeroRegionDataList", "ArmUnitProfileAtlas"},
        {CodeTable::ArmUnit, "", "ArmUnitProfileAtlas"},
        {CodeTable::Tech, "", "TechProfileAtlas"},
        {CodeTable::VisualNovel, "", "QuestProfileAtlas"},
        {CodeTable::Quest, "", "QuestProfileAtlas"},
        {CodeTable::ShopItem, "", "ShopItemProfileAtlas"},
        {CodeTable::VIPInfo, "", "ShopItemProfileAtlas"},
        {CodeTable::ManageInfo, "UserSymbolList", "UserSymbolAtlas"},
        {CodeTable::Guild, "GuildBuildingDataList", "GuildBuildingProfileAtlas"},
        {CodeTable::Guild, "GuildMarkDataList", "GuildMarkAtlas"},
        {CodeTable::Guild, "GuildStatusDataList", "QuestProfileAtlas"},
        {CodeTable::Guild, "GuildManageDataList", "QuestProfileAtlas"},
        {CodeTable::Event, "", "EventProfileAtlas"}};
    for (const auto& [table, list, atlases] : sprites)
    {
        std::set<std::string> painted;
        for (const auto& file : std::filesystem::directory_iterator(Resources::Folder() / "Atlases"))
            if (std::regex_match(file.path().filename().string(), std::regex(std::string(atlases) + "\\.json")))
                for (const std::string& name : Atlas::Find(file.path().stem().string())->SpriteNames())
                    painted.insert(name);
        const Json& rows = *list ? Table(table).GetValue(list) : Table(table);
        for (const char* key :
             {"ProfileSpriteName", "IconSpriteName", "CardSpriteName", "EssenceIconSpriteName", "ItemIconSpriteName"})
            for (const Json& name : ValuesOf(rows, key))
            {
                // An event without an end shows no remaining time, so it needs no icon for that.
                const bool isNone = table == CodeTable::Event && name.AsString().empty();
                EXPECT_TRUE(isNone || painted.contains(name.AsString())) << name << " of " << NameOf(table);
            }
    }

    const std::pair<const char*, const char*> files[] = {{"BN", "Textures/VNCharacter/{0}.webp"},
                                                         {"HN", "Textures/VNCharacter/{0}.webp"},
                                                         {"BI", "Textures/VNBG/{0}.webp"},
                                                         {"EN", "Textures/VNEffect/{0}.webp"},
                                                         {"BS", "AudioClips/{0}.ogg"},
                                                         {"SN", "AudioClips/{0}.ogg"}};
    const Json all = Everything();
    for (const auto& [key, path] : files)
        for (const Json& name : ValuesOf(all, key))
            EXPECT_TRUE(exists(Resources::Folder() / Format(path, name.AsString()))) << name;
}

TEST_F(GameTablesTest, WhatARecordNamesExists)
{
    Json all = Everything();
    for (const char* start : {"settled", "veteran"})
        all.Add(LocalServer::ReadData(Format("Data/Lords/{0}.json", start)));
    all.Add(LocalServer::ReadData("Data/Realm.json"));
    const std::tuple<CodeTable, const char*, const char*, std::vector<const char*>> references[] = {
        {CodeTable::Hero, "HeroUnitDataList", "HeroID", {"CollaboHeroID", "ShrineCorpsCallHeroID", "Hero"}},
        {CodeTable::Hero, "HeroSkillDataList", "SkillID", {"SkillID"}},
        {CodeTable::Hero, "HeroItemDataList", "ItemID", {"ShrineExpHellItemID", "ReportRewardItemID"}},
        {CodeTable::Hero, "ItemEquipEffectDataList", "EquipEffectType", {"EquipEffectType"}},
        {CodeTable::Hero, "HeroRegionDataList", "RegionType", {"RegionType"}},
        {CodeTable::ArmUnit,
         "ArmUnitDataList",
         "ArmUnitType",
         {"EffectArmUnitList", "EffecteeArmUnitList", "EffecteeArmUnit"}},
        {CodeTable::ArmUnit, "WeaponDataList", "WeaponType", {"WeaponList"}},
        {CodeTable::Tech, "TechDataList", "TechType", {"AllTradeReqTechType", "AllExpReqTechType"}},
        {CodeTable::Quest, "QuestDataList", "QuestID", {"EvolveQuestID", "PrimaryQuestID"}},
        {CodeTable::Quest, "QuestDataList", "MissionID", {"MissionID", "PrimaryQuestMissionID"}},
        {CodeTable::VisualNovel, "VisualNovelDataList", "VisualNovelID", {"VisualNovelID"}},
        {CodeTable::Event, "WeeklyEventDataList", "WeeklyEventID", {"WeeklyEventIDList"}},
        {CodeTable::Guild, "GuildMarkPaymentDataList", "MarkCategory", {"MarkCategory"}},
        {CodeTable::ManageInfo, "RealWorldList", "WorldID", {"WorldID", "TargetWorldID"}},
        {CodeTable::ManageInfo, "ArmyBaseDataList", "LandID", {"LandID", "TargetLandID"}},
        {CodeTable::ManageInfo, "UserSymbolList", "SymbolID", {"FlagID"}},
        {CodeTable::ManageInfo, "UserSymbolColorList", "SymbolColorID", {"FlagColorID", "MarkColorID"}}};
    for (const auto& [table, list, id, keys] : references)
    {
        const IDs known = NumbersOf(Table(table).GetValue(list), id);
        for (const char* key : keys)
        {
            EXPECT_THAT(ValuesOf(all, key), Not(IsEmpty())) << key;
            for (const Json& value : ValuesOf(all, key))
                EXPECT_TRUE(value.IsObject() || value.AsInt() == -1 || known.contains(value.AsLong()))
                    << "there is no " << key << " " << value;
        }
    }
}

// Otherwise a battle, a chest or a purchase fails while the game is played.
TEST_F(GameTablesTest, WhatTheServersRulesNameExists)
{
    const IDs units = NumbersOf(Table(CodeTable::ArmUnit)["ArmUnitDataList"], "ArmUnitType");
    const IDs items = NumbersOf(Table(CodeTable::Hero)["HeroItemDataList"], "ItemID");
    const IDs shopItems = NumbersOf(Table(CodeTable::ShopItem)["ShopItemDataList"], "ShopItemID");
    const IDs quests = NumbersOf(Table(CodeTable::Quest), "QuestID");
    const auto check = [](const Json& named, const IDs& known, const char* what)
    {
        for (const int64_t id : IDsIn(named))
            EXPECT_TRUE(known.contains(id)) << "Data/Rules.json: there is no " << what << " " << id;
    };
    const Json rules = LocalServer::ReadData("Data/Rules.json");
    EachObject(rules,
               [&](const Json& rule)
               {
                   for (const char* key : {"Units", "Fewest", "PalaceTurbans", "Ram"})
                       check(rule[key], units, "unit");
                   check(rule["Items"], items, "item");
                   check(rule["Boosts"], shopItems, "shop item");
                   if (rule["Type"] == Json("HeroItem"))
                       check(rule["Target"], items, "item");
               });
    for (const auto& [kind, garrison] : rules["Locals"]["Garrisons"].Members())
        check(garrison, units, "unit");
    check(rules["Chests"], items, "item");
    for (const auto& [chest, contents] : rules["Chests"].Members())
        check(contents, items, "item");
    check(rules["ShopPackages"], shopItems, "shop item");
    check(rules["QuestsAfterMission"], quests, "quest");
}

TEST_F(GameTablesTest, RewardsAndConditionsAreAboutThingsThatExist)
{
    using Reward = GLEnum::QuestRewardType;
    using End = GLEnum::QuestEndType;
    const IDs heroes = NumbersOf(Table(CodeTable::Hero), "HeroID");
    const IDs items = NumbersOf(Table(CodeTable::Hero), "ItemID");
    const IDs units = NumbersOf(Table(CodeTable::ArmUnit), "ArmUnitType");
    const std::map<Reward, IDs> given = {{Reward::ArmUnit, units},
                                         {Reward::HeroItem, items},
                                         {Reward::HeroItemTaken, items},
                                         {Reward::TakeHeroCard, heroes},
                                         {Reward::UpgradeHeroCard, heroes},
                                         {Reward::ExchangeHeroCard, heroes},
                                         {Reward::PreferPoint, NumbersOf(Table(CodeTable::VisualNovel), "NPCID")}};
    const std::map<End, IDs> asked = {{End::BuildingLevel, NumbersOf(Table(CodeTable::Building), "BuildingType")},
                                      {End::TechLevel, NumbersOf(Table(CodeTable::Tech)["TechDataList"], "TechType")},
                                      {End::ArmUnit, units},
                                      {End::HeroLevel, heroes},
                                      {End::TerritoryItemCount, items}};
    const auto check = [](const Json& row, const char* kind, const char* target, const auto& known)
    {
        using Kind = typename std::decay_t<decltype(known)>::key_type;
        if (const auto ids = row.Has(kind) ? known.find(row.GetEnum<Kind>(kind)) : known.end(); ids != known.end())
        {
            EXPECT_TRUE(ids->second.contains(row[target].AsLong())) << row;
        }
    };
    const IDs shopItems = NumbersOf(Table(CodeTable::ShopItem)["ShopItemDataList"], "ShopItemID");
    Json all = Everything();
    all.Add(LocalServer::ReadData("Data/Attendance.json"));
    EachObject(all,
               [&](const Json& row)
               {
                   check(row, "RewardType", "RewardTarget", given);
                   check(row, "RT", "TG", given);
                   // In rows with an "FBBoastID", "ConditionType" has other values than in quests.
                   if (!row.Has("FBBoastID"))
                       check(row, "ConditionType", "Condition1", asked);
               });
    // A lord can't finish a quest whose reward is a hero while that hero already serves him. In the main quest that
    // would block the story.
    for (const Json& quest : Table(CodeTable::Quest).GetList("QuestDataList"))
        if (quest.GetEnum<GLEnum::QuestType>("QuestType") == GLEnum::QuestType::Main)
            for (const Json& reward : ValuesOf(quest, "RewardType"))
                EXPECT_THAT(Reward(reward.AsInt()), Not(AnyOf(Reward::TakeHeroCard, Reward::UpgradeHeroCard)));
    for (const Json& item : Table(CodeTable::Hero).GetList("HeroItemDataList"))
        for (const Json& reward : item.GetList("RewardList"))
            if (const auto type = item.GetEnum<GLEnum::ItemType>("ItemType"); type == GLEnum::ItemType::Message)
                check(reward, "RewardVal1", "RewardVal3", given);
            else
                EXPECT_TRUE(type != GLEnum::ItemType::Period || shopItems.contains(reward.GetLong("RewardVal1")));

    const IDs products = NumbersOf(Table(CodeTable::ShopItem), "ItemGroupID");
    for (const Json& item : Table(CodeTable::ShopItem).GetList("ShopItemDataList"))
        if (item.GetEnum<GLEnum::ShopItemPayType>("PayType") == GLEnum::ShopItemPayType::Diamond)
            EXPECT_EQ(item["VIPPoint"], item["PayCount"]) << item.ToText();
    for (const Json& item : Table(CodeTable::ShopItem).GetList("ShopItemDataList"))
        EXPECT_TRUE(item.GetEnum<GLEnum::ShopItemPayType>("PayType") != GLEnum::ShopItemPayType::Cash ||
                    products.contains(item.GetLong("ItemVariable1")))
            << item;
}

TEST_F(GameTablesTest, ATownCanReachEveryLevelAndHasALandForEveryBuilding)
{
    const Json& buildings = Table(CodeTable::Building)["BuildingDataList"];
    const Json& techs = Table(CodeTable::Tech)["TechDataList"];
    const Town town(buildings, techs);

    std::map<std::string, int> lands;
    for (const Json& building : buildings.Items())
    {
        const std::string name = NameOf(building.GetEnum<GLEnum::BuildingType>("BuildingType"));
        const int most = building.GetInt("MaxLevel");
        EXPECT_GE(town.LevelOfBuilding(building), most) << name;
        if (most == 1)
            continue;
        EXPECT_EQ(building["LevelDataList"].Items().size(), most) << "MaxLevel of " << name;
        ++lands[NameOf(building.GetEnum<GLEnum::TerritoryLandType>("LandType"))];
    }
    for (const Json& tech : techs.Items())
        EXPECT_EQ(town.LevelOfTech(tech), tech.GetInt("MaxLevel"))
            << NameOf(tech.GetEnum<GLEnum::TechnologyType>("TechType"));
    for (const Json& unit : Table(CodeTable::ArmUnit).GetList("ArmUnitDataList"))
        EXPECT_TRUE(town.Meets(unit)) << unit["ArmUnitType"];
    EXPECT_THAT(lands, ElementsAre(Pair("Forest", 1), Pair("Grassland", 9), Pair("Hill", 1), Pair("Ricefield", 1)));
}

// The description must say that the item is for one town only. Otherwise a player with several towns might think that
// it is for all of them.
TEST_F(GameTablesTest, WhatTheShopSellsForOneTownSaysSo)
{
    const Json shop = LocalServer::ReadData("Tables/ShopItemCodeData.json");
    for (const Json& item : shop.GetList("ShopItemDataList"))
        if (item["ItemRange"] == Json("CurrTerritory") && item["ItemCategory"] != Json("Resource"))
            EXPECT_THAT(item["DescriptionFmID"].GetString("English"), HasSubstr("this town"));
}

// A drill or march that has already started keeps its time. So the description must say that the item is only for new
// ones.
TEST_F(GameTablesTest, WhatTheShopSellsForNewDrillsAndMarchesSaysSo)
{
    const Json shop = LocalServer::ReadData("Tables/ShopItemCodeData.json");
    for (const Json& item : shop.GetList("ShopItemDataList"))
        if (item["ItemType"] == Json("ReducingDrillTime") || item["ItemType"] == Json("IncreasingMovSpeed"))
            EXPECT_THAT(item["DescriptionFmID"].GetString("English"), HasSubstr(" new "));
}

// On the main screen, one button leads to the wounded units. The battle report must use the words on that button.
TEST_F(GameTablesTest, ABattlesReportCallsTheWoundedAsTheirButtonDoes)
{
    const std::vector<Json> rows = LocalServer::ReadData("Tables/FormatCodeData.json").GetList("FormatDataList");
    const Json& report = *std::ranges::find(rows, int64_t(LocalServer::Says::Wounded),
                                            [](const Json& row) { return row.GetLong("FID"); });
    const auto button =
        *std::ranges::find(BuiltInTexts::Captions(), Caption::MainQuick_InjuredUnit, &BuiltInTexts::Row<Caption>::key);
    for (const SystemLanguage language : BuiltInTexts::SUPPORT_LANGUAGE)
        EXPECT_THAT(report["Val"].GetString(NameOf(language)),
                    HasSubstr(button.texts[BuiltInTexts::ColumnFor(language)]));
}

// If a unit were called "Archer", the bonus "Archers: Attack +3%" would seem to be for that unit only. So a plural
// counts as the same name.
TEST_F(GameTablesTest, NoTwoThingsShareAName)
{
    const Json units = LocalServer::ReadData("Tables/ArmUnitCodeData.json");
    const Json league = LocalServer::ReadData("Tables/GuildCodeData.json");
    const std::vector<Json> lists[] = {
        ValuesOf(units["ArmUnitDataList"], "NameFmID"),
        ValuesOf(units["ArmSectionDataList"], "SectionNameFmID"),
        ValuesOf(league["GuildBuildingDataList"], "NameFmID"),
        ValuesOf(league["GuildStatusDataList"], "StatusTitleFmID"),
        ValuesOf(LocalServer::ReadData("Tables/BuildingCodeData.json"), "NameFmID"),
    };
    for (const SystemLanguage language : BuiltInTexts::SUPPORT_LANGUAGE)
    {
        std::set<std::string> names;
        const auto add = [&](std::string name)
        {
            if (name.ends_with('s'))
                name.pop_back();
            EXPECT_TRUE(names.insert(name).second) << NameOf(language) << ": " << name;
        };
        const auto addBuiltIn = [&](auto rows, auto... keys)
        {
            for (const auto& row : rows)
                if (((row.key == keys) || ...))
                    add(row.texts[BuiltInTexts::ColumnFor(language)]);
        };
        for (const std::vector<Json>& list : lists)
            for (const Json& name : list)
                add(name.GetString(NameOf(language)));
        addBuiltIn(BuiltInTexts::Tabs(), GLEnum::PopupType::DiplomacyPopup);
        addBuiltIn(BuiltInTexts::Captions(), Caption::MainQuick_ArmDrill, Caption::SelectFormation);
    }
}

// A player who has reached the limit of towns, villages or heroes is told to study a technology that raises the limit.
// So there must be such a technology for each of the three limits.
TEST_F(GameTablesTest, AnArtRaisesEachLimitThatThePlayerIsSentToStudyFor)
{
    using enum GLEnum::BuffEffectType;
    std::set<GLEnum::BuffEffectType> raised;
    for (const Json& effect : ValuesOf(Table(CodeTable::Tech), "EffectList"))
        raised.insert(effect.GetEnum<GLEnum::BuffEffectType>("EffectType"));
    EXPECT_THAT(raised, IsSupersetOf({SettlementMaxCount, ResourceVilMaxCount, TerritoryHeroMaxCount}));
}

// Both the game and the server compare the IDs of two skills of one kind to find the better one.
TEST_F(GameTablesTest, OfTwoLevelsOfASkillTheHigherOneHasTheHigherID)
{
    // The effect of each level, by the kind of skill and the ID.
    std::map<int, std::map<int, double>> kinds;
    for (const Json& skill : Table(CodeTable::Hero).GetList("HeroSkillDataList"))
        for (const Json& effect : skill.GetList("EffectList"))
            kinds[skill.GetInt("SkillTransType")][skill.GetInt("SkillID")] += effect.GetDouble("EffectValue");
    EXPECT_THAT(kinds, Not(IsEmpty()));
    for (const auto& [kind, levels] : kinds)
        for (double lower = 0; const auto& [id, effect] : levels)
            EXPECT_LT(std::exchange(lower, effect), effect) << id;
}

TEST_F(GameTablesTest, EveryStoryIsToldInAMissionAndAllItsWaysLeadToTheEnd)
{
    const IDs characters = NumbersOf(Table(CodeTable::VisualNovel)["CharacterList"], "ID");
    for (const Json& story : Table(CodeTable::VisualNovel).GetList("VisualNovelDataList"))
    {
        const int id = story.GetInt("VisualNovelID");
        SCOPED_TRACE(id);
        EXPECT_TRUE(NumbersOf(Table(CodeTable::Quest), "VisualNovelID").contains(id));

        // Scenes stand in the order in which they are played, so one pass follows every branch.
        IDs ahead = {story.GetLong("StartSceneID")};
        const Json reply = m_Tables.Scenes(id, "English");
        for (const Json& scene : reply.GetList("SceneDataList"))
        {
            EXPECT_EQ(ahead.erase(scene.GetLong("SceneID")), 1u) << "nothing leads to " << scene;
            ahead.merge(NumbersOf(scene, "NS"));
            EXPECT_EQ(scene.GetList("BL").empty(),
                      scene.GetEnum<GLEnum::VNSceneMode>("SM") == GLEnum::VNSceneMode::Finish);
            EXPECT_THAT(NumbersOf(scene["CL"], "ID"), IsSubsetOf(characters));
        }
        EXPECT_THAT(ahead, IsEmpty());

        const std::vector<Json> korean = ValuesOf(m_Tables.Scenes(id, "Korean"), "C1");
        EXPECT_THAT(korean, Pointwise(Ne(), ValuesOf(reply, "C1")));
    }

    LogInAsGuest();
    Json scenes;
    const auto keep = [&](const Json& reply, CommonCBData&) { scenes = reply["SceneDataList"]; };
    EXPECT_EQ(ASK(Send(HeaderIDs::VN_SCENE_DATA_LIST, {{"VisualNovelID", 1}}, callBack, keep))->ResCode, 0);
    EXPECT_EQ(scenes, m_Tables.Scenes(1, "English")["SceneDataList"]);
    EXPECT_EQ(ASK(Send(HeaderIDs::VN_SCENE_DATA_LIST, {{"VisualNovelID", 999}}, callBack, keep))->ResCode,
              CommonCBData::FAIL);
}
