#include "Engine/Draw/Marks.h"
#include "Project/Data/Building/DeployBuildingData.h"
#include "Project/Data/ConfigData.h"
#include "Project/Data/Edit.h"
#include "Project/Data/Hero/TerritoryHeroData.h"
#include "Project/Data/Shop/ShopItemData.h"
#include "Project/Data/Technology/TechnologyData.h"
#include "Project/Data/Territory/NeighborData.h"
#include "Project/Data/Territory/TerritorySimpleData.h"
#include "Project/Network/Http/Protocol/Territory.h"
#include "Tests/Project/Data/Territory/SmallGame.h"

using namespace testing;
using GLEnum::BuildingStatus;
using GLEnum::BuildingType;

namespace
{
using TerritoryDataTest = SmallGameTest;

template <class Record>
std::vector<int64_t> TerritoryIDs(const std::vector<Ptr<Record>>& records)
{
    std::vector<int64_t> ids;
    for (const Ptr<Record>& record : records)
        ids.push_back(record->m_TerritoryID);
    return ids;
}

TEST_F(TerritoryDataTest, StocksGrowWithTheServersClockUpToTheirStore)
{
    TerritoryData& town = Enter(R"({"ResStorageCount": 1000, "TradeGoodsStorageCount": 20,
        "GoldCount": 100, "GoldCountPerHour": 360, "GoldCountUpdatedTime": "@-10",
        "FoodCount": 995, "FoodCountPerHour": 3600, "FoodCountUpdatedTime": "@-10",
        "WoodCount": 1500, "WoodCountPerHour": 3600, "WoodCountUpdatedTime": "@-10",
        "IronCount": -3, "IronCountPerHour": 3600, "IronCountUpdatedTime": "@60",
        "GoodsCount": 10.25, "GoodsCountPerDay": 96, "GoodsCountUpdatedTime": "@0"})");
    EditUser().m_TradeGoodsStoragePlus = 10;
    EXPECT_EQ(town.Count(Stock::Gold), 101);
    EXPECT_EQ(town.Count(Stock::Food), 1000);
    EXPECT_EQ(town.UICount(Stock::Wood), 1500);
    EXPECT_EQ(town.Count(Stock::Iron), -3);
    EXPECT_EQ(town.UICount(Stock::Iron), 0);
    EXPECT_EQ(town.GetUpdateTradeRemainSeconds(), 675);
    EXPECT_EQ(town.GetUpdateHeroDrillRemainSeconds(), 0);

    // Calculating tomorrow's count doesn't change the present count.
    EXPECT_EQ(town.CountAt(Stock::Gold, NOON.AddDays(1)), 1000);
    EXPECT_EQ(town.Count(Stock::Gold), 101);

    // A stock that was full grows again from the moment at which the storage gets larger.
    town.m_ResStorageCount = 2000;
    Pass(5);
    EXPECT_EQ(town.Count(Stock::Food), 1005);
    EXPECT_EQ(town.UICount(Stock::Gold), 101);

    Pass(86400);
    EXPECT_EQ(town.Count(Stock::Goods), 30);
    EXPECT_EQ(town.GetUpdateTradeRemainSeconds(), 0);
}

