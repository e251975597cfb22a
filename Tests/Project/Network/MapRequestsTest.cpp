// Tests of the requests about marches, maps and army bases.

#include "Project/Data/ArmyBase/ArmyBaseData.h"
#include "Project/Data/ArmyBase/ArmyBaseHeroData.h"
#include "Project/Data/Edit.h"
#include "Project/Data/March/KingdomActionReqData.h"
#include "Project/Data/World/WorldData.h"
#include "Project/Network/Http/Protocol/ArmyBases.h"
#include "Project/Network/Http/Protocol/Maps.h"
#include "Project/Network/Http/Protocol/Marches.h"
#include "Tests/Project/Data/MapTest.h"
#include "Tests/Support/ScriptedServices.h"

namespace
{
using namespace HeaderIDs;
using GLEnum::ArmyBaseManageType;
using testing::ElementsAre;

constexpr const char* LAND_9 = R"({"KingdomID": 300, "KingdomLandID": 9})";
constexpr const char* KINGDOM = R"({"WorldID": 1, "KingdomID": 300, "CapitalProsperity": 640, "LandList": [
    {"LandID": 5, "UserID": 7}, {"LandID": 9, "LandType": 7, "UserID": 7}, {"LandID": 12, "UserID": -1}]})";
constexpr const char* BASES = R"({"KingdomNotice": "Hold", "ArmyBaseTaxRate": 0.1, "ResourceDecrease": 0.5,
    "PublicSecurity": 80, "ArmyBaseList": [{"WorldID": 1, "LandID": 1, "LandType": 100, "GuildID": 61}]})";

class MapRequestsTest : public MapTest
{
protected:
    // Loads the player's kingdom. The player has a village on land 9, and one march, whose ID is 1.
    MapRequestsTest()
    {
        Play(KINGDOM_INFO, CALL(KingdomInfo(300, callBack)), AndMarches(KINGDOM, {1}));
        Play(ARMY_BASE_ADDR_INFO, CALL(ArmyBaseAddrInfo(1, -1, callBack)), BASES);
        EditUser().ExtractUserTerrKLandDataInTerritoryList(Parsed(R"({"TerritoryList": [
            {"TerritoryID": 70, "KingdomID": 300, "LandID": 5}, {"TerritoryID": 90, "KingdomID": 300, "LandID": 9}]})"));
        EditUser().m_DiamondCount = 50;
        m_Setup->SetStartTerritory(m_Town);
        m_Setup->m_TargetLandData = Land(9);
    }

    static std::string AndMarches(std::string_view reply, std::initializer_list<int64_t> ids)
    {
        std::vector<Json> marches;
        for (const int64_t id : ids)
            marches.push_back(March(id, R"({"GoldCount": 100, "IronCount": 40})"));
        return With(MarchLists(marches), reply).ToText();
    }

    static Ptr<KingdomLandData> Land(int index) { return User().CurrKingdomData()->GetLandData(Index(index)); }
    static std::vector<int64_t> OwnMarches() { return IDs(Marches().GetActionDataList()); }
    static ArmyBaseData& Bases() { return *Edit(User().m_ArmyBaseData); }

    // Everything that these requests may change, in one line.
    std::string Everything() const
    {
        const Ptr<WorldData> world = User().CurrWorldData();
        std::string all =
            Format("{0} {1} {2} {3} {4} {5} {6} {7} {8} {9} {10} {11}", User().m_DiamondCount, User().m_ReputationValue,
                   User().m_CurrKingdomID, User().m_CurrTerritoryID, world ? world->m_WorldID : -1,
                   User().m_CurrWorldPageIndex, User().GetUserTerrKLandCount(), m_Town->Count(Stock::Gold),
                   m_Town->m_LordHeroHiredID, Bases().m_KingdomNotice, Bases().m_CapitalLandData->m_GuildID,
                   User().GetArmyBaseProsperity(1));
        for (const Ptr<KingdomLandData>& land : User().CurrKingdomData()->GetLandDataList())
            all += Format(" land {0}", land->m_UserID);
        for (const int64_t id : OwnMarches())
            all += Format(" march {0}", id);
        return all;
    }

    MutablePtr<KingdomActionReqData> m_Setup = MakePtr<KingdomActionReqData>();

    Ptr<TerritoryData> m_Village;
};

