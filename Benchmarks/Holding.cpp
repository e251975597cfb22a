// Measures how long the client takes to read a large town from a server reply. Also measures `TerritoryData::Update`,
// which runs in each frame while a town or a map is shown.

#include "Benchmarks/Bench.h"
#include "Engine/Core/Format.h"
#include "Engine/Data/Json.h"
#include "LocalServer/CodeTables.h"
#include "Programs/Support/LocalServing.h"
#include "Project/Data/DM.h"
#include "Project/Data/Edit.h"
#include "Project/Data/Territory/TerritoryData.h"
#include "Project/Data/Territory/TerritoryDataSerializer.h"
#include "Project/Data/UserInfoData.h"
#include "Project/Global/Managers/Time/TimeManager.h"

namespace
{
constexpr int HEROES = 100;
constexpr int ITEMS_EACH = 3;
constexpr int CORPS_SIZE = 10;
constexpr int DAY = 86400;
constexpr const char* NOW = "2026-01-01 12:00:00";

class GrownTown
{
public:
    GrownTown()
    {
        const LocalServer::Options options = LocalServing::OptionsOfThisBuild();
        LocalServer::CodeTables server(options);
        for (int id = server.FIRST; id <= server.LAST; ++id)
        {
            const Json table = server.Reply(id, "English");
            EditDM().Extractor().Extract(CodeTable(id - server.FIRST), table);
            m_Rows.Merge(table);
        }
        TimeMgr().SetServerTime(TimeManager::ParseExact(NOW));

        AddLands();
        AddTasks();
        for (int hiredID = 1; hiredID <= HEROES; ++hiredID)
            AddHero(hiredID);
        AddCorps();
    }

    std::string Text() const { return m_Town.ToText(); }

    TerritoryData& Enter() const
    {
        const Ptr<TerritoryData> town = TerritoryDataSerializer::DoJsonDeserialize(m_Town);
        UserInfoData& user = EditUser();
        user.m_TempleHeroUpdateTime = DateTime::MaxValue();
        user.m_PrimaryTerritoryID = town->m_TerritoryID;
        user.AddTerritoryData(town);
        user.SetCurrTerritoryID(town->m_TerritoryID);
        return *Edit(town);
    }

private:
    // The value of `key` in row `row` of this list. After the last row, the rows repeat.
    int Pick(std::string_view list, std::string_view key, size_t row) const
    {
        const std::vector<Json>& rows = m_Rows.GetList(list);
        return rows[row % rows.size()].GetInt(key);
    }

    void Add(std::string_view list, std::initializer_list<Json::Member> row) { m_Town[list].Add(Json::Object(row)); }

    void AddLands()
    {
        for (int land = 0; land < 12; ++land)
            Add("LandList", {{"LandID", land},
                             {"LandType", 0},
                             {"BuildingType", land},
                             {"BuildingLevel", 5},
                             {"BuildingStatus", 0},
                             {"BuildStartTime", NOW},
                             {"BuildReqTime", DAY},
                             {"HiredID", HEROES - land},
                             {"DeployTime", NOW}});
        for (const Json& tech : m_Rows.GetList("TechDataList"))
            Add("TechLevelList", {{"TechType", tech["TechType"]}, {"TechLevel", 3}, {"InactiveFlag", 0}});
    }

    void AddTasks()
    {
        for (int id = 0; id < 5; ++id)
        {
            Add("TechResearchList", {{"TechType", Pick("TechDataList", "TechType", id)},
                                     {"ResearchStatus", 0},
                                     {"ResearchStartTime", NOW},
                                     {"ResearchReqTime", DAY}});
            Add("ArmUnitDrillList", {{"DrillUnitType", Pick("ArmUnitDataList", "ArmUnitType", id)},
                                     {"DrillCount", 100},
                                     {"DrillStatus", 0},
                                     {"DrillStartTime", NOW},
                                     {"DrillReqTime", DAY}});
            Add("HeroHealingList", {{"HeroHealingID", id},
                                    {"HeroID", Pick("HeroUnitDataList", "HeroID", id)},
                                    {"HealingStatus", 0},
                                    {"HealingStartTime", NOW},
                                    {"HealingReqTime", DAY}});
            Add("TradeList", {{"TradeID", id},
                              {"STerritoryID", 1},
                              {"RTerritoryID", 2 + id},
                              {"TradeStatus", 1},
                              {"TradeStartTime", NOW},
                              {"TradeDurationTime", DAY}});
        }
        for (const Json& item : m_Rows.GetList("ShopItemDataList"))
            if (item.GetEnum<GLEnum::ShopItemCategory>("ItemCategory") == GLEnum::ShopItemCategory::Period)
                Add("ItemUsingList", {{"ItemUsingID", item["ShopItemID"]},
                                      {"ShopItemID", item["ShopItemID"]},
                                      {"ItemCount", 0.1},
                                      {"UsingStartTime", NOW},
                                      {"DurationTime", DAY}});
    }