TEST_F(TerritoryDataTest, TasksCountDownAndDescribeThemselves)
{
    TerritoryData& town = Enter(R"({"KingdomLandState": 1, "StateStartTime": "@-30", "StateDurationTime": 120,
        "LordHeroUpdateTime": "@45", "RestrictStartTime": "@-10", "LandList": [
        {"LandID": 0, "BuildingType": 2, "BuildingLevel": 3, "BuildStartTime": "@-1800", "BuildReqTime": 3600},
        {"LandID": 1, "BuildingType": 3, "BuildingLevel": 1, "BuildStartTime": "@60", "BuildReqTime": 3600},
        {"LandID": 2, "BuildingType": 8, "BuildStartTime": "@-60", "BuildReqTime": 10},
        {"LandID": 3, "BuildingType": 10, "BuildingStatus": 1, "BuildStartTime": "@0", "BuildReqTime": 10}],
        "TechLevelList": [{"TechType": 2001, "TechLevel": 2}], "TechResearchList": [{"TechType": 2001}],
        "ArmUnitDrillList": [{"DrillUnitType": 1, "DrillCount": 1200}]})");
    const TerritoryLandData& castle = *town.GetLandData("Land00");
    EXPECT_EQ(castle.ProgressValue(), 0.5);
    EXPECT_EQ(town.GetLandData(LAND_1)->RemainingSeconds(), 3600);
    EXPECT_EQ(town.GetLandData(BuildingType::TrainingHero)->RemainingSeconds(), 0);
    EXPECT_EQ(town.GetRecentFinishConstructRemainSeconds(), 1800);
    EXPECT_EQ(town.GetUnderConstructionCount(), 3);
    EXPECT_FALSE(castle.IsBuildingMaxLevel());
    EXPECT_EQ(castle.GetTaskDescriptionWithTitle(), "Castle: building from [FFBF00][Lv2][-] to [FFBF00][Lv3][-]");
    EXPECT_EQ(town.GetUnderResearchingList().at(0)->GetTaskDescription(),
              "Studying from [FFBF00][Lv1][-] to [FFBF00][Lv2][-]");
    EXPECT_EQ(town.GetUnderDrillingList(BuildingType::BarracksPrimary).at(0)->GetTaskDescription(),
              "Drilling [FFBF00][1,200] [Archers][-]");
    EXPECT_EQ(town.GetUnderDrillingCount(BuildingType::BarracksSecondary), 0);

    // The hero who stands for the player has the player's own name, in which "[b]" is not a format mark.
    HeroHealingData healing;
    healing.m_HeroData = MakePtr<HeroUnitData>();
    Edit(healing.m_HeroData)->m_CardType = GLEnum::HeroCardType::Player;
    EditUser().m_NickName = "[b]Liu";
    EXPECT_EQ(healing.GetTaskTitle(), Literal("[b]Liu"));

    Tuning().m_TerrProtectionRestrictInterval = 60;
    EXPECT_EQ(town.GetShieldRemainSeconds(), 90);
    EXPECT_EQ(town.LordHeroRemainingSeconds(), 45);
    EXPECT_EQ(town.RestrictProtectRemainingSeconds(), 50);
    Pass(1800);
    EXPECT_TRUE(castle.IsBuildingMaxLevel());
    EXPECT_TRUE(town.IsNormalState());
    EXPECT_FALSE(town.IsRestrictProtect());
}

TEST_F(TerritoryDataTest, WhatIsBeingBuiltDoesNotMeetARequirementYet)
{
    TerritoryData& town = Enter(R"({"ResStorageCount": 400, "GoldCount": 100, "FoodCount": 200, "WoodCount": 300,
        "IronCount": 400, "LandList": [{"LandID": 0, "BuildingType": 2, "BuildingLevel": 2, "BuildingStatus": 1},
                                       {"LandID": 1, "BuildingType": 3, "BuildingLevel": 2, "BuildingStatus": 0}]})");
    const BuildingData& castle = *DM::Inst().GetBuildingData(BuildingType::Castle);
    const auto check = [&]
    {
        const NextLevelCheck next = town.CheckCanBuildNextLevel(castle);
        return std::vector{next.canResource, next.canElement, next.canCondition};
    };
    EXPECT_EQ(town.TotalProsperity(), 31);
    EXPECT_EQ(town.TotalProsperityForGoKingdom(), 35);
    EXPECT_THAT(check(), ElementsAre(true, false, false));

    Edit(town.GetLandData(LAND_1))->m_Status = BuildingStatus::Completed;
    EditUser().m_WindCount = 5;
    EXPECT_THAT(check(), ElementsAre(true, true, true));
    for (const Stock stock : {Stock::Gold, Stock::Food, Stock::Wood, Stock::Iron})
    {
        EXPECT_TRUE(town.GetLandData(LAND_0)->CheckBuildingResources(castle));
        town.AddCount(stock, -0.5);
        EXPECT_THAT(check(), ElementsAre(false, true, true));
        EXPECT_FALSE(town.GetLandData(LAND_0)->CheckBuildingResources(castle));
        town.AddCount(stock, 0.5);
    }

    Edit(town.GetLandData(LAND_0))->m_BuildingLevel = 3;
    EXPECT_THAT(check(), ElementsAre(false, false, false));
}