TEST_F(MapRequestsTest, Marches)
{
    int redraws = 0;
    User().ActionDataUpdatedCallBack.Add({Body(), [&] { ++redraws; }});
    ExpectRequests({
        {KINGDOM_ACTION_INFO, CALL(KingdomActionInfo(1, callBack)), R"({"ActionID": 1})",
         March(1, R"({"ReqTime": 99})").ToText(),
         RESULT(KingdomActionInfoCBData, EXPECT_EQ(Marches().GetActionData(1)->m_ReqTime, 99))},
        {KINGDOM_ACTION_INFO, CALL(KingdomActionInfo(404, callBack)), R"({"ActionID": 404})"},
        {KINGDOM_ACTION_LIST, CALL(KingdomActionList(callBack)), "{}", AndMarches("{}", {2}),
         RESULT(KingdomActionListCBData, EXPECT_THAT(OwnMarches(), ElementsAre(2)); EXPECT_EQ(redraws, 1))},
        {KINGDOM_ACTION_BACK, CALL(KingdomActionBack(2, callBack)), R"({"ActionID": 2})", AndMarches("{}", {3}),
         RESULT(KingdomActionBackCBData, EXPECT_THAT(OwnMarches(), ElementsAre(3)))},
        {KINGDOM_ACTION_CHECK, CALL(KingdomActionCheck(callBack, false)), "{}",
         AndMarches(R"({"DiamondCount": 60, "FireCount": 2, "ReputationValue": 9, "GoldCount": 500,
             "GoldCountUpdatedTime": "2030-05-01 12:00:00", "TotalTradeGoldCount": 33, "KingdomVilCurrCount": 1,
             "DispatchingHiredIDList": [11], "ArmUnitList": [{"UnitType": 101, "UnitCount": 8}]})",
                    {4}),
         RESULT(KingdomActionCheckCBData, EXPECT_THAT(OwnMarches(), ElementsAre(4));
                EXPECT_EQ(std::tie(User().m_DiamondCount, User().m_FireCount, User().m_ReputationValue),
                          std::tuple(60, 2, 9));
                EXPECT_EQ(std::tuple(m_Town->Count(Stock::Gold), m_Town->m_TotalTradeGoldCount, m_Town->m_VilCount,
                                     m_Town->m_DispatchingHiredIDDataDict.Count(), m_Town->GetArmUnitCount(101)),
                          std::tuple(500, 33, 1, 1u, 8)))},
        {KINGDOM_ACTION_INACTIVATE, CALL(KingdomActionInactivate(4, callBack)), R"({"ActionID": 4})",
         R"({"InactivateResCode": 1})", RESULT(KingdomActionInactivateCBData, EXPECT_EQ(result.InactivateResCode, 1))},
        {DISPATCHED_HERO_CAPTURE, CALL(DispatchedHeroCapture(-1, {11, 12}, callBack)),
         R"({"ActionID": -1, "HiredIDList": [11, 12]})", AndMarches(R"({"CaptureResCode": 1})", {5}),
         RESULT(DispatchedHeroCaptureCBData, EXPECT_EQ(result.CaptureResCode, 1);
                EXPECT_THAT(OwnMarches(), ElementsAre(5)))},
        {DISPATCHED_HERO_CAPTURE, CALL(DispatchedHeroCapture(5, {}, callBack)), R"({"ActionID": 5, "HiredIDList": []})",
         R"({"CaptureResCode": 1})",
         RESULT(DispatchedHeroCaptureCBData, EXPECT_TRUE(OwnMarches().empty()) << "the last hero has escaped")},
        {DISPATCHED_HERO_CAPTURE_INFO, CALL(DispatchedHeroCaptureInfo(5, -1, callBack)),
         R"({"ActionID": 5, "HiredID": -1})", R"({"CaptureProbability": 0.25, "CapturePeriod": 600})",
         RESULT(DispatchedHeroCaptureInfoCBData,
                EXPECT_EQ(std::tie(result.CaptureProbability, result.CapturePeriod), std::tuple(0.25f, 600)))},
        {DISPATCHED_HERO_CAPTURE_INFO, CALL(DispatchedHeroCaptureInfo(-1, 11, callBack)),
         R"({"ActionID": -1, "HiredID": 11})", R"({"InfoResCode": 1, "CapturePeriod": 600})",
         RESULT(DispatchedHeroCaptureInfoCBData, EXPECT_EQ(result.CapturePeriod, 0))},
    });
}

