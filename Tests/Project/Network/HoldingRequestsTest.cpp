#include "Engine/Core/Format.h"
#include "Project/Data/Edit.h"
#include "Project/Data/Hero/DispatchHeroData.h"
#include "Project/Data/Hero/TerritoryHeroData.h"
#include "Project/Data/Shrine/ShrineExplorationInfoData.h"
#include "Project/Data/Territory/NeighborData.h"
#include "Project/Data/Territory/TerritoryDataExtractor.h"
#include "Project/Data/Territory/TerritoryDataSerializer.h"
#include "Project/Global/Managers/Notification/INotificationManager.h"
#include "Project/Network/Http/Protocol/Tasks.h"
#include "Project/Network/Http/Protocol/Territory.h"
#include "Project/Network/Http/Protocol/Trade.h"
#include "Tests/Project/Data/Territory/SmallGame.h"
#include "Tests/Support/ScriptedServices.h"

using namespace testing;
using namespace HeaderIDs;
using GLEnum::BuildingStatus;
using GLEnum::BuildingType;

namespace
{
constexpr std::string_view TOWN = R"({"NameValue": "\"Wu\"", "ResStorageCount": 1000, "GoldCount": 500,
    "GoldCountUpdatedTime": "@0", "HiringHeroLineCount": 1, "TotalTradeGoldCount": 100, "LordHeroHiredID": 11,
    "TrainingHiredID": 11,
    "LandList": [{"LandID": 0, "BuildingType": 10, "BuildingLevel": 1, "BuildStartTime": "@0", "BuildReqTime": 600},
                 {"LandID": 1, "BuildingType": 3, "BuildingLevel": 1, "BuildingStatus": 1, "HiredID": 11}],
    "TechLevelList": [{"TechType": 2001, "TechLevel": 2}], "TechResearchList": [{"TechType": 2001, "ResearchReqTime": 600}],
    "ArmUnitList": [{"UnitType": 1, "UnitCount": 25}], "ArmUnitInjuredList": [{"UnitType": 1, "UnitCount": 100}],
    "ArmUnitDrillList": [{"DrillUnitType": 1, "DrillCount": 15, "DrillReqTime": 600}],
    "TradeList": [{"TradeID": 1}], "HeroList": [{"HeroID": 1, "HiredID": 11}]})";

const std::string STATUS = "TerritoryBuildingStatusChanged";
const std::string RESOURCES = "ResCountUpdated";
const std::string GOODS = "GoodsCountUpdated";
const std::string UNITS = "ArmUnitCountUpdated";
const std::string CARAVANS = "NeighborTradeDataUpdated";

// Pieces of JSON that several replies contain.
const std::string GOLD = R"("GoldCount": 40, "GoldCountUpdatedTime": "@0")";
const std::string PAID = GOLD + R"(, "FireCount": 3, "HiringHeroLineCount": 2)";
const std::string HALL = R"("BuildingType": 10, "BuildingLevel": 1, )";
const std::string HASTENED = R"("DiamondCount": 8, "NotifyVariable": -1)";
const std::string NEW_CARAVAN = R"("TradeList": [{"TradeID": 2}])";
const std::string DEAL = R"("TradeGoldCount": 12.9, "PreferPoint": 3, )" + NEW_CARAVAN + ", " + GOLD;

using Facts = std::map<std::string, std::string>;

class HoldingRequestsTest : public SmallGameTest
{
protected:
    struct Case
    {
        int headerID;
        Call call;
        std::string sent;
        std::string code; // the key of the result code in the reply
        std::string reply;
        Facts changes;
        std::vector<std::string> heard = {};
        std::function<void(const Exchange&)> check = {};
    };

