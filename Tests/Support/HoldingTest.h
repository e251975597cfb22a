#pragma once
// A player with a holding, both made of JSON as the server would send it. A test spells only what it is about.
//
//     Load(CodeTable::Building, R"({"BuildingDataList": [...]})");   or   LoadGameTables({...});
//     TerritoryData& town = Enter(R"({"LandList": [{"LandID": 0, "BuildingType": 2, "BuildingLevel": 3}]})");
//     Pass(60);
//
// The clock starts at NOON, and moves with frames too. The tuning constants are all 0 until they are set.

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

    // A code table, with an empty list for each that the text leaves out.
    static void Load(CodeTable table, std::string_view text);
    static ManageInfoData& Tuning() { return *Edit(DM::Inst().ManageData()); }

    // It becomes the current holding: a town with HOLDING_ID, and not the primary one, unless the text says otherwise.
    // In this text "@-90" stands for the time 90 seconds before NOON, and "@0" for NOON.
    TerritoryData& Enter(std::string_view holding = "{}");
    static TerritoryData& Holding() { return *Edit(User().CurrTerritoryData()); }
    // The text with those times written out, for a reply.
    static std::string Timed(std::string_view text);
    // Moves the server's clock, and nothing else.
    static void Pass(double seconds);

    // What the current holding has raised since the last call, each by its name without "CallBack"; and the toasts.
    std::vector<std::string> Heard() { return std::exchange(*m_Heard, {}); }

private:
    void Listen(TerritoryData& holding) const;

    std::shared_ptr<std::vector<std::string>> m_Heard = std::make_shared<std::vector<std::string>>();
};