TEST_F(MapRequestsTest, ACancelledMarchGivesItsLoadBackToWhereItStarted)
{
    Json lists = Parsed(AndMarches("{}", {1, 2}));
    lists["ActionList"].EditItems()[1]["S_KingdomLandID"] = 6;
    EditUser().ExtractKingdomActionData(lists);
    const auto stand = [&]
    { return std::tuple(m_Town->Count(Stock::Gold), m_Town->Count(Stock::Iron), User().m_DiamondCount); };
    ExpectRequests({
        {KINGDOM_ACTION_CANCEL, CALL(KingdomActionCancel(1, callBack)), R"({"ActionID": 1})", R"({"ActionResCode": 1})",
         RESULT(KingdomActionCancelCBData, EXPECT_EQ(stand(), std::tuple(0, 0, 50)))},
        {KINGDOM_ACTION_CANCEL, CALL(KingdomActionCancel(2, callBack)), R"({"ActionID": 2})",
         R"({"DiamondCount": 45, "ActionIDList": [1]})",
         RESULT(KingdomActionCancelCBData, EXPECT_EQ(stand(), std::tuple(0, 0, 45)))},
        {KINGDOM_ACTION_CANCEL, CALL(KingdomActionCancel(1, callBack)), R"({"ActionID": 1})", R"({"DiamondCount": 40})",
         RESULT(KingdomActionCancelCBData, EXPECT_EQ(stand(), std::tuple(100, 40, 40));
                EXPECT_EQ(Marches().ActionCount(), 0))},
    });
}

TEST_F(MapRequestsTest, AMarchSetsOutWithWhatItsKindNeeds)
{
    m_Setup->m_Value = "Lin";
    m_Setup->m_FoodCount = 2.5;
    m_Setup->RegisterCorpsHero(Hero(11));
    const auto expectSent = [&](int headerID, ActionType type, int kingdom, int land, const char* value, int lord)
    {
        m_Setup->m_ActionType = type;
        const Call call = headerID == KINGDOM_ACTION_START ? Call(CALL(KingdomActionStart(m_Setup, callBack)))
                                                           : Call(CALL(ArmyBaseActionStart(m_Setup, callBack)));
        const Json expected = Json::Object({{"ActionType", int(type)},
                                            {"TargetKingdomID", kingdom},
                                            {"TargetKingdomLandID", land},
                                            {"Value", value},
                                            {"LordHeroHiredID", lord},
                                            {"GoldCount", 0.0},
                                            {"FoodCount", 2.5},
                                            {"WoodCount", 0.0},
                                            {"IronCount", 0.0},
                                            {"HeroHiredIDList", m_Setup->HeroHiredIDList()}});
        EXPECT_EQ(Play(headerID, call).sent.ToText(), Parsed(expected.ToText()).ToText());
    };
    m_Town->m_KingdomID = 200;
    expectSent(KINGDOM_ACTION_START, ActionType::Attack, 300, 9, "", -1);
    expectSent(KINGDOM_ACTION_START, ActionType::Intercept, 300, 9, "Lin", -1);
    expectSent(KINGDOM_ACTION_START, ActionType::Settlement, 300, 9, "Lin", 11);
    expectSent(ARMY_BASE_ACTION_START, ActionType::BaseAttack, 300, 9, "", -1);
    m_Setup->RegisterLordHero(Hero(12));
    Edit(m_Setup->m_TargetLandData)->m_LandType = LandType::Shrine;
    expectSent(KINGDOM_ACTION_START, ActionType::Attack, 300, 9, "", 12);
    m_Setup->m_TargetLandData = nullptr;
    expectSent(KINGDOM_ACTION_START, ActionType::TotalExploration, 200, -1, "", -1);
    expectSent(KINGDOM_ACTION_START, ActionType::DispatchBack, -1, -1, "", -1);
}

