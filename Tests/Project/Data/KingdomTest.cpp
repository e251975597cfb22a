// Tests of kingdoms, worlds and maps of army bases: how they are read, and what is computed for their lands.

#include "Project/Data/ArmyBase/ArmyBaseData.h"
#include "Project/Data/ConfigData.h"
#include "Project/Data/Edit.h"
#include "Project/Data/Kingdom/KingdomDataSerializer.h"
#include "Project/Data/Manage/ManageInfoData.h"
#include "Project/Data/Territory/NeighborData.h"
#include "Project/Data/World/WorldData.h"
#include "Tests/Project/Data/MapTest.h"

namespace
{
using namespace GLEnum;
using namespace KingdomDataSerializer;
using testing::ElementsAre;

class KingdomTest : public MapTest
{
protected:
    // A land as JSON. It has all the keys that a land can have in any reply of the server.
    static Json Land(std::string_view changes = "{}")
    {
        return With(Parsed(R"({"WorldID": 2, "WorldAddress": 12, "KingdomID": 5000000000, "KingdomAddress": 44,
            "KingdomNameValue": "\"Wei\"", "LandID": 9, "LandType": 1, "UserID": 8, "UserNickName": "Cao", "GuildID": 61,
            "GuildName": "Tigers", "GuildMarkID": 4, "GuildBankruptcyState": 2, "GuildBuildingType": 21, "UserMarkID": 11,
            "UserMarkColorID": 12, "UserFlagID": 13, "UserFlagColorID": 14, "VIPPoint": 900, "ReputationValue": 35,
            "ReputationNameFmID": 77, "FamilyState": -1, "LandNameValue": "\"Moor\"", "TerritoryID": 6000000000,
            "TerritoryNameValue": "\"Xuchang\"", "LordHeroHiredID": 501, "LordHeroID": 101,
            "RestrictStartTime": "2030-05-01 11:45:00", "OccupyStartTime": "2030-04-01 08:00:00", "LandState": 1,
            "StateStartTime": "2030-05-01 11:59:00", "StateDurationTime": 240, "AddrX": 30, "AddrY": -40, "Value1": 3,
            "BuildingCount": 1, "DrillCount": 2, "TradeCount": 3, "TradePossibleCount": 4, "GoodsCount": 5.5,
            "ItemStorageCount": 6, "PreferPoint": 15, "ShopItemIncGoldFlag": 2, "ShopItemAutoTradeFlag": -1,
            "PrimaryTerritoryFlag": 1, "LordHeroGreeting": "Well met", "KingdomMessage": "Silk", "TaxGoldCount": 250,
            "LastTradeGoldCount": 120, "PrevDailyTradingCount": 7, "Contribution": 40, "RankingID": 19,
            "BonusDiaCount": 5, "IsBeginnerFlag": 1, "ReqFamilyFlag": 0})"),
                    changes);
    }

    static Ptr<KingdomData> Enter(const std::vector<Json>& lands)
    {
        Json reply = Parsed(R"({"WorldID": 1, "WorldAddress": 1, "KingdomID": 300, "KingdomAddress": 3,
            "KingdomNameValue": "\"Shu\"", "KingdomTaxRate": 0.05, "KingdomNotice": "Peace", "HellgateBuildingLevel": 2})");
        reply["LandList"] = lands;
        const Ptr<KingdomData> kingdom = DoJsonDeserialize(reply);
        EditUser().ClearKingdomData();
        EditUser().AddKingdomData(kingdom);
        EditUser().m_CurrKingdomID = 300;
        return kingdom;
    }

    static ArmyBaseData& EnterBases(int worldID, std::initializer_list<int> landIDs)
    {
        Json reply;
        for (const int id : landIDs)
            reply["ArmyBaseList"].Add(Json::Object({{"WorldID", worldID},
                                                    {"KingdomID", 900 + worldID},
                                                    {"LandID", id},
                                                    {"LandType", id == 1 ? 100 : 102},
                                                    {"TerritoryID", 6'000'000'000 + id},
                                                    {"GuildID", id == 1 ? 61 : -1}}));
        ArmyBaseData& map = *Edit(User().m_ArmyBaseData);
        JsonDeserializeArmyBaseAddrLandData(reply, map);
        return map;
    }
};