    // All that these requests can change.
    static Facts State()
    {
        const TerritoryData& town = Holding();
        const auto timed = [](const TimedTask& task) { return Format("{0} {1}", task.m_Status, task.m_ReqTime); };
        const auto land = [&](GLEnum::TerritoryLandIndex index)
        {
            const TerritoryLandData& it = *town.GetLandData(index);
            return Format("{0} {1} {2} hero {3}", it.GetTaskTitle(), it.m_BuildingLevel, timed(it), it.m_HiredID);
        };
        const auto keys = [](const auto& store) { return Json(store.Keys()).ToText(); };
        const ArmUnitDrillData& drill = *town.GetArmUnitDrillData(ARCHERS);
        return {
            {"place", Format("{0} in {1}", town.m_TerritoryID, town.m_KingdomID)},
            {"land 0", land(LAND_0)},
            {"land 1", land(LAND_1)},
            {"trainee", Format("{0}", town.m_TrainingHiredID)},
            {"research", Format("{0} {1}", town.GetTechnologyLevel(PLOUGHS), timed(*town.GetResearchData(PLOUGHS)))},
            {"put aside", Format("{0}", int(DM::Inst().GetTechnologyInactvie(PLOUGHS)))},
            {"drill", Format("{0} {1}", drill.m_DrillCount, timed(drill))},
            {"units", Format("{0} + {1} of {2}", town.GetArmUnitCount(ARCHERS), town.GetArmUnitInjuredCount(ARCHERS),
                             town.GetTotalArmUnitDataCount(ARCHERS))},
            {"gold", Format("{0}", town.UICount(Stock::Gold))},
            {"trade gold", Format("{0}", town.m_TotalTradeGoldCount)},
            {"lines", Format("{0}", town.m_HiringHeroLineCount)},
            {"heroes", keys(town.m_HeroDataDict) + keys(town.m_ItemGainedDataDict)},
            {"away", keys(town.m_DispatchDataDict) + keys(town.m_DispatchingHiredIDDataDict)},
            {"at bases", keys(town.m_ArmyBaseHeroDataDict)},
            {"boosts", keys(town.m_ItemUsingDataDict) + (town.IsHideItem(3) ? " hides" : "")},
            {"caravans", keys(town.m_NeighborTradeDataDict)},
            {"partners", keys(town.m_NeighborLandDataDict) + keys(town.m_TradePromotionDataDict) +
                             keys(town.m_TradeStatusDataDict)},
            {"fire", Format("{0}", User().m_FireCount)},
            {"diamonds", Format("{0}", User().m_DiamondCount)},
            {"lord", Format("{0} {1} capital {2}, {3} lands", User().m_KingdomType, User().m_RankingPoint,
                            User().m_PrimaryTerritoryID, User().GetUserTerrKLandCount())}};
    }

    Facts Reset()
    {
        EditDM().SetUserInfoData(MakePtr<UserInfoData>());
        EditDM().SetTechnologyInactvie(PLOUGHS, false);
        Tuning().m_KingdomTerritoryPoint = 5;
        Enter(TOWN);
        return State();
    }

    static Json ReplyOf(const Case& each) { return Parsed(Timed("{" + each.reply + "}")); }

    std::vector<Case> TaskCases() const;
    std::vector<Case> TradeCases() const;
    std::vector<Case> ListCases() const;
    std::vector<Case> Cases() const
    {
        std::vector<Case> all;
        for (const std::vector<Case>& some : {TaskCases(), TradeCases(), ListCases()})
            all.insert(all.end(), some.begin(), some.end());
        return all;
    }
};