TEST_F(MapRequestsTest, AMarchIsAnnouncedAfterItsSenderKnowsAndOnlyWhenItHasLeft)
{
    auto& analytics = InstallService<ScriptedAnalytics>();
    const auto hero = Hero(11);
    hero->SetArmUnitCount(101, 15);
    m_Setup->RegisterCorpsHero(hero);
    std::string story;
    MarchNews::Inst().Started.Add({Body(), [&] { story += Format("announced {0}", hero->GetArmUnitCount(101)); }});
    const auto start = [&](int headerID, const std::string& reply)
    {
        const auto call = [&](NetCallBack callBack)
        {
            const auto told = [&, callBack](const Ptr<CommonCBData>& result)
            {
                story += Format("told {0} of march {1}, ", hero->GetArmUnitCount(101), OwnMarches().at(0));
                callBack(result);
            };
            headerID == KINGDOM_ACTION_START ? Gateway().KingdomActionStart(m_Setup, told)
                                             : Gateway().ArmyBaseActionStart(m_Setup, told);
        };
        Play(headerID, call, reply);
        return std::exchange(story, "");
    };
    EXPECT_EQ(start(KINGDOM_ACTION_START, AndMarches(R"({"ActionResCode": 14})", {2})), "told 15 of march 2, ");
    EXPECT_EQ(start(KINGDOM_ACTION_START, AndMarches("{}", {3})), "told 15 of march 3, announced 15");
    EXPECT_EQ(start(ARMY_BASE_ACTION_START, R"({"BaseActionResCode": 3, "DecreasePoint": 0.5})"),
              "told 15 of march 3, ");
    m_Setup->m_ActionType = ActionType::Exploration;
    m_Setup->m_TargetLandData = nullptr;
    EXPECT_EQ(start(ARMY_BASE_ACTION_START, AndMarches(R"({"DecreasePoint": 0.5})", {4})),
              "told 15 of march 4, announced 7");
    EXPECT_THAT(analytics.calls,
                ElementsAre("event kingdom_action action_type=Attack target_landtype=FarmVil",
                            "event army_base_action action_type=Exploration target_landtype=No Target"));
}

TEST_F(MapRequestsTest, KingdomsAndWorlds)
{
    EXPECT_EQ(User().GetArmyBaseProsperity(1), 640);
    const auto pages = []
    {
        return std::tuple(User().CurrWorldData()->m_WorldID, User().GetWorldList().size(), User().m_PrevWorldPageIndex,
                          User().m_CurrWorldPageIndex, User().m_CurrWorldPageCount);
    };
    const char* const byAddress = R"({"WorldAddress": 2, "CountPerPage": 32, "PageIndex": 0})";
    ExpectRequests({
        {KINGDOM_LAND_LIST, CALL(KingdomLandList(300, {Index::Land12, Index::Land09}, callBack)),
         R"({"KingdomID": 300, "LandIDList": [12, 9]})",
         R"({"LandList": [{"LandID": 12, "UserID": 8}, {"LandID": 9, "UserID": 9}, {"LandID": 40}]})",
         RESULT(KingdomLandListCBData,
                EXPECT_EQ(std::tie(Land(5)->m_UserID, Land(9)->m_UserID, Land(12)->m_UserID), std::tuple(7, 9, 8)))},
        {KINGDOM_LAND_LIST, CALL(KingdomLandList(400, Index::Land05, callBack)),
         R"({"KingdomID": 400, "LandIDList": [5]})", R"({"LandList": [{"LandID": 5, "UserID": 8}]})",
         RESULT(KingdomLandListCBData, EXPECT_EQ(Land(5)->m_UserID, 7))},
        {KINGDOM_ADDR_INFO, CALL(KingdomAddrInfo(2, 44, callBack)), R"({"WorldAddress": 2, "KingdomAddress": 44})",
         AndMarches(R"({"KingdomID": 400})", {2}),
         RESULT(KingdomAddrInfoCBData, EXPECT_EQ(User().CurrKingdomData()->m_KingdomID, 400);
                EXPECT_EQ(User().GetKingdomList().size(), 1u); EXPECT_THAT(OwnMarches(), ElementsAre(2)))},
        {KINGDOM_INFO, CALL(KingdomInfo(300, callBack)), R"({"KingdomID": 300})", KINGDOM},
        {WORLD_KINGDOM_LIST, CALL(WorldKingdomList(1, 32, 2, callBack)),
         R"({"WorldID": 1, "CountPerPage": 32, "PageIndex": 2})", R"({"WorldID": 1})"},
        {WORLD_KINGDOM_LIST, CALL(WorldKingdomList(1, 32, 3, callBack)),
         R"({"WorldID": 1, "CountPerPage": 32, "PageIndex": 3})",
         AndMarches(R"({"WorldID": 1, "TotalKingdomCount": 128})", {3}),
         RESULT(WorldKingdomListCBData, EXPECT_EQ(pages(), std::tuple(1, 1u, 2, 3, 4));
                EXPECT_THAT(OwnMarches(), ElementsAre(3)))},
        {WORLD_ADDR_KINGDOM_LIST, CALL(WorldAddrKingdomList(2, 32, 0, callBack)), byAddress, R"({"WorldID": 2})",
         RESULT(WorldAddrKingdomListCBData, EXPECT_EQ(pages(), std::tuple(2, 1u, -1, 0, 1)))},
    });
}