    void AddHero(int hiredID)
    {
        Json hero = Json::Object({{"HeroID", Pick("HeroUnitDataList", "HeroID", hiredID)},
                                  {"HiredID", hiredID},
                                  {"UserID", 0},
                                  {"TerritoryID", 1},
                                  {"HiredSection", 0},
                                  {"HiredTime", NOW},
                                  {"ExpLockFlag", 0},
                                  {"DeleteLockFlag", 0},
                                  {"Level", 40},
                                  {"ExpPoint", 1000},
                                  {"HitPoint", 500},
                                  {"AllowEvolveFlag", 0},
                                  {"InvenList", Json::List()}});
        for (const char* stat :
             {"Strength", "Intelligence", "Dexterity", "Condition", "Charm", "Luck", "Leadership", "Statesmanship"})
            hero[Format("{0}Plus", stat)] = 10;
        for (int slot = 0; slot < 6; ++slot)
            hero["SkillList"].Add(Json::Object({{"HeroSkillID", hiredID * 10 + slot},
                                                {"SlotID", slot},
                                                {"SkillID", Pick("HeroSkillDataList", "SkillID", hiredID * 7 + slot)},
                                                {"HeroLevel", 1},
                                                {"SkillStartTime", NOW}}));
        for (int slot = 0; slot < ITEMS_EACH; ++slot)
        {
            const int id = hiredID * ITEMS_EACH + slot;
            Add("ItemGainedList", {{"ItemGainedID", id},
                                   {"ItemID", Pick("HeroItemDataList", "ItemID", id)},
                                   {"EnchantValue", 2},
                                   {"ItemState", 1}});
            hero["ItemList"].Add(Json::Object({{"HeroItemID", id}, {"ItemGainedID", id}, {"SlotID", slot}}));
            hero["ArmUnitList"].Add(
                Json::Object({{"UnitType", Pick("ArmUnitDataList", "ArmUnitType", id)}, {"UnitCount", 300}}));
        }
        m_Town["HeroList"].Add(std::move(hero));
    }

    void AddCorps()
    {
        Json positions = Json::List();
        for (int hiredID = 2; hiredID <= CORPS_SIZE; ++hiredID)
            positions.Add(Json::Object({{"PositionID", hiredID - 2}, {"HiredID", hiredID}}));
        Add("HeroCorpsList", {{"CorpsID", 1},
                              {"MasterHiredID", 1},
                              {"CorpsFlagID", 0},
                              {"CreatedTime", NOW},
                              {"FormationID", Pick("FormationDataList", "FormationID", 1)},
                              {"PositionList", positions}});
    }

    BenchApp m_App;
    Json m_Rows = Json::Object();
    Json m_Town = Json::Object(
        {{"TerritoryID", 1}, {"LordHeroHiredID", HEROES - 2}, {"ReportUpdateTime", "2026-01-02 12:00:00"}});
};

void HoldingFrame(benchmark::State& state)
{
    const GrownTown grown;
    TerritoryData& town = grown.Enter();
    for (auto _ : state)
        town.Update();
}
BENCHMARK(HoldingFrame);
LIMIT(HoldingFrame, 0.02);

void HoldingFromReply(benchmark::State& state)
{
    const GrownTown grown;
    const std::string text = grown.Text();
    for (auto _ : state)
        benchmark::DoNotOptimize(TerritoryDataSerializer::DoJsonDeserialize(Json::Parse(text).value()));
}
BENCHMARK(HoldingFromReply);
LIMIT(HoldingFromReply, 2);
} // namespace