// clang-format off
std::vector<HoldingRequestsTest::Case> HoldingRequestsTest::TaskCases() const
{
    using GLEnum::ArmUnitDeleteType;
    return {
        {START_CONST, CALL(StartConstruction(LAND_1, BuildingType::Farm, callBack)), R"({"LandID": 1, "BuildingType": 3})",
         "ConstResCode", PAID + R"(, "BuildingType": 3, "BuildingLevel": 2, "BuildingStatus": 0, "BuildReqTime": 90)",
         {{"land 1", "Farm 2 Building 90 hero 11"}, {"gold", "40"}, {"fire", "3"}, {"lines", "2"}},
         {RESOURCES, GOODS, STATUS, "CanGoingWorld"},
         RESULT(StartConstructionCBData, EXPECT_EQ(result.ConstBuildingType, BuildingType::Farm))},
        {IMMEDIATE_CONST, CALL(ImmediateConstruction(LAND_0, NOON, 600, callBack)), R"({"LandID": 0})",
         "ConstResCode", HALL + R"("BuildingStatus": 1, )" + HASTENED,
         {{"land 0", "Hall 1 Completed 0 hero -1"}, {"diamonds", "8"}},
         {"BuildingComplete", "Build - 'Hall' has been finished!"}},
        {REDUCE_CONST, CALL(ReduceConstruction(LAND_0, NOON, 600, callBack)), R"({"LandID": 0})",
         "ReduceResCode", HALL + R"("BuildReqTime": 300, )" + HASTENED,
         {{"land 0", "Hall 1 Building 300 hero -1"}, {"diamonds", "8"}}, {STATUS}},
        {CANCEL_CONST, CALL(CancelConstruction(LAND_0, NOON, 600, callBack)), R"({"LandID": 0})",
         "CancelResCode", R"("BuildingType": -1, "BuildingLevel": 0, "HiringHeroLineCount": 2, )" + GOLD,
         {{"land 0", " 0 Destroy 0 hero -1"}, {"trainee", "-1"}, {"gold", "40"}, {"lines", "2"}},
         {RESOURCES, GOODS, STATUS, "HeroDataUpdated", "Build - 'Hall' has been canceled."}},
        {CANCEL_CONST, CALL(CancelConstruction(LAND_0, NOON, 600, callBack)), R"({"LandID": 0})",
         "CancelResCode", HALL + R"("BuildingStatus": 1, )" + GOLD, {{"land 0", "Hall 1 Completed 0 hero -1"}, {"gold", "40"}},
         {RESOURCES, GOODS, STATUS, "Build - 'Hall' has been canceled."}},
        {DESTROY_CONST, CALL(DestroyConstruction(LAND_1, BuildingType::Farm, callBack)), R"({"LandID": 1})",
         "DestroyResCode", GOLD + R"(, "HiringHeroLineCount": 2)",
         {{"land 1", " 0 Destroy 0 hero -1"}, {"gold", "40"}, {"lines", "2"}}, {RESOURCES, GOODS, "HeroDataUpdated", STATUS}},

        {START_RESEARCH, CALL(StartTechResearch(PLOUGHS, callBack)), R"({"TechType": 2001})", "ResearchResCode",
         PAID + R"(, "TechLevel": 3, "ResearchStatus": 0, "ResearchReqTime": 90, "KingdomSettleMaxCount": 4)",
         {{"research", "3 Building 90"}, {"gold", "40"}, {"fire", "3"}, {"lines", "2"}}, {RESOURCES, GOODS, STATUS},
         RESULT(StartTechResearchCBData, EXPECT_EQ(result.KingdomSettleMaxCount, 4))},
        {IMMEDIATE_RESEARCH, CALL(ImmediateResearch(PLOUGHS, NOON, 600, callBack)), R"({"TechType": 2001})",
         "ResearchResCode", R"("TechLevel": 3, "ResearchStatus": 2, )" + HASTENED, {{"research", "3 Completed 0"}, {"diamonds", "8"}},
         {"ResearchComplete", "Study - 'Ploughs' has been finished!", STATUS}},
        {REDUCE_RESEARCH, CALL(ReduceResearch(PLOUGHS, NOON, 600, callBack)), R"({"TechType": 2001})",
         "ReduceResCode", R"("TechLevel": 2, "ResearchReqTime": 300, )" + HASTENED, {{"research", "2 Building 300"}, {"diamonds", "8"}}, {STATUS}},
        {CANCEL_TECH_RESEARCH, CALL(CancelTechResearch(PLOUGHS, NOON, 600, callBack)), R"({"TechType": 2001})",
         "CancelResCode", R"("TechLevel": 1, "ResearchStatus": 1, )" + GOLD, {{"research", "1 Completed 0"}, {"gold", "40"}},
         {RESOURCES, GOODS, STATUS, "Study - 'Ploughs' has been canceled."}},
        {DOWNGRADE_TECH, CALL(DowngradeTech(PLOUGHS, callBack)), R"({"TechType": 2001})",
         "DowngradeResCode", R"("TechLevel": 1, "ResearchStatus": 1, "HiringHeroLineCount": 2, )" + GOLD,
         {{"research", "1 Completed 0"}, {"gold", "40"}, {"lines", "2"}},
         {RESOURCES, GOODS, STATUS, "ResearchComplete", "'Ploughs' has been lowered by one level."}},
        {TECH_INACTIVATE, CALL(TechInactivate(PLOUGHS, callBack)), R"({"TechType": 2001})", "", "", {{"put aside", "1"}}},

        {START_DRILL, CALL(StartArmUnitDrill(ARCHERS, 70, callBack)), R"({"UnitType": 1, "DrillCount": 70})",
         "DrillResCode", PAID + R"(, "DrillStatus": 0, "DrillCount": 70, "DrillReqTime": 90, "UnitCount": 10, "TotalUnitCount": 80)",
         {{"drill", "70 Building 90"}, {"units", "10 + 100 of 80"}, {"gold", "40"}, {"fire", "3"}}, {UNITS, RESOURCES, GOODS, STATUS}},
        {IMMEDIATE_DRILL, CALL(ImmediateDrill(ARCHERS, NOON, 600, callBack)), R"({"UnitType": 1})",
         "DrillResCode", R"("DrillStatus": 1, "UnitCount": 40, )" + HASTENED,
         {{"drill", "0 Completed 0"}, {"units", "40 + 100 of 0"}, {"diamonds", "8"}},
         {UNITS, "Drill - 'Archers' has been drilled!", STATUS}},
        {REDUCE_DRILL, CALL(ReduceDrill(ARCHERS, NOON, 600, callBack)), R"({"UnitType": 1})",
         "ReduceResCode", R"("DrillCount": 15, "DrillReqTime": 300, "UnitCount": 1, )" + HASTENED,
         {{"drill", "15 Building 300"}, {"diamonds", "8"}}, {STATUS}},
        {CANCEL_ARMUNIT_DRILL, CALL(CancelArmUnitDrill(ARCHERS, NOON, 600, callBack)), R"({"UnitType": 1})",
         "CancelResCode", R"("DrillStatus": 1, "DrillCount": 0, "UnitCount": 1, "TotalUnitCount": 25, "NotifyVariable": -1)",
         {{"drill", "0 Completed 0"}, {"units", "25 + 100 of 25"}}, {UNITS, STATUS, "Drill - 'Archers' has been canceled."}},
        {START_ARMUNIT_HEALING, CALL(StartArmUnitHealing(ARCHERS, 120, callBack)), R"({"UnitType": 1, "HealingCount": 120})",
         "HealingResCode", PAID, {{"units", "145 + 0 of 0"}, {"gold", "40"}, {"fire", "3"}}, {RESOURCES, GOODS, UNITS},
         RESULT(StartArmUnitHealingCBData, EXPECT_EQ(result.HealingCount, 120))},
        {DELETE_ARMUNIT, CALL(DeleteArmUnit(ArmUnitDeleteType::InjuredUnit, ARCHERS, 30, callBack)),
         R"({"DeleteType": 1, "UnitType": 1, "UnitCount": 30})", "DeleteResCode", R"("TotalUnitCount": 95)",
         {{"units", "25 + 70 of 95"}}, {UNITS}},
    };
}