TEST_F(MapRequestsTest, VillagesShrinesAndTowns)
{
    const auto garrison = [] { return User().GetUserTerrKLandData(90)->m_ArmCorpsData->GetArmUnitCount(101); };
    ExpectRequests({
        {KINGDOM_LANDVIL_INFO, CALL(KingdomLandVilInfo(300, Index::Land09, callBack)), LAND_9,
         R"({"InfoResCode": 1, "LandType": 7, "UserID": 8})",
         RESULT(KingdomLandVilInfoCBData, EXPECT_FALSE(result.VilTerritoryData); EXPECT_EQ(Land(9)->m_UserID, 8))},
        {KINGDOM_LANDVIL_INFO, CALL(KingdomLandVilInfo(300, Index::Land09, callBack)), LAND_9,
         R"({"LandType": 7, "UserID": 7, "ArmUnitList": [{"UnitType": 101, "UnitCount": 4}]})",
         RESULT(KingdomLandVilInfoCBData, m_Village = result.VilTerritoryData;
                EXPECT_EQ(std::tuple(m_Village->GetArmUnitCount(101), garrison(), m_Town->GetArmUnitCount(101)),
                          std::tuple(4, 4, 0)))},
        {KINGDOM_VIL_RECRUIT, CALL(KingdomVilRecruit(300, Index::Land09, 101, 6, m_Village, callBack)),
         R"({"KingdomID": 300, "KingdomLandID": 9, "UnitType": 101, "UnitCount": 6})",
         R"({"GoldCount": 70, "ArmUnitList": [{"UnitType": 101, "UnitCount": 10}]})",
         RESULT(KingdomVilRecruitCBData,
                EXPECT_EQ(std::tuple(m_Village->GetArmUnitCount(101), garrison(),
                                     m_Town->m_TotalArmUnitDataDict.Get(101), m_Town->Count(Stock::Gold)),
                          std::tuple(10, 10, 10, 70)))},
        {KINGDOM_VIL_RECRUIT, CALL(KingdomVilRecruit(300, Index::Land09, 101, 6, m_Village, callBack)),
         R"({"KingdomID": 300, "KingdomLandID": 9, "UnitType": 101, "UnitCount": 6})", R"({"RecruitResCode": 3})",
         RESULT(KingdomVilRecruitCBData,
                EXPECT_EQ(std::tuple(result.RecruitResCode, m_Village->GetArmUnitCount(101), garrison()),
                          std::tuple(3, 10, 10)))},
        {KINGDOM_VIL_ABANDON, CALL(KingdomVilAbandon(300, Index::Land09, callBack)), LAND_9,
         R"({"UserID": -1, "TerritoryList": [{"TerritoryID": 70}]})",
         RESULT(KingdomVilAbandonCBData, EXPECT_TRUE(Land(9)->IsEmpty());
                EXPECT_FALSE(User().GetUserTerrKLandData(90)))},
        {KINGDOM_TERR_ABANDON, CALL(KingdomTerrAbandon(300, Index::Land09, callBack)), LAND_9,
         AndMarches(R"({"DiamondCount": 30, "UserID": 8, "TerritoryList": [{"TerritoryID": 71}]})", {2}),
         RESULT(KingdomTerrAbandonCBData,
                EXPECT_EQ(std::tie(User().m_DiamondCount, Land(9)->m_UserID), std::tuple(30, 8));
                EXPECT_TRUE(User().GetUserTerrKLandData(71)); EXPECT_THAT(OwnMarches(), ElementsAre(2)))},
        {KINGDOM_SHRINE_ABANDON, CALL(KingdomShrineAbandon(300, Index::Land09, callBack)), LAND_9,
         R"({"AbandonResCode": 2, "DiamondCount": 3})",
         RESULT(KingdomShrineAbandonCBData,
                EXPECT_EQ(std::tie(result.AbandonResCode, User().m_DiamondCount), std::tuple(2, 3)))},
        {KINGDOM_SHRINE_RESET, CALL(KingdomShrineActReset(callBack)), "{}",
         R"({"DiamondCount": 2, "ShrineActionTime": "2030-05-01 12:00:00"})",
         RESULT(KingdomShrineActResetCBData,
                EXPECT_EQ(std::tie(User().m_DiamondCount, User().m_ShrineActionTime), std::tuple(2, NOON)))},
        {KINGDOM_SETTLE_RESET, CALL(KingdomSettleActReset(callBack)), "{}",
         R"({"ResetResCode": 1, "SettlementActionTime": "2030-05-01 12:00:00"})",
         RESULT(KingdomSettleActResetCBData,
                EXPECT_EQ(std::tie(result.ResetResCode, User().m_SettlementActionTime), std::tuple(1, NOON)))},
        {KINGDOM_ACTION_CALL, CALL(KingdomShrineCorpsCall(300, Index::Land09, callBack)), LAND_9,
         R"({"DiamondCount": 1, "ReputationValue": -5})",
         RESULT(KingdomShrineCorpsCallCBData,
                EXPECT_EQ(std::tie(User().m_DiamondCount, User().m_ReputationValue), std::tuple(1, -5)))},
    });
}

