// Measures how long the game takes to read the server's data about an advanced player, who has 20 holdings, 200 quests
// and a guild of 100 members.

#include "Benchmarks/Bench.h"
#include "LocalServer/CodeTables.h"
#include "Programs/Support/LocalServing.h"
#include "Project/Data/DM.h"
#include "Project/Data/Edit.h"
#include "Project/Data/Guild/GuildData.h"
#include "Project/Data/Quest/QuestData.h"
#include "Project/Data/UserInfoData.h"

namespace
{
constexpr const char* TIME = "2030-05-01 12:00:00";

Json Rows(int count, const std::function<Json(int)>& row)
{
    Json rows = Json::List();
    for (int id = 1; id <= count; ++id)
        rows.Add(row(id));
    return rows;
}

Json OwnLand(int id)
{
    Json land = Json::Object({{"TerritoryID", id},
                              {"TerritoryNameValue", "\"Xuchang\""},
                              {"LandNameValue", "1001"},
                              {"KingdomNameValue", "1002"},
                              {"GuildName", "Peach Garden"},
                              {"LordHeroID", 105}});
    for (const char* key : {"WorldID",
                            "WorldAddress",
                            "KingdomID",
                            "KingdomAddress",
                            "LandID",
                            "LandType",
                            "UserID",
                            "LandState",
                            "StateDurationTime",
                            "AddrX",
                            "AddrY",
                            "GuildID",
                            "GuildMarkID",
                            "GuildBankruptcyState",
                            "LordHeroHiredID",
                            "BuildingCount",
                            "DrillCount",
                            "TradeCount",
                            "TradePossibleCount",
                            "GoodsCount",
                            "ItemStorageCount",
                            "HeroTrainingHiredID"})
        land[key] = 1;
    for (const char* key : {"OccupyStartTime", "StateStartTime", "RestrictStartTime"})
        land[key] = TIME;
    land["ArmUnitList"] = Rows(8,
                               [](int unit) {
                                   return Json::Object({{"UnitType", 100 + unit}, {"UnitCount", 500}});
                               });
    land["LandList"] = Rows(12, [](int type) { return Json::Object({{"BuildingType", type}, {"HiredID", type}}); });
    land["HeroPatrolList"] = Json::List({21, 22, 23});
    land["DispatchedArmUnitList"] = Json::List();
    return land;
}

Json Quest(int id, const QuestData& quest)
{
    return Json::Object(
        {{"OrderedID", id},
         {"QuestID", quest.m_ID},
         {"MissionID", quest.m_MissionDataDict.Keys().front()},
         {"ProgressType", id % 5},
         {"QuestCreatedTime", TIME},
         {"MissionStartTime", TIME},
         {"MissionEndTime", TIME},
         {"EndConditionList", Json::List({Json::Object({{"ConditionID", 1}, {"ConditionCount1", 3}})})}});
}

Json Member(int id)
{
    return Json::Object({{"MemberUserID", id},
                         {"NickName", "Zhao Yun"},
                         {"AuthorityID", -1},
                         {"AuthorityNameValue", ""},
                         {"RankingID", id},
                         {"RankingPoint", 4000},
                         {"Contribution", 1200},
                         {"FamilyState", -1}});
}

// Several replies of the server, merged into one object. This works since their keys differ.
std::string Replies()
{
    const std::vector<Ptr<QuestData>> quests = DM::Inst().GetQuestList();
    return Json::Object({{"UserID", 1},
                         {"NickName", "Liu Bei"},
                         {"GuildID", 1},
                         {"TerritoryList", Rows(20, OwnLand)},
                         {"QuestList", Rows(200, [&](int id) { return Quest(id, *quests[id % quests.size()]); })},
                         {"MemberList", Rows(100, Member)}})
        .ToText();
}

void ReadALordOfLongStanding(benchmark::State& state)
{
    BenchApp app;
    const LocalServer::Options options = LocalServing::OptionsOfThisBuild();
    LocalServer::CodeTables served(options);
    DM& data = EditDM();
    for (int id = served.FIRST; id <= served.LAST; ++id)
        data.Extractor().Extract(CodeTable(id - served.FIRST), served.Reply(id, "English"));
    const std::string text = Replies();

    for (auto _ : state)
    {
        const Json reply = Json::Parse(text).value();
        UserInfoData::ExtractUserInfo(reply);
        Edit(data.UserInfoData())->ExtractUserTerrKLandDataInTerritoryList(reply);
        data.GuildData().ExtractMyGuildInfo(reply);
        data.GuildData().ExtractGuildMemberData(reply);
        Edit(data.UserInfoData())->ExtractUserQuestList(reply);
    }
    if (data.UserInfoData()->GetUserQuestCount() != 200)
        throw std::runtime_error("quests were left out");
}
BENCHMARK(ReadALordOfLongStanding);
LIMIT(ReadALordOfLongStanding, 10);
} // namespace