std::vector<HoldingRequestsTest::Case> HoldingRequestsTest::TradeCases() const
{
    const Facts dealt = {{"caravans", "[2]"}, {"gold", "40"}, {"trade gold", "112"}};
    return {
        {REQUEST_TRADE, CALL(RequestTrade(5, callBack)), R"({"RTerritoryID": 5})", "TradeResCode", DEAL, dealt,
         {CARAVANS, RESOURCES, GOODS, STATUS}},
        {RECEIVE_TRADE, CALL(ReceiveTrade(1, callBack)), R"({"TradeID": 1})", "TradeResCode", DEAL, dealt,
         {STATUS, CARAVANS, RESOURCES, GOODS}, RESULT(ReceiveTradeCBData, EXPECT_EQ(result.TradeGoldCount, 12.9))},
        {QUICKSALE_TRADE, CALL(QuickSaleTrade(1, callBack)), R"({"TradeID": 1})", "TradeResCode", DEAL, dealt,
         {STATUS, CARAVANS, RESOURCES, GOODS}},
        {IMMEDIATE_TRADE, CALL(ImmediateTrade(1, callBack)), R"({"TradeID": 1})", "TradeResCode",
         R"("DiamondCount": 8, )" + NEW_CARAVAN, {{"caravans", "[2]"}, {"diamonds", "8"}}, {CARAVANS}},
        {CANCEL_TRADE, CALL(CancelTrade(1, callBack)), R"({"TradeID": 1})", "CancelResCode", R"("PreferPoint": 3)",
         {{"caravans", "[]"}}, {CARAVANS}},
        {TERR_ALL_TRADE, CALL(TerrAllTrade(callBack)), "{}", "AllTradeResCode",
         R"("TotalTradeGoldCount": 7, "DiamondCount": 8, "NeighborPreferList": [{"TerritoryID": 5}], )" + NEW_CARAVAN + ", " + GOLD,
         {{"caravans", "[2]"}, {"gold", "40"}, {"trade gold", "7"}, {"diamonds", "8"}},
         {STATUS, "NeighborDataUpdated", CARAVANS, RESOURCES, GOODS}},
        {COLLECT_TRADE_GOLD_COUNT, CALL(CollectTradeGoldCount(93, callBack)), R"({"TradeGoldCount": 93})", "CollectResCode",
         R"("TotalTradeGoldCount": 7, )" + GOLD, {{"gold", "40"}, {"trade gold", "7"}}, {RESOURCES, GOODS, STATUS},
         RESULT(CollectTradeGoldCountCBData, EXPECT_EQ(result.CollectGoldCount, 93))},
        {TERRITORY_NEIGHBOR_LIST, CALL(TerritoryNeighborList(callBack)), "{}", "",
         R"("NeighborList": [{"TerritoryID": 5}], )" + NEW_CARAVAN, {{"caravans", "[2]"}, {"partners", "[5][][]"}},
         {"NeighborDataUpdated", CARAVANS}},
        {TERRITORY_TRADE_LIST, CALL(TerritoryTradeList(callBack)), "{}", "", NEW_CARAVAN, {{"caravans", "[2]"}}, {CARAVANS}},
        {TERR_TRADE_STATUS_LIST, CALL(TerrTradeStatusList(callBack)), "{}", "", R"("TradeStatusList": [{"TerritoryID": 5}])",
         {{"partners", "[][][5]"}}},
        {TRADE_PROMOTION_LIST, CALL(TradePromotionList(2, callBack)), R"({"PageIndex": 2})", "",
         R"("TradePromotionList": [{"TerritoryID": 5}], "CountPerPage": 10, "TradePromotionCount": 21)", {{"partners", "[][5][]"}}, {},
         RESULT(TradePromotionListCBData, EXPECT_EQ(result.CountPerPage, 10); EXPECT_EQ(result.TradePromotionCount, 21))},
    };
}