TEST_F(TerritoryDataTest, TechnologiesCostInSinglePrecisionAndSortByWhatCanBeDone)
{
    TechnologyData costly = *DM::Inst().GetTechData(PLOUGHS);
    EXPECT_EQ(costly.GetReqGold(2), 110);
    costly.m_ResIncRate = costly.m_TimeIncRate = 0.5f;
    costly.m_ReqTime = 1000;
    costly.m_ReqEarth = (1 << 24) + 1;
    EXPECT_EQ(costly.GetReqTime(3), 2250);
    EXPECT_EQ(costly.GetReqEarth(1), 1 << 24);

    TerritoryData& town = Enter(R"({"ResStorageCount": 500, "GoldCount": 109,
        "TechLevelList": [{"TechType": 2001, "TechLevel": 1}], "TechResearchList": [{"TechType": 2001}]})");
    const auto first = [] { return DM::Inst().GetTechList(GLEnum::TechCategory::QuestTech).at(0)->m_TechnologyType; };
    const auto levels = [](int type, int level)
    {
        TechLevels map;
        map.Set(type, level);
        return map;
    };
    EditUser().m_FireCount = 4;
    EXPECT_EQ(first(), PLOUGHS);
    EXPECT_FALSE(town.CheckCanResearchNextLevel(*DM::Inst().GetTechData(CANALS)).canCondition);
    EXPECT_FALSE(town.CheckCanDrillArmUnit(*DM::Inst().GetArmUnitData(RIDERS)));
    EXPECT_FALSE(town.CheckViewTechCondition(levels(PLOUGHS, 1)));

    Edit(town.GetResearchData(PLOUGHS))->m_Status = BuildingStatus::Completed;
    EXPECT_EQ(first(), CANALS);
    EXPECT_TRUE(town.CheckCanDrillArmUnit(*DM::Inst().GetArmUnitData(RIDERS)));
    EXPECT_TRUE(town.CheckHideTechCondition(levels(PLOUGHS, 1)));
    EditUser().m_FireCount = 3;
    town.AddCount(Stock::Gold, 1);
    EXPECT_EQ(first(), PLOUGHS);

    EXPECT_TRUE(town.CheckViewTechCondition(levels(-1, 5)));
    EXPECT_FALSE(town.CheckViewTechCondition({}));
    EXPECT_FALSE(town.CheckHideTechCondition(levels(-1, 0)));
}

TEST_F(TerritoryDataTest, BoostsCountWhileTheyLastAndGrowDearer)
{
    TerritoryData& town = Enter(R"({"ConstructionLineCount": 2, "ItemUsingList": [
        {"ItemUsingID": 1, "ShopItemID": 1, "ItemCount": 2, "UsingStartTime": "@0", "DurationTime": 60},
        {"ItemUsingID": 2, "ShopItemID": 1, "ItemCount": 1}, {"ItemUsingID": 3, "ShopItemID": 3, "ItemCount": 2.9},
        {"ItemUsingID": 4, "ShopItemID": 404, "ItemCount": 1}]})");
    EXPECT_EQ(town.GetMaxConstructionCount(false), 5);
    EXPECT_EQ(town.GetMaxConstructionCount(true), 4);
    Pass(60);
    EXPECT_EQ(town.GetMaxConstructionCount(false), 3);

    EXPECT_EQ(town.m_TempleFreeUpdateCount, 2);
    EXPECT_TRUE(town.GetItemUsingData(3));
    town.SetTempleFreeUpdateCount(0);
    EXPECT_FALSE(town.GetItemUsingData(3));
    EXPECT_THAT(Heard(), ElementsAre("ItemUsingDataUpdated"));

    ItemUsingData& line = *Edit(town.m_ItemUsingDataDict.Get(1));
    ShopItemData& offer = *Edit(line.m_ShopItemData);
    offer.m_PayCount = 100.9;
    offer.m_ItemVariable1 = 0.5;
    EXPECT_EQ(line.ItemPayCount(), 225);
    EXPECT_EQ(town.m_ItemUsingDataDict.Get(2)->ItemPayCount(), 150);
    offer.m_PayCalcType = GLEnum::ShopPayCalcType::Fibo;
    offer.m_PayCount = 10;
    offer.m_ItemVariable1 = 5;
    for (const auto& [count, price] :
         std::map<double, int64_t>{{-1, 0}, {0, 10}, {1, 15}, {2, 25}, {3, 40}, {3.7, 40}, {1e18, INT64_MAX}})
    {
        line.m_ItemCount = count;
        EXPECT_EQ(line.ItemPayCount(), price) << count;
    }
}