TEST_F(KingdomTest, AKingdomIsReadWithItsLands)
{
    const auto kingdom = Enter({Land(), Parsed(R"({"LandID": 2, "LandType": 13})"), Land(R"({"UserID": 99})")});
    EXPECT_EQ(
        std::tuple(kingdom->Name(), kingdom->m_KingdomTaxRate, kingdom->HasNotice(), kingdom->m_HellgateBuildingLevel),
        std::tuple("Shu", 0.05f, true, 2));
    ASSERT_EQ(kingdom->GetLandDataList().size(), 2u) << "the first of a repeated land stays";
    EXPECT_FALSE(kingdom->GetLandDataAtIndex(Index::Land40));
    EXPECT_THAT(kingdom->GetLandDataList(KingdomLandType::BigCrack), ElementsAre(kingdom->GetLandData(Index::Land02)));

    const KingdomLandData& land = *kingdom->GetLandData(Index::Land09);
    EXPECT_EQ(land.AddrString(), "1, 3, 9") << "a land of the map lies in its kingdom, whatever it says";
    EXPECT_EQ(std::tie(land.m_UserID, land.m_UserNickName, land.m_ReputationValue, land.m_ReputationNameFmID,
                       land.m_FamilyState, land.m_MarkID, land.m_MarkColorID, land.m_FlagID, land.m_FlagColorID),
              std::tuple(8, "Cao", 35, 77, FamilyState::None, 11, 12, 13, 14));
    EXPECT_EQ(std::tie(land.m_UserGuildID, land.m_UserGuildName, land.m_UserGuildMarkID, land.m_UserGuildBankruptcy,
                       land.m_UserGuildBuildingType),
              std::tuple(61, "Tigers", 4, 2, 21));
    EXPECT_EQ(std::tie(land.m_TerritoryID, land.m_LordHeroData->m_ID, land.m_OccupyStartTime, land.m_AddrX,
                       land.m_AddrY, land.m_Value1),
              std::tuple(6'000'000'000, 101, DateTime(2030, 4, 1, 8), 30, -40, 3));
    EXPECT_EQ(std::tuple(land.ProgressValue(), land.RemainingSeconds(), land.IsNormalState()),
              std::tuple(0.25f, 180, false));

    const KingdomLandData& bare = *kingdom->GetLandData(Index::Land02);
    EXPECT_TRUE(bare.IsCrack() && !bare.IsEmpty() && !bare.m_LordHeroData && bare.IsNormalState());
    EXPECT_EQ(std::tie(bare.m_MarkID, bare.m_Value1, bare.m_OccupyStartTime), std::tuple(0, 0, DateTime()));
}

TEST_F(KingdomTest, ARefreshedLandKeepsItsPlaceStatueAndFamily)
{
    KingdomLandData& land = *Edit(Enter({Land()})->GetLandData(Index::Land09));
    EXPECT_EQ(land.LandNameForUI(), "Xuchang");
    EXPECT_THROW(DoJsonDeserializeKingdomLandData(land, Land(R"({"UserID": -1, "Value1": "x"})")), JsonError);
    EXPECT_EQ(land.m_UserID, 8);

    DoJsonDeserializeKingdomLandData(land,
                                     Land(R"({"UserID": -1, "LandID": 1, "GuildBuildingType": 0, "FamilyState": 1})"));
    EXPECT_EQ(std::tuple(land.LandNameForUI(), land.m_LandIndex, land.m_UserGuildBuildingType, land.m_FamilyState),
              std::tuple("Moor", Index::Land09, 21, FamilyState::None));
}

TEST_F(KingdomTest, AnOwnLandHasItsCountsUnitsAndHeroes)
{
    const Json data = Land(R"({"HeroPatrolList": [3, 3], "LandList": [{"BuildingType": 2, "HiredID": 4}],
        "HeroTrainingHiredID": 5, "ArmUnitList": [{"UnitType": 101, "UnitCount": 10}, {"UnitType": 101, "UnitCount": 5}],
        "DispatchedArmUnitList": [{"HiredID": 1, "UnitCount": 9}, {"HiredID": 2, "UnitCount": 20},
                                  {"HiredID": 1, "UnitCount": 30}]})");
    const Edit<KingdomLandData> land = DoJsonDeserializeTerrKingdomLandData(data);
    for (int twice = 0; twice < 2; ++twice)
    {
        DoJsonDeserializeTerrKingdomLandDispatchedArmUnitData(*land, data);
        DoJsonDeserializeTerrKingdomLandArmUnitData(*land, data);
        DoJsonDeserializeTerrKingdomLandDeployedAndPatrolHero(*land, data);
    }
    EXPECT_EQ(std::tuple(land->AddrString(), land->m_Kingdom.Name(), land->m_Kingdom.m_KingdomID, land->m_UserNickName),
              std::tuple("12, 44, 9", "Wei", 5'000'000'000, ""));
    EXPECT_EQ(std::tie(land->m_LordHeroHiredID, land->m_BuildingCount, land->m_DrillCount, land->m_TradeCount,
                       land->m_TradePossibleCount, land->m_GoodsCount, land->m_ItemStorageCount),
              std::tuple(501, 1, 2, 3, 4, 5.5, 6));
    EXPECT_EQ(land->m_ArmCorpsData->GetArmUnitCount(101), 15);
    EXPECT_EQ(std::pair(land->DispatchedCount(), land->DispatchedUnitCount()), std::pair(2, int64_t(50)));
    EXPECT_TRUE(land->IsPatrolHero(3) && land->IsDeployedHero(4) && land->IsHeroTrainingHiredID(5));
    EXPECT_FALSE(land->IsPatrolHero(4) || land->IsDeployedHero(3));

    Edit(DM::Inst().ManageData())->m_TerrProtectionRestrictInterval = 1800;
    EXPECT_EQ(land->RestrictRemainingSeconds(), 900);
    DoJsonDeserializeTerrKingdomLandDataForUpdate(*land, Land(R"({"RestrictStartTime": "0000-00-00 00:00:00"})"));
    EXPECT_FALSE(land->IsRestrictProtect());
    EXPECT_TRUE(land->IsPatrolHero(3));
}

TEST_F(KingdomTest, EachListOfOtherLordsReadsItsOwnKeys)
{
    const auto neighbor = DoJsonDeserializeNeighborKingdomLandData(Land(), true);
    EXPECT_EQ(std::tie(neighbor->m_UserNickName, neighbor->m_UserGuildID, neighbor->m_VIPPoint, neighbor->m_PreferPoint,
                       neighbor->m_ShopItemIncGoldFlag, neighbor->m_ShopItemAutoTradeFlag,
                       neighbor->m_PrimaryTerritoryFlag, neighbor->m_LordHeroGreeting, neighbor->m_MarkID),
              std::tuple("Cao", 61, 900, 15, true, false, true, "Well met", -1));
    const auto host = DoJsonDeserializeNeighborKingdomLandData(Land(), false);
    EXPECT_EQ(std::tuple(host->AddrString(), host->m_VIPPoint, host->m_PreferPoint), std::tuple("12, 44, 9", 0, 0));

    EXPECT_EQ(DoJsonDeserializeNeighborTaxKingdomLandData(Land())->m_TaxGoldCount, 250);
    EXPECT_EQ(DoJsonDeserializeTradePromotionData(Land())->m_KingdomMessage, "Silk");
    const auto status = DoJsonDeserializeTradeStatusData(Land());
    EXPECT_EQ(std::tie(status->m_VIPPoint, status->m_LastTradeGoldCount, status->m_DailyTradingCount),
              std::tuple(900, 120, 7));

    const auto kin = DoJsonDeserializeFamilyData(Land());
    EXPECT_EQ(std::tie(kin->m_FamilyState, kin->m_UserGuildName, kin->m_Contribution, kin->m_RankingID,
                       kin->m_BonusDiaCount, kin->m_IsBeginnerFlag, kin->m_IsReqFamilyFlag),
              std::tuple(FamilyState::Family, "Tigers", 40, 19, 5, true, true));
    EXPECT_EQ(kin->m_LordHeroData->m_Level, 0);
    EXPECT_EQ(DM::Inst().GetHeroUnitData(101)->m_Level, 1) << "the table's hero keeps his level";
    EXPECT_FALSE(DoJsonDeserializeFamilyData(Land(R"({"ReqFamilyFlag": 1, "LordHeroID": 987654})"))->m_IsReqFamilyFlag);
}

TEST_F(KingdomTest, ALandOffersActionsByWhoHoldsIt)
{
    const auto kingdom = Enter({Parsed(R"({"LandID": 1, "UserID": -1})"), Parsed(R"({"LandID": 2, "UserID": 8})"),
                                Parsed(R"({"LandID": 3, "UserID": 7})"), Parsed(R"({"LandID": 5, "UserID": 7})")});
    const ManageInfoData& rules = *Edit(DM::Inst().ManageData());
    using enum KingdomLandHoldingType;
    for (const auto& [index, holder] : {std::pair(1, Empty), {2, Other}, {3, Mine}, {5, Curr}})
        EXPECT_EQ(rules.GetActionTypeList(*kingdom->GetLandData(Index(index))),
                  rules.GetActionTypeList(LandType::Territory, holder))
            << index;

    m_Town->m_WorldID = 2;
    EXPECT_FALSE(kingdom->GetLandData(Index::Land05)->IsCurrentTerritory());
    EditUser().ClearTerritoryData();
    EXPECT_FALSE(kingdom->GetLandData(Index::Land05)->IsCurrentWorld());
}

TEST_F(KingdomTest, LandsSortAsThePlayerHasChosen)
{
    const auto land = [](std::string_view changes) { return DoJsonDeserializeTerrKingdomLandData(Land(changes)); };
    const std::vector lands = {
        land(R"({"LandID": 1, "WorldAddress": 1, "KingdomAddress": 6, "TerritoryNameValue": "\"Cheng\""})"),
        land(R"({"LandID": 3, "WorldAddress": 9, "KingdomAddress": 5, "TerritoryNameValue": "\"an\""})"),
        land(R"({"LandID": 2, "WorldAddress": 9, "KingdomAddress": 5, "TerritoryNameValue": "\"Ba\"",
                 "OccupyStartTime": "2029-01-01 00:00:00"})")};
    for (const auto& [setting, expected] : {std::pair(0, "231"), {1, "123"}, {2, "321"}, {3, "213"}, {-1, "213"}})
    {
        DM::Inst().ConfigData().SortOrder(SortOrderType::Kingdom).Set(setting);
        std::string order;
        for (const Ptr<KingdomLandData>& each : Sorted(lands))
            order += std::to_string(int(each->m_LandIndex));
        EXPECT_EQ(order, expected) << setting;
    }
}

TEST_F(KingdomTest, AShieldThatRunsOutAsksOnceAndAgainOnlyAfterAPause)
{
    constexpr int LIST = HeaderIDs::KINGDOM_LAND_LIST;
    const Json shielded = Land(R"({"StateDurationTime": 61})");
    const KingdomLandData& land =
        *Enter({shielded, Land(R"({"LandID": 1, "LandState": 0})")})->GetLandData(Index::Land09);
    AnswerWith(LIST, Json::Object({{"LandList", Json::List({shielded})}}).ToText());
    Watch(0.75);
    EXPECT_EQ(std::pair(land.RemainingSeconds(), Asked(LIST)), std::pair(int64_t(1), size_t(0)));
    Watch(1);
    ASSERT_EQ(Asked(LIST), 1u);
    EXPECT_EQ(Server().Requests(LIST)[0].fields["LandIDList"].ToText(), "[9]");
    EXPECT_EQ(land.m_LandState, KingdomLandState::Abnormal) << "the server's clock lags";

    Server().Spoil(LIST, Fault::Refuse(CommonCBData::FAIL));
    Watch(8);
    EXPECT_EQ(Asked(LIST), 2u);
    EXPECT_EQ(land.m_LandState, KingdomLandState::Normal);
}

TEST_F(KingdomTest, AWorldHasItsPageAndMayTellOfItsCapital)
{
    Json reply =
        Parsed(R"({"WorldID": 2, "WorldAddress": 12, "WorldName": "Jing", "TotalKingdomCount": 64, "KingdomList": [
        {"KingdomAddress": 40, "KingdomID": 1, "KingdomNameValue": "\"Wu\"", "KingdomType": 1, "ShrineNickName": "Sun",
         "ShrineGuildBankruptcyState": 1, "CrackCount": 3, "BigCrackCount": 2, "AbanTerrCount": 1},
        {"KingdomAddress": 33}, {"KingdomAddress": 35}, {"KingdomAddress": 40, "KingdomID": 2}]})");
    WorldData world(reply);
    std::vector<int64_t> addresses;
    for (const auto& kingdom : world.GetKingdomDataList())
        addresses.push_back(kingdom->m_KingdomAddress);
    EXPECT_THAT(addresses, ElementsAre(33, 35, 40));
    const WorldKingdomData& wu = *world.GetKingdomData(40);
    EXPECT_EQ(std::tuple(wu.m_KingdomID, wu.Name(), wu.m_KingdomType, wu.m_ShrineNickName, wu.IsBankruptcy(),
                         wu.m_CrackCount, wu.m_BigCrackCount, wu.m_AbanTerrCount),
              std::tuple(1, "Wu", KingdomType::Real, "Sun", true, 3, 2, 1));
    EXPECT_FALSE(world.m_BaseInfo || world.GetKingdomData(34));
    for (const auto& [kingdoms, pages] : {std::pair(0, 1), {31, 1}, {32, 1}, {64, 2}, {65, 3}})
    {
        world.m_TotalKingdomCount = kingdoms;
        EXPECT_EQ(world.PageCount(32), pages) << kingdoms;
    }

    reply["CapitalInfo"] =
        Parsed(R"({"CapitalNameFmID": "\"Xiangyang\"", "ArmyBaseTaxRate": 0.05, "Prosperity": 800})");
    world = WorldData(reply);
    EXPECT_EQ(std::tuple(world.m_BaseInfo, world.CapitalName(), world.m_BaseTaxRate, world.m_BaseProsperity,
                         world.m_GuildID, bool(world.LordUserHeroData())),
              std::tuple(true, "Xiangyang", 0.05f, 800, -1, false));
}

