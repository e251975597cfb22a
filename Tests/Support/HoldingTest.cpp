#include "Tests/Support/HoldingTest.h"

#include "Project/Data/Common/News.h"
#include "Project/Data/Edit.h"
#include "Project/Data/Territory/TerritoryDataSerializer.h"
#include "Project/Global/Managers/Time/TimeManager.h"
#include "Tests/Support/GameTables.h"

HoldingTest::HoldingTest()
{
    TimeMgr().SetServerTime(NOON);
    EditUser().m_UserID = USER_ID;
    EditUser().m_TempleHeroUpdateTime = DateTime::MaxValue();
    Load(CodeTable::ManageInfo, "{}");
    for (auto* told : {&News::Inst().Toast, &News::Inst().TaskDone})
        told->Add([heard = m_Heard](const DisplayText& text) { heard->push_back(text); });
}

void HoldingTest::Load(CodeTable table, std::string_view text)
{
    EditDM().Extractor().Extract(table, WithAllLists(text));
}

TerritoryData& HoldingTest::Enter(std::string_view holding)
{
    Json object = Json::Object({{"TerritoryID", HOLDING_ID}});
    object.Merge(Parsed(Timed(holding)));
    const Edit<TerritoryData> read = TerritoryDataSerializer::DoJsonDeserialize(object);
    EditUser().ClearTerritoryData();
    EditUser().AddTerritoryData(read);
    EditUser().SetCurrTerritoryID(read->m_TerritoryID);
    Listen(*read);
    TakeWarnings();
    Heard();
    return *read;
}

std::string HoldingTest::Timed(std::string_view text)
{
    std::string timed(text);
    for (size_t at = 0; (at = timed.find("\"@", at)) != std::string::npos;)
    {
        ++at;
        const size_t length = timed.find('"', at) - at;
        timed.replace(at, length, NOON.AddSeconds(std::stod(timed.substr(at + 1, length))).ToString());
    }
    return timed;
}

void HoldingTest::Pass(double seconds)
{
    TimeMgr().SetServerTime(TimeMgr().ServerTime().AddSeconds(seconds));
}

void HoldingTest::Listen(TerritoryData& holding) const
{
#define HEAR(name) holding.name##CallBack.Add([heard = m_Heard] { heard->push_back(#name); })
    HEAR(BuildingComplete);
    HEAR(ResearchComplete);
    HEAR(TerritoryBuildingStatusChanged);
    HEAR(CanGoingWorld);
    HEAR(ResCountUpdated);
    HEAR(GoodsCountUpdated);
    HEAR(ArmUnitCountUpdated);
    HEAR(ItemUsingDataUpdated);
    HEAR(BuyItemData);
    HEAR(NeighborDataUpdated);
    HEAR(NeighborTradeDataUpdated);
    HEAR(NeighborTaxDataUpdated);
    HEAR(HeroCountUpdated);
    HEAR(HeroDataUpdated);
    HEAR(LordHeroUpdated);
    HEAR(HeroStatReset);
    HEAR(HeroDrillCountUpdated);
    HEAR(HeroHealingDataUpdated);
    HEAR(HeroItemDataUpdated);
    HEAR(HeroDeployBuildingUpdate);
    HEAR(HeroCorpsDataUpdate);
    HEAR(DispatchDataUpdated);
    HEAR(ShrineExplorationDataUpdate);
    HEAR(TempleHeroUpdated);
#undef HEAR
}