TEST_F(TerritoryDataTest, HeroesAtTheirPosts)
{
    TerritoryData& town = Enter(R"({"LordHeroHiredID": 11, "ReportUpdateTime": "@0", "TrainingHiredID": 15,
        "PatrolMasterHiredID": 13, "PatrolMasterDeployTime": "@0",
        "PatrolList": [{"HiredID": 12, "DeployTime": "@-1"}, {"HiredID": 14, "DeployTime": "@1"}],
        "LandList": [{"LandID": 0, "BuildingType": 2, "HiredID": 11, "DeployTime": "@0"},
                     {"LandID": 1, "BuildingType": 3, "HiredID": 12, "DeployTime": "@-1"}, {"LandID": 2, "BuildingType": -1}],
        "ArmUnitList": [{"UnitType": 1, "UnitCount": 50}],
        "HeroList": [{"HeroID": 1, "HiredID": 11, "ArmUnitList": [{"UnitType": 1, "UnitCount": 10}]}]})");
    EXPECT_EQ(town.GetPatrolReportHeroCount(), 2);
    EXPECT_EQ(town.GetDeployReportHeroCount(), 1);
    EXPECT_EQ(town.GetTotalDeployHeroCount(), 2);
    for (const auto& [hiredID, post] : std::map<int64_t, BuildingType>{{12, BuildingType::Farm},
                                                                       {14, BuildingType::Patrol},
                                                                       {15, BuildingType::TrainingHero},
                                                                       {16, BuildingType::None}})
        EXPECT_EQ(town.GetHeroLandBuildingType(hiredID), post) << hiredID;
    EXPECT_FALSE(town.IsHeroDeployedBuildingExceptLord(11));
    town.SetHeroLandData(GLEnum::TerritoryLandIndex::Land02, 16, NOON);
    EXPECT_EQ(town.GetTotalDeployHeroCount(), 2);

    const auto place = [](BuildingType type) -> Ptr<DeployBuildingData>
    { return MakePtr<DeployBuildingData>(MakePtr<BuildingData>(type)); };
    const auto places = Sorted(
        std::vector{place(BuildingType::BarracksPrimary), place(BuildingType::Patrol), place(BuildingType::Castle)});
    EXPECT_THAT(places[0]->HiredHeroIDList(), ElementsAre(11));
    EXPECT_THAT(places[1]->HiredHeroIDList(), ElementsAre(13, 12, 14));
    EXPECT_THAT(places[2]->HiredHeroIDList(), IsEmpty());

    town.DeployHeroArmUnit(11, ARCHERS, 45);
    town.DeployHeroArmUnit(404, ARCHERS, 45);
    EXPECT_EQ(town.GetArmUnitCount(ARCHERS), 15);
    EXPECT_EQ(town.GetLordHero()->GetArmUnitCount(ARCHERS), 45);
}

TEST_F(TerritoryDataTest, AttacksWeakenWithDistance)
{
    const TerritoryData& town = Enter(R"({"KingdomAddress": 20})");
    Tuning().m_ATKRedKingdomDiff = 3;
    Tuning().m_ATKRedRatePerKingdom = 0.1f;
    Tuning().m_ShrineTempBattleKingdomDiff = 3;
    KingdomLandData shrine;
    shrine.m_LandType = GLEnum::KingdomLandType::Shrine;
    for (const auto& [address, rate] : std::map<int64_t, float>{{17, 0}, {23, 0}, {16, 0.1f}, {25, 0.2f}, {90, 1}})
    {
        shrine.m_Kingdom.m_KingdomAddress = address;
        EXPECT_EQ(town.GetKingdomAttackReduceRate(shrine), rate) << address;
        EXPECT_EQ(town.IsShrineAttackPenalty(shrine), rate > 0) << address;
    }
    Tuning().m_ShrineTempBattleKingdomDiff = -1;
    EXPECT_FALSE(town.IsShrineAttackPenalty(shrine));
    KingdomLandData base;
    base.m_LandType = GLEnum::KingdomLandType::ArmyBaseLand;
    EXPECT_EQ(town.GetKingdomAttackReduceRate(base), 0);
}