TEST_F(KingdomTest, AnArmyBaseMapKnowsItsCapitalAndItsWaysOut)
{
    const ArmyBaseData& map = EnterBases(1, {21, 16, 1, 3, 16});
    EXPECT_EQ(std::pair(map.CurrBaseWorldID(), map.KingdomID()), std::pair(1, int64_t(901)));
    EXPECT_EQ(std::tie(map.m_LeftWorldID, map.m_LeftLandID, map.m_RightWorldID, map.m_RightLandID),
              std::tuple(0, 21, 2, 16));
    const auto landIDs = [&](bool myGuild)
    {
        std::vector<int> ids;
        for (const auto& land : map.GetArmyBaseDataList(myGuild))
            ids.push_back(land->LandID());
        return ids;
    };
    EXPECT_THAT(landIDs(false), ElementsAre(1, 3, 16, 21));
    EXPECT_THAT(landIDs(true), ElementsAre(3, 16, 21)) << "without a guild: the free ones";

    const auto edge = map.GetArmyBaseData(int64_t(6'000'000'016));
    const auto capitalRow = DM::Inst().ManageData()->GetArmyBaseCapitalCodeData(1);
    EXPECT_EQ(edge->AddrString(), "0, " + capitalRow->LandName() + ", 16");
    EXPECT_EQ(edge->UIX(), DM::Inst().ManageData()->GetArmyBaseCodeData(1, 16)->m_UIX);
    EXPECT_EQ(edge->ArmyBaseLandHoldingType(), ArmyBaseLandHoldingType::Empty);
    EXPECT_EQ(map.m_CapitalLandData->ArmyBaseLandHoldingType(), ArmyBaseLandHoldingType::OtherGuild);

    EnterBases(55, {1, 16});
    EXPECT_EQ(std::tuple(map.m_LeftWorldID, map.m_RightWorldID, map.m_CapitalLandData->UIY()), std::tuple(-1, -1, 0));
    EXPECT_FALSE(map.GetArmyBaseData(1, 16));
}

TEST_F(KingdomTest, AnArmyBaseLandTakesOverOnlyWhoOccupiesIt)
{
    ArmyBaseData& map = EnterBases(1, {1, 3});
    ArmyBaseLandData news;
    const Json data = Parsed(R"({"WorldID": 1, "LandID": 3, "TerritoryID": 5, "GuildID": 62, "UserID": 8,
        "LordUserNickName": "Cao", "LordHeroID": 101, "OccupiedPct": 40, "FoodCount": 2.5, "HeroInBaseFlag": 2})");
    JsonDeserializeArmyBaseLandInfoData(data, news);
    ASSERT_TRUE(map.UpdateArmyBaseData(news));
    const ArmyBaseLandData& land = *map.GetArmyBaseData(1, 3);
    EXPECT_EQ(std::tie(land.m_TerritoryID, land.m_GuildID, land.m_UserID, land.m_UserNickName,
                       land.m_LordHeroData->m_ID, land.m_OccupiedPct, land.m_FoodCount, land.m_HeroInBaseFlag),
              std::tuple(6'000'000'003, 62, 8, "Cao", 101, 40, 2.5, false));
    JsonDeserializeArmyBaseLandInfoData(With(data, R"({"LandID": 4})"), news);
    EXPECT_FALSE(map.UpdateArmyBaseData(news));

    AnswerWith(HeaderIDs::ARMY_BASE_ADDR_INFO, R"({"ArmyBaseInfoResCode": 1})", 2);
    map.CheckUpdateArmyBaseLandData(2, 5);
    map.CheckUpdateArmyBaseLandData(1, 5);
    WaitAnswered(0.1f);
    EXPECT_EQ(Asked(HeaderIDs::ARMY_BASE_ADDR_INFO), 1u) << "only for the world that is loaded";

    m_Town->m_KingdomLandID = Index(16);
    m_Town->m_KingdomLandType = LandType::ArmyBaseLand;
    EXPECT_EQ(ArmyBaseData::GetCurrArmyBaseLandData(*m_Town)->LandNameForUI(),
              DM::Inst().ManageData()->GetArmyBaseCodeData(1, 16)->LandName());
}
} // namespace