TEST_F(MapRequestsTest, ArmyBases)
{
    EXPECT_EQ(std::tie(Bases().m_KingdomNotice, Bases().m_ArmyBaseTaxRate, Bases().m_ResourceDecrease,
                       Bases().m_PublicSecurity),
              std::tuple("Hold", 0.1f, 0.5f, 80));
    const auto capital = Bases().m_CapitalLandData;
    const auto base = [] { return User().CurrTerritoryData(); };
    ExpectRequests({
        {ARMY_BASE_ADDR_INFO, CALL(ArmyBaseAddrInfo(1, 95, callBack)), R"({"WorldID": 1, "TerritoryID": 95})",
         R"({"WorldID": 1, "LandID": 1, "GuildID": 62})",
         RESULT(ArmyBaseAddrInfoCBData,
                EXPECT_EQ(std::tie(result.ArmyBaseLandData->m_GuildID, capital->m_GuildID), std::tuple(62, 62)))},
        {ARMY_BASE_HERO_INFO_LIST, CALL(ArmyBaseHeroInfoList(callBack)), "{}",
         R"({"ArmyBaseHeroInfoList": [{"HeroHiredID": 11, "HiredID": 11}]})",
         RESULT(ArmyBaseHeroInfoListCBData, EXPECT_THAT(m_Town->m_ArmyBaseHeroDataDict.Keys(), ElementsAre(11)))},
        {ARMY_BASE_INFO, CALL(ArmyBaseInfo(callBack)), "{}", AndMarches(R"({"TerritoryID": 95})", {2}),
         RESULT(ArmyBaseInfoCBData,
                EXPECT_EQ(std::tuple(base()->m_TerritoryID, User().GetTerritoryCount()), std::tuple(95, 1));
                EXPECT_THAT(OwnMarches(), ElementsAre(2)))},
        {ARMY_BASE_OTHERUSER, CALL(ArmyBaseOtherUser(callBack)), "{}",
         R"({"ArmyBaseOtherUserInfoList": [{"HeroID": 101, "HeroLevel": 10, "UserNickName": "Cao", "IsActionFlag": 1},
             {"HeroID": 987654}, {"HeroID": 101, "HeroLevel": 20}]})",
         RESULT(ArmyBaseOtherUserCBData, const auto& rows = result.UserList;
                EXPECT_EQ(std::tuple(result.LordHeroHiredID, rows.size(), rows.at(0)->m_UserNickName,
                                     rows[0]->m_IsActionFlag, rows[0]->m_HeroData->m_Level,
                                     rows.at(1)->m_HeroData->m_Level, DM::Inst().GetHeroUnitData(101)->m_Level),
                          std::tuple(-1, 2u, "Cao", true, 10, 20, 1)))},
        {ARMY_BASE_LORDSELECT, CALL(ArmyBaseHireLordHero(11, callBack)), R"({"NewLordHeroHiredID": 11})",
         R"({"LordHeroHiredID": 11, "LordHeroUpdateTime": "2030-05-01 12:00:00", "WorldID": 1, "LandID": 1,
             "LordUserNickName": "Liu"})",
         RESULT(ArmyBaseHireLordHeroCBData,
                EXPECT_EQ(std::tuple(base()->m_LordHeroHiredID, base()->m_LordHeroUpdateTime, capital->m_UserNickName),
                          std::tuple(11, NOON, "Liu")))},
        {ARMY_BASE_MANAGE, CALL(ArmyBaseManage(ArmyBaseManageType::Tax, "0.07", callBack)),
         R"({"RequestType": 1, "TaxRate": 0.07})",
         R"({"DiamondCount": 1, "ArmyBaseTaxRateUpdateTime": "2030-05-01 12:00:00"})",
         RESULT(ArmyBaseManageCBData, EXPECT_EQ(std::tuple(result.ArmyBaseManageType, Bases().m_ArmyBaseTaxRate,
                                                           base()->m_ArmyBaseTaxRateUpdateTime, User().m_DiamondCount),
                                                std::tuple(ArmyBaseManageType::Tax, 0.07f, NOON, 50)))},
        {ARMY_BASE_MANAGE, CALL(ArmyBaseManage(ArmyBaseManageType::Notice, "Rally", callBack)),
         R"({"RequestType": 0, "Notice": "Rally"})", R"({"DiamondCount": 20})",
         RESULT(ArmyBaseManageCBData, EXPECT_EQ(Bases().m_KingdomNotice, "Rally"))},
        {ARMY_BASE_MANAGE, CALL(ArmyBaseManage(ArmyBaseManageType::Notice, "Flee", callBack)),
         R"({"RequestType": 0, "Notice": "Flee"})", R"({"BaseManageResCode": 3, "DiamondCount": 2})",
         RESULT(ArmyBaseManageCBData,
                EXPECT_EQ(std::tie(Bases().m_KingdomNotice, User().m_DiamondCount), std::tuple("Rally", 2)))},
        {ARMY_BASE_MANAGE, CALL(ArmyBaseManage(ArmyBaseManageType::Tax, "0.5", callBack)),
         R"({"RequestType": 1, "TaxRate": 0.5})", R"({"BaseManageResCode": 3})",
         RESULT(ArmyBaseManageCBData, EXPECT_EQ(Bases().m_ArmyBaseTaxRate, 0.07f))},
        {ARMY_BASE_ABANDON, CALL(ArmyBaseAbandon(901, 1, callBack)), R"({"KingdomID": 901, "KingdomLandID": 1})",
         AndMarches(R"({"WorldID": 1, "LandID": 1, "GuildID": -1})", {3}),
         RESULT(ArmyBaseAbandonCBData, EXPECT_FALSE(capital->IsGuild()); EXPECT_THAT(OwnMarches(), ElementsAre(3)))},
    });
    EXPECT_EQ(ASK(ArmyBaseManage(ArmyBaseManageType::Tax, "much", callBack))->ResCode, CommonCBData::FAIL);
}