TEST_F(TerritoryDataTest, NeighboursComeInTheOrderOfWhatCanBeDoneWithThem)
{
    TerritoryData& town = Enter(R"({"TradePossibleCount": 9})");
    EXPECT_EQ(town.GetNeighborWaitTradeDataListCount(), 9);
    Play(HeaderIDs::TERRITORY_NEIGHBOR_LIST, CALL(TerritoryNeighborList(callBack)), Timed(R"({"NeighborList": [
            {"TerritoryID": 1}, {"TerritoryID": 2}, {"TerritoryID": 3, "ShopItemAutoTradeFlag": 1},
            {"TerritoryID": 4, "UserID": 40},
            {"TerritoryID": 5, "PreferPoint": 3, "UserID": 40}, {"TerritoryID": 6},
            {"TerritoryID": 7, "ShopItemAutoTradeFlag": 1}],
        "TradeList": [
            {"TradeID": 1, "STerritoryID": 100, "RTerritoryID": 1, "TradeStartTime": "@-10", "TradeDurationTime": 900},
            {"TradeID": 2, "STerritoryID": 100, "RTerritoryID": 2, "TradeStartTime": "@-90", "TradeDurationTime": 900},
            {"TradeID": 3, "STerritoryID": 100, "RTerritoryID": 3, "TradeStatus": 1},
            {"TradeID": 4, "STerritoryID": 4, "RTerritoryID": 100, "TradeStatus": 1},
            {"TradeID": 6, "STerritoryID": 6, "RTerritoryID": 100}]})"));
    EXPECT_THAT(Heard(), ElementsAre("NeighborDataUpdated", "NeighborTradeDataUpdated"));
    EXPECT_THAT(TerritoryIDs(town.GetNeighborKLandDataList()), ElementsAre(7, 6, 5, 4, 3, 2, 1));
    EXPECT_EQ(town.GetNeighborWaitTradeDataListCount(), 3);
    EXPECT_EQ(town.GetNeighborReceivingTradeDataListCount(), 1);

    town.ChangeFamilyStateData(40, GLEnum::FamilyState::Family);
    for (const auto& [id, neighbor] : town.m_NeighborLandDataDict)
        EXPECT_EQ(neighbor->m_FamilyState == GLEnum::FamilyState::Family, id == 4 || id == 5) << id;

    Play(HeaderIDs::TERR_TRADE_STATUS_LIST, CALL(TerrTradeStatusList(callBack)), R"({"TradeStatusList": [
        {"TerritoryID": 1, "LandID": 3}, {"TerritoryID": 2, "LandID": 7}, {"TerritoryID": 3, "PreferPoint": 1},
        {"TerritoryID": 4, "ShopItemAutoTradeFlag": 1}]})");
    EXPECT_THAT(TerritoryIDs(town.GetTradeStatusDataList()), ElementsAre(4, 3, 2, 1));

    const auto member = MakePtr<FamilyLandData>();
    member->m_TerritoryID = 50;
    member->m_VIPPoint = 1;
    const auto family = Sorted(
        std::vector<Ptr<FamilyLandData>>{MakePtr<FamilyLandData>(3), member, MakePtr<FamilyLandData>(0)});
    EXPECT_THAT(TerritoryIDs(family), ElementsAre(50, 0, 3));
    EXPECT_EQ(family[2]->m_UserID, -3);
}

TEST_F(TerritoryDataTest, TheSummaryKnowsWhatEachHeroDoesInEveryHolding)
{
    Enter();
    const Exchange asked =
        Play(HeaderIDs::TERRHERO_LIST_ALL, CALL(TerritoryHeroListAll(callBack)), R"({"TerritoryList": [
            {"TerritoryID": 1, "WorldAddress": 3, "KingdomAddress": 1, "HeroPatrolList": [11], "HeroTrainingHiredID": 12,
             "LandList": [{"BuildingType": 3, "HiredID": 13}, {"BuildingType": 2, "HiredID": -1}]},
            {"TerritoryID": 2, "WorldAddress": 2, "KingdomAddress": 9}, {"TerritoryID": 1}],
        "DispatchingHiredIDList": [14], "ArmyBaseHiredIDList": [15],
        "HeroArmyBaseList": [{"HeroHiredID": 15, "TerritoryID": 3, "WorldAddress": 7, "KingdomAddress": 5, "LandID": 12,
                              "LandType": 101, "ArmyBaseCapitalNameFmID": "\"Xu\""}]})");
    const TerritorySimpleData& summary = *asked.As<TerritoryHeroListAllCBData>().TerritorySimpleData;
    for (int64_t hiredID = 11; hiredID <= 15; ++hiredID)
        EXPECT_EQ(summary.IsDeployHero(hiredID), hiredID <= 13) << hiredID;
    EXPECT_TRUE(summary.IsDispatchHero(14) && summary.IsArmyBaseHero(15));
    EXPECT_EQ(summary.GetTerrInfoData(3)->Address(), "7, Xu, 12");

    for (const auto& [order, ids] :
         std::map<int, std::vector<int64_t>>{{-1, {1, 2, 3}}, {0, {1, 3, 2}}, {1, {2, 1, 3}}})
    {
        DM::Inst().ConfigData().SortOrder(GLEnum::SortOrderType::Kingdom).Set(order);
        EXPECT_EQ(TerritoryIDs(Sorted(summary.m_TerritoryDataDict.Values())), ids) << order;
    }
}
} // namespace