std::vector<HoldingRequestsTest::Case> HoldingRequestsTest::ListCases() const
{
    Json moved = Parsed(TOWN);
    moved.Merge(Parsed(R"({"TerritoryID": 100, "KingdomID": 4, "ItemHideList": [3], "KingdomActionList": [],
        "TechLevelList": [{"TechType": 2001, "TechLevel": 2, "InactiveFlag": 1}]})"));
    const std::string text = moved.ToText();
    const std::string whole = text.substr(1, text.size() - 2);
    const Facts anew = {{"place", "100 in 4"}, {"boosts", "[] hides"}, {"put aside", "1"}};
    return {
        {TERRITORY_INFO, CALL(TerritoryInfo(callBack)), "{}", "", whole, anew},
        {TERRITORY_INFO, CALL(TerritoryInfoRefresh(callBack)), "{}", "", whole, anew, {"BuildingComplete", "HeroCountUpdated", "NeighborTradeDataUpdated", "ItemUsingDataUpdated", "HeroItemDataUpdated", "LordHeroUpdated"}},
        {TERRITORY_LIST, CALL(TerritoryList(callBack)), "{}", "",
         R"("DispatchingHiredIDList": [11], "TerritoryList": [{"TerritoryID": 100}])",
         {{"away", "[][11]"}, {"lord", "Beginner 0 capital 0, 1 lands"}}},
        {SET_CURR_TERRITORY, CALL(SetCurrentTerritory(5, callBack)), R"({"TerritoryID": 5})", "", "", {}},
        {CHECK_KINGDOMTYPE, CALL(CheckTerrKingdomType(callBack)), "{}", "", R"("KingdomType": 1, "UserRankingPoint": 9, "KingdomID": 4)",
         {{"place", "100 in 4"}, {"lord", "Real 9 capital 0, 0 lands"}}},
        {SET_PRIM_TERRITORY, CALL(SetPrimaryTerritory(5, callBack)), R"({"TerritoryID": 5})", "ChangeResCode",
         R"("PrimaryTerrCount": 1, "DiamondCount": 8)", {{"lord", "Beginner 0 capital 5, 0 lands"}, {"diamonds", "8"}}},
        {LORDINFO, CALL(LordInfo(callBack)), "{}", "", R"("HiringHeroLineCount": 2)", {{"lines", "2"}}, {},
         RESULT(CommonCBData, EXPECT_TRUE(User().m_LordInfoData))},
        {TERRITORY_ARMUNIT_LIST, CALL(TerrArmUnitList(4, GLEnum::KingdomLandIndex::Land07, callBack)),
         R"({"KingdomID": 4, "KingdomLandID": 7})", "", R"("ArmUnitResCode": 1)", {}, {},
         RESULT(TerrArmUnitListCBData, EXPECT_EQ(result.ArmUnitResCode, 1); EXPECT_TRUE(User().m_ArmUnitTypeData))},
        {ALL_TRADE_INFO, CALL(AllTradeInfo(callBack)), "{}", "", R"("TerritoryTotalCount": 3, "AllTradeCount": 2)", {}, {},
         RESULT(AllTradeInfoCBData, EXPECT_EQ(result.TerritoryTotalCount, 3); EXPECT_EQ(result.AllTradeCount, 2))},
        {TERRITORY_LAND_INFO, CALL(TerritoryLandInfo(LAND_1, callBack)), R"({"LandID": 1})", "",
         R"("BuildingType": 2, "BuildReqTime": 5)", {{"land 1", "Castle 0 Building 5 hero 11"}}},
        {TERRITORY_TECH_INFO, CALL(TerritoryTechInfo(PLOUGHS, callBack)), R"({"TechType": 2001})", "",
         R"("TechLevel": 3, "ResearchStatus": 1)", {{"research", "3 Completed 0"}}},
        {TERRITORY_ARMUNIT_INFO, CALL(TerritoryArmUnitInfo(ARCHERS, callBack)), R"({"UnitType": 1})", "",
         R"("DrillStatus": 1, "UnitCount": 40)", {{"drill", "0 Completed 0"}, {"units", "40 + 100 of 0"}}, {UNITS}},
        {TERRITORY_HERO_LIST, CALL(TerritoryHeroList(callBack)), "{}", "",
         R"("ItemGainedList": [{"ItemGainedID": 4}], "HeroList": [{"HeroID": 2, "HiredID": 12}])", {{"heroes", "[12][4]"}},
         {"HeroCountUpdated", UNITS, "HeroDataUpdated", "LordHeroUpdated"}},
        {TERRITORY_DISPATCH_LIST, CALL(TerritoryDispatchList(callBack)), "{}", "", R"("HeroDispatchList": [{"DispatchID": 6}])",
         {{"away", "[6][]"}}, {"DispatchDataUpdated"}},
        {TERRHERO_LIST_ALL, CALL(TerritoryHeroListAll(callBack)), "{}", "",
         R"("TerritoryList": [], "HeroArmyBaseList": [{"HeroHiredID": 11}])", {{"at bases", "[11]"}}},
        {TERRITORY_ITEMUSING_LIST, CALL(TerritoryItemUsingList(callBack)), "{}", "",
         R"("ItemUsingList": [{"ItemUsingID": 9, "ShopItemID": 1}], "ItemHideList": [3], )" + GOLD,
         {{"boosts", "[9] hides"}, {"gold", "40"}}, {"ItemUsingDataUpdated", RESOURCES, GOODS, "HeroDataUpdated"}},
    };
}
// clang-format on