// Gives each number, text and so on inside `value` the wrong type, one at a time, and makes the call each time.
void BreakEach(Json& value, const std::function<void()>& call)
{
    if (value.IsList())
        for (Json& item : value.EditItems())
            BreakEach(item, call);
    else if (value.IsObject())
        for (const Json::Member& member : std::vector(value.Members()))
            BreakEach(value[member.name], call);
    else
    {
        const Json sound = std::exchange(value, true);
        call();
        value = sound;
    }
}

TEST_F(MapRequestsTest, NeitherABareRefusalNorABrokenReplyChangesAnything)
{
    const std::string marches =
        R"("ActionIDList": [2], "ActionList": [{"ActionID": 2}], "ActionEnemyList": [{"T_AddrY": 1}])";
    const std::string abandoned = R"("TerritoryList": [{"TerritoryID": 70}], "UserID": -1, "Value1": 1,
                                     "TotalArmUnitList": [{"UnitCount": 1}])";
    const std::string base = R"("WorldID": 1, "LandID": 1, "GuildID": 62, "HeroList": [{"HeroID": 101}], )" + marches;
    const struct
    {
        int headerID;
        Call call;
        std::string code, members;
    } CASES[] = {
        {KINGDOM_ACTION_CHECK, CALL(KingdomActionCheck(callBack, true)), "",
         R"("DiamondCount": 1, "ReputationValue": 1, "DispatchingHiredIDList": [1], "GoldCount": 1,
            "KingdomVilCurrCount": 1, )" +
             marches},
        {KINGDOM_ACTION_START, CALL(KingdomActionStart(m_Setup, callBack)), "ActionResCode",
         R"("GoldCount": 1, )" + marches},
        {KINGDOM_ACTION_CANCEL, CALL(KingdomActionCancel(1, callBack)), "ActionResCode",
         R"("DiamondCount": 1, )" + marches},
        {DISPATCHED_HERO_CAPTURE, CALL(DispatchedHeroCapture(1, {}, callBack)), "CaptureResCode", marches},
        {KINGDOM_ADDR_INFO, CALL(KingdomAddrInfo(1, 4, callBack)), "AddressResCode",
         R"("WorldID": 1, "KingdomID": 400, "CapitalProsperity": 1, "LandList": [{"AddrY": 1}], )" + marches},
        {KINGDOM_LAND_LIST, CALL(KingdomLandList(300, Index::Land09, callBack)), "",
         R"("LandList": [{"LandID": 9, "UserID": 8}, {"LandID": 12, "Value1": 1}])"},
        {KINGDOM_LANDVIL_INFO, CALL(KingdomLandVilInfo(300, Index::Land09, callBack)), "InfoResCode",
         R"("UserID": 8, "ArmUnitList": [{"UnitCount": 1}])"},
        {KINGDOM_VIL_RECRUIT, CALL(KingdomVilRecruit(300, Index::Land09, 101, 1, nullptr, callBack)), "RecruitResCode",
         R"("GoldCount": 1, "ArmUnitList": [{"UnitCount": 1}])"},
        {KINGDOM_VIL_ABANDON, CALL(KingdomVilAbandon(300, Index::Land09, callBack)), "AbandonResCode", abandoned},
        {KINGDOM_TERR_ABANDON, CALL(KingdomTerrAbandon(300, Index::Land09, callBack)), "AbandonResCode",
         R"("DiamondCount": 1, )" + abandoned + ", " + marches},
        {KINGDOM_SHRINE_RESET, CALL(KingdomShrineActReset(callBack)), "ResetResCode",
         R"("DiamondCount": 1, "ShrineActionTime": "")"},
        {KINGDOM_ACTION_CALL, CALL(KingdomShrineCorpsCall(300, Index::Land09, callBack)), "CallResCode",
         R"("DiamondCount": 1, "ReputationValue": 1)"},
        {WORLD_ADDR_KINGDOM_LIST, CALL(WorldAddrKingdomList(2, 32, 1, callBack)), "AddressResCode",
         R"("WorldID": 2, "CapitalInfo": {"BaseNotice": ""}, )" + marches},
        {ARMY_BASE_ADDR_INFO, CALL(ArmyBaseAddrInfo(1, -1, callBack)), "ArmyBaseInfoResCode",
         R"("KingdomNotice": "New", "ArmyBaseList": [{"LandType": 100}, {"FoodCount": 1}])"},
        {ARMY_BASE_INFO, CALL(ArmyBaseInfo(callBack)), "ArmyBaseInfoResCode", R"("TerritoryID": 95, )" + marches},
        {ARMY_BASE_ACTION_START, CALL(ArmyBaseActionStart(m_Setup, callBack)), "BaseActionResCode",
         R"("GoldCount": 1, "DecreasePoint": 1, )" + marches},
        {ARMY_BASE_ABANDON, CALL(ArmyBaseAbandon(901, 1, callBack)), "BaseRetreatResCode", base},
        {ARMY_BASE_LORDSELECT, CALL(ArmyBaseHireLordHero(11, callBack)), "BaseChangeHeroResCode",
         R"("LordHeroHiredID": 11, )" + base},
    };
    m_Town->m_LordHeroHiredID = 10;
    m_Town->SetCount(Stock::Gold, 500);
    EditUser().m_ReputationValue = 9;
    const std::string before = Everything();
    for (const auto& each : CASES)
    {
        const auto expectNoChange = [&](const Json& reply, int resCode)
        {
            SCOPED_TRACE(Format("request {0}, answered with {1}", each.headerID, reply.ToText()));
            EXPECT_EQ(Play(each.headerID, each.call, reply.ToText()).result->ResCode, resCode);
            ASSERT_EQ(Everything(), before);
        };
        if (!each.code.empty())
            expectNoChange(Json::Object({{each.code, 99}}), CommonCBData::SUCCESS);
        Json reply = Parsed("{" + each.members + "}");
        BreakEach(reply, [&] { expectNoChange(reply, CommonCBData::FAIL); });
        if (HasFatalFailure())
            return;
    }
}
} // namespace
