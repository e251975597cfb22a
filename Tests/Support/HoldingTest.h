#pragma once
// A player with a holding, both made of JSON as the server would send it. A test writes only the fields that it needs.
//
//     Load(CodeTable::Building, R"({"BuildingDataList": [...]})");   or   LoadGameTables({...});
//     TerritoryData& town = Enter(R"({"LandList": [{"LandID": 0, "BuildingType": 2, "BuildingLevel": 3}]})");
//     Pass(60);
//
// `TimeMgr().ServerTime()` starts at NOON; `Pass` and each frame move it on. Tuning constants are 0 until a test sets
// them.

#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Data/Edit.h"
#include "Project/Data/Territory/TerritoryData.h"
#include "Project/Data/UserInfoData.h"
#include "Tests/Support/RequestTest.h"

class HoldingTest : public RequestTest
{
protected:
    static constexpr int64_t USER_ID = 7;
    static constexpr int64_t HOLDING_ID = 100;
    static inline const DateTime NOON{2026, 1, 1, 12};

    HoldingTest();

    // Loads a code table from this JSON. Lists that are missing in the JSON count as empty.
    static void Load(CodeTable table, std::string_view text);
    static ManageInfoData& Tuning() { return *Edit(DM::Inst().ManageData()); }

    // Makes a holding from this JSON, and makes it the current one. Unless the text says otherwise, it is a town with
    // HOLDING_ID, and not the primary one. In the text "@-90" means 90 seconds before NOON, and "@0" means NOON.
    TerritoryData& Enter(std::string_view holding = "{}");
    static TerritoryData& Holding() { return *Edit(User().CurrTerritoryData()); }
    // Replaces times such as "@-90" in the text by full dates, for use in a reply.
    static std::string Timed(std::string_view text);
    // Moves `TimeMgr().ServerTime()` forward without running a frame.
    static void Pass(double seconds);

    // The current holding's events since the last call, such as "BuildingComplete", and the texts of toasts.
    std::vector<std::string> Heard() { return std::exchange(*m_Heard, {}); }

private:
    void Listen(TerritoryData& holding) const;

    std::shared_ptr<std::vector<std::string>> m_Heard = std::make_shared<std::vector<std::string>>();
};