TEST_F(HoldingRequestsTest, EachSendsItsKeysAndItsReplyChangesTheHoldingInOrder)
{
    for (const Case& each : Cases())
    {
        Facts expected = each.changes;
        expected.merge(Reset());
        ExpectRequests({{each.headerID, each.call, each.sent, ReplyOf(each).ToText(), each.check}});
        EXPECT_EQ(State(), expected) << each.headerID;
        EXPECT_EQ(Heard(), each.heard) << each.headerID;
    }
}

TEST_F(HoldingRequestsTest, ARefusalWritesOnlyWhatItCarriesAndAnnouncesNothing)
{
    for (const Case& each : Cases())
    {
        if (each.code.empty())
            continue;
        Json nulls = ReplyOf(each);
        for (Json::Member& member : nulls.EditMembers())
            member.value = nullptr;
        nulls[each.code] = 1;
        for (const Json& refusal : {Json::Object({{each.code, 1}}), nulls})
        {
            const Facts before = Reset();
            Play(each.headerID, each.call, refusal.ToText());
            EXPECT_EQ(State(), before) << each.headerID;
            EXPECT_THAT(Heard(), Each(AnyOf(RESOURCES, GOODS, UNITS, "NeighborDataUpdated"))) << each.headerID;
        }
    }

    Reset();
    Play(START_CONST, CALL(StartConstruction(LAND_1, BuildingType::Farm, callBack)),
         Timed(R"({"ConstResCode": 1, "BuildingLevel": 2, )" + PAID + "}"));
    EXPECT_THAT(State(), IsSupersetOf(Facts{{"land 1", "Farm 2 Completed 0 hero 11"}, {"gold", "40"}, {"lines", "1"}}));
    const Exchange sent =
        Play(REQUEST_TRADE, CALL(RequestTrade(5, callBack)), Timed(R"({"TradeResCode": 4, )" + DEAL + "}"));
    EXPECT_EQ(sent.As<RequestTradeCBData>().TradeGoldCount, 0);
    EXPECT_THAT(State(), IsSupersetOf(Facts{{"caravans", "[2]"}, {"trade gold", "100"}}));
}

TEST_F(HoldingRequestsTest, AServerMayLeaveOutWhatIsZero)
{
    const Call reduce = CALL(ReduceConstruction(LAND_1, NOON, 90, callBack));
    Reset();
    EXPECT_EQ(Holding().m_AttrTransSlotID, -1) << "no property waits for its transfer";
    EditUser().SetDiamondCount(8);
    // The farm is being built (status 0), and has cost all gold.
    Play(START_CONST, CALL(StartConstruction(LAND_1, BuildingType::Farm, callBack)),
         Timed(R"({"BuildingType": 3, "BuildingLevel": 2, "BuildReqTime": 90, "GoldCountUpdatedTime": "@0"})"));
    EXPECT_THAT(State(), IsSupersetOf(Facts{{"land 1", "Farm 2 Building 90 hero 11"}, {"gold", "0"}, {"lines", "1"}}));
    Play(REDUCE_CONST, reduce, R"({"ReduceResCode": 1})");
    EXPECT_THAT(State(), IsSupersetOf(Facts{{"land 1", "Farm 2 Building 90 hero 11"}, {"diamonds", "8"}})) << "refused";
    Play(REDUCE_CONST, reduce, R"({"BuildingType": 3, "BuildingLevel": 2, "BuildReqTime": 60})");
    EXPECT_THAT(State(), IsSupersetOf(Facts{{"land 1", "Farm 2 Building 60 hero 11"}, {"diamonds", "0"}}));
    Play(COLLECT_TRADE_GOLD_COUNT, CALL(CollectTradeGoldCount(100, callBack)));
    EXPECT_EQ(State()["trade gold"], "0");
    Play(SHRINE_QUEST_PROGRESS_END, CALL(ShrineQuestProgressEnd(1, callBack)),
         R"({"BuildingType": 10, "BuildingLevel": 2, "BuildingStatus": 1})");
    EXPECT_EQ(State()["land 0"], "Hall 2 Completed 0 hero -1");
    Play(TERRITORY_DISPATCH_LIST, CALL(TerritoryDispatchList(callBack)),
         R"({"HeroDispatchList": [{"DispatchID": 6, "CorpsID": 5}]})");
    EXPECT_EQ(Holding().m_DispatchDataDict.Get(6)->m_CorpsFlagID, 0);

    Enter(R"({"AttrTransTerritoryID": 100, "AttrTargetHiredID": 11, "AttrTransHiredID": 12})");
    EXPECT_EQ(Holding().m_AttrTransSlotID, 0);
}

TEST_F(HoldingRequestsTest, AValueThatOnlySomeServersSendStaysIfItIsMissing)
{
    Reset();
    EditUser().m_VIPPoint = 7;
    EditUser().m_TempleHeroUpdateTime = NOON;
    Play(SHOPITEM_BUY, CALL(BuyShopItem(1, -1, "", -1, callBack)), R"({"DiamondCount": 8, "VIPPoint": null})");
    Play(TERRITORY_INFO, CALL(TerritoryInfo(callBack)), Timed(TOWN));
    EXPECT_EQ(std::tuple(User().m_DiamondCount, User().m_VIPPoint), std::tuple(8, 7));
    EXPECT_EQ(User().m_TempleHeroUpdateTime, NOON);
}

TEST_F(HoldingRequestsTest, AReplyThatBreaksOffLeavesEverythingAsItWas)
{
    int failures = 0;
    for (const Case& each : Cases())
        for (const Json good = ReplyOf(each); const auto& [key, value] : good.Members())
        {
            // A list gets a broken item at its end, so that its reader fails only after the good items.
            Json broken = good;
            value.IsList() ? broken[key].Add("odd") : broken[key] = Json::List();
            const Facts before = Reset();
            const TerritoryData* holding = &Holding();
            if (Play(each.headerID, each.call, broken.ToText()).result->ResCode == CommonCBData::SUCCESS)
                continue;
            ++failures;
            EXPECT_EQ(State(), before) << each.headerID << " " << key;
            EXPECT_EQ(&Holding(), holding);
            EXPECT_THAT(Heard(), IsEmpty()) << each.headerID << " " << key;
        }
    EXPECT_GT(failures, 130);
}

TEST_F(HoldingRequestsTest, ARefreshStaysInItsHoldingUnlessTheServerHasThePlayerInAnother)
{
    const auto refresh = [this](int64_t territoryID)
    {
        Json reply = Parsed(TOWN);
        reply["TerritoryID"] = territoryID;
        Play(TERRITORY_INFO, CALL(TerritoryInfoRefresh(callBack)), Timed(reply.ToText()));
    };
    Reset();
    const Ptr<TerritoryData> holding = User().CurrTerritoryData();
    Play(TERRITORY_NEIGHBOR_LIST, CALL(TerritoryNeighborList(callBack)), R"({"NeighborList": [{"TerritoryID": 5}]})");
    refresh(HOLDING_ID);
    EXPECT_EQ(User().CurrTerritoryData(), holding);
    EXPECT_THAT(holding->m_NeighborLandDataDict.Keys(), ElementsAre(5)) << "a list that no holding comes with";
    refresh(HOLDING_ID + 1);
    EXPECT_EQ(Holding().m_TerritoryID, HOLDING_ID + 1);
    EXPECT_EQ(holding->m_TerritoryID, HOLDING_ID);
}

TEST_F(HoldingRequestsTest, TheDevicesNoticeFollowsATask)
{
    ScriptedNotifications& device = InstallService<ScriptedNotifications>();
    NotifyMgr().InitNotifyData();
    Reset();
    Play(START_CONST, CALL(StartConstruction(LAND_1, BuildingType::Farm, callBack)),
         Timed(R"({"BuildingType": 3, "BuildStartTime": "@0", "BuildReqTime": 900})"));
    EXPECT_THAT(device.scheduled, Not(IsEmpty()));
    Play(REDUCE_CONST, CALL(ReduceConstruction(LAND_1, NOON, 900, callBack)),
         Timed(R"({"BuildingType": 3, "BuildReqTime": 600, "NotifyVariable": 3, "NotifyEndTime": "@600"})"));
    EXPECT_THAT(device.scheduled, Not(IsEmpty()));
    Play(REDUCE_CONST, CALL(ReduceConstruction(LAND_1, NOON, 600, callBack)),
         Timed(R"({"BuildingType": 3, "BuildReqTime": 600, "NotifyEndTime": "@600"})"));
    EXPECT_THAT(device.scheduled, Not(IsEmpty())) << "the barracks' type is 0, which the server may leave out";
    Play(CANCEL_CONST, CALL(CancelConstruction(LAND_1, NOON, 600, callBack)), R"({"NotifyVariable": -1})");
    EXPECT_THAT(device.scheduled, IsEmpty());
}

TEST_F(HoldingRequestsTest, LaterPagesOfPromotionsAddUp)
{
    Reset();
    for (const auto& [page, partners] : {std::pair(0, "[][0][]"), {1, "[][0,1][]"}, {0, "[][0][]"}})
    {
        Play(TRADE_PROMOTION_LIST, CALL(TradePromotionList(page, callBack)),
             Format(R"({{"TradePromotionList": [{{"TerritoryID": {0}}}]}})", page));
        EXPECT_EQ(State()["partners"], partners);
    }
}

TEST_F(HoldingRequestsTest, WhatTheTablesDoNotKnowIsPassedOverAndTheLordIsFoundAmongTheHeroes)
{
    Play(TERRITORY_LIST, CALL(TerritoryList(callBack)), R"({"TerritoryList": [{"TerritoryID": 100}]})");
    TerritoryData& town = Enter();
    int heroesAtTheLord = 0;
    town.LordHeroUpdatedCallBack.Add({Body(), [&] { heroesAtTheLord = int(town.m_HeroDataDict.Count()); }});
    const Json object = Parsed(R"({"TerritoryID": 100, "LordHeroHiredID": 5000000000, "ShopItemAutoTradeFlag": 2,
        "AttrTransTerritoryID": 3, "ArmUnitDrillList": [{"DrillUnitType": 404}], "TechResearchList": [{"TechType": 404}],
        "ItemGainedList": [{"ItemGainedID": 1, "ItemID": 1, "ItemState": 2}],
        "HeroList": [{"HeroID": 404, "HiredID": 1}, {"HeroID": 1, "HiredID": 5000000000, "Level": 9,
            "SkillList": [{"SkillID": 1, "SlotID": 3}, {"SkillID": 2, "SlotID": 4}],
            "ItemList": [{"ItemGainedID": 2}], "InvenList": [{"ItemGainedID": 1, "ItemCount": 3}]}]})");
    TerritoryDataSerializer::DoJsonDeserialize(town, object);
    const Ptr<TerritoryHeroData> lord = town.GetLordHero();
    EXPECT_EQ(heroesAtTheLord, 1);
    EXPECT_EQ(User().GetUserTerrKLandData(HOLDING_ID)->m_LordHeroData.Get(), lord.Get());
    EXPECT_EQ(lord->m_Level, 9);
    EXPECT_EQ(lord->GetLearnedPropertyDataCount(true), 1);
    EXPECT_THAT(lord->GetEquipItemDataList(), IsEmpty());
    EXPECT_FALSE(lord->GetInvenItemData(1)->m_ItemGainedData->m_ItemState);
    EXPECT_TRUE(town.m_AutoTradeFlag && town.IsHeroAttrDataExist());
    EXPECT_TRUE(town.m_ArmUnitDrillDict.IsEmpty() && town.m_ResearchDataDict.IsEmpty());
    EXPECT_FALSE(TerritoryDataSerializer::DoJsonArmyBaseDeserialize(object)->IsHeroAttrDataExist());

    TerritoryDataSerializer::JsonDeserializeShrineExplorationData(Parsed(R"({"ShrineExplorationList": [{
        "HeroList": [{"HiredID": 1, "HitPoint": 5}, {"HiredID": 2}], "AbsenceHeroList": [{"HiredID": 3, "HitPoint": 5}]}]})"),
                                                                  town);
    const auto absent = town.m_ShrineExplorationDataList.at(0)->NotExploreHeroList().at(0);
    EXPECT_EQ(absent->m_OrderSeq, 2);
    EXPECT_EQ(absent->m_HitPoint, -1);
}

TEST_F(HoldingRequestsTest, OneRecruitForAnotherIsToldInOneWayOnly)
{
    TerritoryData& town = Enter();
    const TerritoryDataExtractor& extractor = DM::Inst().TerritoryDataExtractor();
    extractor.ExtractTempleHeroList(Parsed(R"({"TempleHeroList": [1, 404, 1]})"));
    extractor.ExtractTempleHero(1, Parsed(R"({"TempleHero": 2})"));
    EXPECT_THAT(Heard(), ElementsAre("TempleHeroUpdated", "TempleHeroUpdated"));
    ASSERT_EQ(town.m_TempleHeroList.size(), 2);
    EXPECT_EQ(town.m_TempleHeroList[1]->m_ID, 2);

    int told = 0;
    town.TempleHeroChangedCallBack.Add({Body(), [&] { ++told; }});
    extractor.ExtractTempleHero(1, Parsed(R"({"TempleHero": 2})"));
    EXPECT_EQ(told, 1);
    EXPECT_THAT(Heard(), IsEmpty());
}
} // namespace
