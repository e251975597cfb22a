#include "Engine/Draw/Marks.h"
#include "Project/Data/Army/ArmCorpsData.h"
#include "Project/Data/ArmyBase/ArmyBaseData.h"
#include "Project/Data/Common/News.h"
#include "Project/Data/Common/TableRow.h"
#include "Project/Data/Current.h"
#include "Project/Data/Edit.h"
#include "Project/Data/Guild/GuildCodeData.h"
#include "Project/Data/Guild/GuildData.h"
#include "Project/Data/Hero/HeroUnitData.h"
#include "Project/Data/Kingdom/KingdomData.h"
#include "Project/Data/Kingdom/KingdomDataSerializer.h"
#include "Project/Data/Lord/LordInfoData.h"
#include "Project/Data/Lord/UserRankingData.h"
#include "Project/Data/Manage/ManageInfoData.h"
#include "Project/Data/March/ActionData.h"
#include "Project/Data/March/KingdomActionData.h"
#include "Project/Data/Shop/ShopItemData.h"
#include "Project/Data/Shop/VIPInfoData.h"
#include "Project/Data/Territory/NeighborData.h"
#include "Tests/Project/Data/Lord/LordTest.h"
#include "Tests/Support/ScriptedServices.h"

using namespace GLEnum;
using testing::ElementsAre;
using testing::HasSubstr;

namespace
{
struct UserInfoDataTest : LordTest
{
    // Loads the capital, a village of the same lord and a neighbour's town into each model that keeps a copy of them.
    void LoadMaps()
    {
        const std::string capital = R"({"KingdomID": 103, "LandID": 3, "TerritoryID": 70, "UserID": 7, "GuildID": 5})";
        const std::string village = R"({"KingdomID": 103, "LandID": 15, "LandType": 3, "TerritoryID": 71, "UserID": 7,
                                        "GuildID": 5})";
        const std::string neighbour = R"({"LandID": 4, "TerritoryID": 80, "UserID": 8, "GuildID": 6})";
        EditUser().AddKingdomData(KingdomDataSerializer::DoJsonDeserialize(
            Parsed(R"({"KingdomID": 103, "LandList": [)" + capital + "," + village + "," + neighbour + "]}")));
        EditUser().m_CurrKingdomID = 103;
        OnMap(4).m_UserNickName = "Cao";
        EditUser().ExtractUserTerrKLandDataInTerritoryList(
            Parsed(R"({"TerritoryList": [)" + capital + "," + village + "]}"));
        EditUser().ExtractKingdomActionData(Parsed(R"({"ActionIDList": [1], "ActionList": [
            {"ActionID": 1, "S_TerritoryID": 70, "S_UserID": 7, "T_TerritoryID": 80, "T_UserID": 8}]})"));
    }
    static KingdomLandData& OnMap(int land) { return *Edit(User().CurrKingdomData()->GetLandData(KingdomLandIndex(land))); }
    static KingdomLandData& Own(int64_t territoryID) { return *Edit(User().GetUserTerrKLandData(territoryID)); }
    static ActionData& March() { return *Edit(User().m_KingdomActionData->GetActionData(1)); }

    static void Reward(std::initializer_list<std::pair<QuestRewardType, int64_t>> counts, int target = 0)
    {
        std::vector<Ptr<CommonRewardBase>> rewards;
        for (const auto& [type, count] : counts)
        {
            const auto reward = MakePtr<CommonRewardBase>(type, count);
            reward->m_RewardTarget = target;
            rewards.push_back(reward);
        }
        EditUser().ExtractCommonRewardData(rewards);
    }
};
} // namespace

TEST_F(UserInfoDataTest, TheAccountIsReadIntoANewUser)
{
    auto& analytics = InstallService<ScriptedAnalytics>();
    Play(HeaderIDs::USER_INFO, CALL(UserInfo(callBack)), R"({
        "UserID": 9000000001, "NickName": "Sun", "PrimaryTerritoryID": 3, "CurrTerritoryID": 4, "DiamondCount": 5,
        "WaterCount": 6, "EarthCount": 10, "VIPPoint": 11, "TotalDiaDonationCount": 15, "ReputationValue": 12,
        "PrimaryTerrCount": 2, "PrimaryTerrTime": "2030-05-01 10:00:00", "ADTime": "0000-00-00 00:00:00",
        "ADInterval": 600, "DistanceScaleRate": 0.5, "UserRankingPoint": 230, "KingdomType": 1, "FlagColorID": 14,
        "CollectionPoint": 16, "LoginRewardTime": "2030-05-09 08:00:00",
        "HeroCollectList": [{"HeroID": 105, "LastLevel": 5}, {"HeroID": 105, "LastLevel": 3}],
        "HeroCollectionRewardList": [{"CollectionType": 0, "Value1": 3}, {"CollectionType": 2, "Value1": 5}],
        "UserVIPEffectList": [{"EffectType": 12, "EffectValue": 1.9}, {"EffectType": 12, "EffectValue": 7}]})");

    const UserInfoData& user = User();
    EXPECT_EQ(std::tie(user.m_UserID, user.m_NickName, user.m_PrimaryTerritoryID, user.m_CurrTerritoryID),
              std::tuple(9000000001, "Sun", 3, 4));
    EXPECT_THAT((std::vector<int64_t>{user.m_DiamondCount, user.m_WaterCount, user.m_EarthCount, user.m_ReputationValue,
                                      user.m_FlagColorID, user.m_CollectionPoint, user.m_ADInterval,
                                      user.AvailableDonateDia()}),
                ElementsAre(5, 6, 10, 12, 14, 16, 600, -4));
    EXPECT_EQ(user.m_PrimaryTerrTime, DateTime(2030, 5, 1, 10, 0, 0));
    EXPECT_EQ(user.m_LoginRewardTime, DateTime(2030, 5, 9, 8, 0, 0));
    EXPECT_TRUE(user.m_ADTime.IsNone());
    EXPECT_TRUE(user.m_InitData && user.CanGoingWorld());
    EXPECT_FALSE(user.CurrTerritoryData() || CurrentHolding());
    EXPECT_EQ(DM::Inst().GetCollectionHeroLevel(105), 5);
    EXPECT_TRUE(user.IsHeroCollectionReward(3) && user.IsCollectionCollectionData(2, 5));
    EXPECT_FALSE(user.IsHeroCollectionReward(5) || user.IsCollectionCollectionData(5, 2));
    EXPECT_EQ(user.CurrFamilyMaxCount(), DM::Inst().ManageData()->m_RequestFamilyMaxCount + 1);
    EXPECT_THAT(analytics.calls, ElementsAre("event post_score RankingPoint=230"));
}

TEST_F(UserInfoDataTest, ABrokenAccountLeavesTheUserAsItWas)
{
    EditDM().AddCollectedHero(105, 4);
    const Ptr<UserInfoData> before = DM::Inst().UserInfoData();
    for (const std::string broken : {R"("CollectionPoint": "many")", R"("NotifyList": [{"NotifyType": []}])",
                                     R"("HeroCollectList": [{"HeroID": 106}, {"HeroID": 1.5}])"})
    {
        const auto exchange = Play(HeaderIDs::USER_INFO, CALL(UserInfo(callBack)), R"({"UserID": 8, )" + broken + "}");
        EXPECT_EQ(exchange.result->ResCode, CommonCBData::FAIL);
        EXPECT_EQ(DM::Inst().UserInfoData(), before);
        EXPECT_EQ(DM::Inst().GetCollectionHeroLevel(105), 4);
    }
    for (const std::string broken : {R"("CollectionPoint": "many")", R"("HeroCollectList": [{"HeroID": 1.5}])"})
        EXPECT_EQ(Play(HeaderIDs::USER_INFO, CALL(UserInfoRefresh(callBack)), R"({"DiamondCount": 8, )" + broken + "}")
                      .result->ResCode,
                  CommonCBData::FAIL);
    EXPECT_THROW(EditUser().ExtractSpecialRes(Parsed(R"({"WaterCount": 3, "EarthCount": "x"})")), JsonError);
    EXPECT_EQ(User().m_WaterCount, 0);
    EditUser().ExtractDiaCount(Parsed(R"({"BuyResCode": 2})"));
    EXPECT_EQ(User().m_DiamondCount, 20);
    TakeErrors();
}

TEST_F(UserInfoDataTest, TheTablesSeeWhicheverHoldingIsCurrent)
{
    EXPECT_EQ(CurrentHolding(), &Holding());
    const auto second = MakePtr<TerritoryData>();
    second->m_TerritoryID = 72;
    EditUser().SetCurrTerritoryID(72);
    EXPECT_FALSE(CurrentHolding());
    EditUser().AddTerritoryData(second);
    EXPECT_EQ(CurrentHolding(), second.Get());
    EXPECT_EQ(User().PrimaryTerritoryName(), "");
    EditUser().ClearTerritoryData();
    EXPECT_FALSE(CurrentHolding());
    EXPECT_EQ(User().m_CurrTerritoryID, -1);
}

TEST_F(UserInfoDataTest, WaitsAndTheirPrices)
{
    ManageInfoData& manage = *Edit(DM::Inst().ManageData());
    manage.m_TaskSecondsPerDiamond = 60;
    manage.m_ActionSecondsPerDiamond = 30;
    manage.m_ETCSecondsPerDiamond = 0;
    manage.m_TempleSecondsPerDiamond = 240;
    manage.m_SettlementSecondsPerDiamond = 300;
    using enum WaitKind;
    for (const auto& [kind, seconds, price] : std::vector<std::tuple<WaitKind, int, int>>{{Required, -5, 0},
                                                                                          {Required, 0, 0},
                                                                                          {Required, 1, 1},
                                                                                          {Required, 3599, 60},
                                                                                          {Required, 3600, 61},
                                                                                          {Action, 60, 3},
                                                                                          {ETC, 60, 0},
                                                                                          {Temple, 480, 3},
                                                                                          {WaitKind::Settle, 480, 2}})
        EXPECT_EQ(UserInfoData::GetDiaCount(kind, seconds), price) << int(kind) << " " << seconds;

    Hear(User().DiamondCountUpdatedCallBack, "diamonds");
    EXPECT_FALSE(EditUser().CalcDiaCount(Required, 20 * 60));
    EXPECT_TRUE(EditUser().CalcDiaCount(Required, 20 * 60 - 1));
    EXPECT_EQ(User().m_DiamondCount, 0);
    EXPECT_EQ(TakeHeard(), "diamonds");

    manage.m_PrimaryTerrDiaCount = 100;
    manage.m_PrimaryTerrDiaIncRate = 0.5f;
    manage.m_PrimaryTerrInterval = manage.m_ShrineActionInterval = manage.m_SettlementActionInterval = 1024;
    EditUser().m_PrimaryTerrTime = EditUser().m_ShrineActionTime = NOON.AddSeconds(-256);
    EditUser().m_SettlementActionTime = NOON.AddSeconds(500);
    EXPECT_EQ(User().PrimaryTerrRemainingSeconds(), 0);
    EditUser().m_PrimaryTerrCount = 2;
    EXPECT_EQ(User().PrimaryTerrRemainingSeconds(), 768);
    EXPECT_EQ(User().CurrPrimaryTerrDiaCount(), 225);
    EXPECT_EQ(User().ShrineActionRemainingSeconds(), 768);
    EXPECT_EQ(User().SettlementActionRemainingSeconds(), 1024);
    EXPECT_EQ(User().ADTimeProgressValue(), 1);
    EditUser().m_GuildBankruptcyStartTime = NOON.AddSeconds(-GuildTable().m_BankruptcyGuildJoinInterval / 2);
    EXPECT_FLOAT_EQ(User().GuildBankruptcyProgressValue(), 0.5f);
}

TEST_F(UserInfoDataTest, RewardsGoToTheLordAndTheHolding)
{
    using enum QuestRewardType;
    Hear(User().DiamondCountUpdatedCallBack, "diamonds");
    Hear(User().VIPPointUpdatedCallBack, "vip");
    Hear(Holding().ResCountUpdatedCallBack, "resources");
    Hear(Holding().GoodsCountUpdatedCallBack, "goods");
    Hear(Holding().ArmUnitCountUpdatedCallBack, "units");

    Reward({{TradeGoods, 200}, {Gold, 200}, {Food, 30}, {VIPPoint, 4}});
    EXPECT_EQ(TakeHeard(), "vip resources goods");
    Reward({{TradeGoods, -500}, {Gold, -500}, {Diamond, -50}});
    EXPECT_EQ(TakeHeard(), "diamonds diamonds resources goods");
    EXPECT_THAT(
        (std::vector{Holding().Count(Stock::Gold), Holding().Count(Stock::Food), Holding().Count(Stock::Goods)}),
        ElementsAre(0, 30, -300));
    EXPECT_EQ(User().m_DiamondCount, 0);

    Reward({{Reputation, 3}, {Wind, 2}, {HeroDrillCard, 1}, {TakeHeroCard, 1}, {GuildGold, 9}});
    EXPECT_EQ(TakeHeard(), "");
    EXPECT_EQ(std::tie(User().m_ReputationValue, User().m_WindCount, User().m_VIPPoint), std::tuple(3, 2, 4));
    Reward({{ArmUnit, 10}, {ArmUnit, 5}}, 101);
    EXPECT_EQ(Holding().GetArmUnitCount(101), 15);
    EXPECT_EQ(Holding().GetTotalArmUnitDataCount(101), 15);
    EXPECT_THAT(TakeHeard(), HasSubstr("units units"));

    EXPECT_FALSE(DM::Inst().GetHeroUnitData(105)->m_IsCollected);
    Reward({{TakeHeroCard, 1}}, 105);
    EXPECT_TRUE(DM::Inst().GetHeroUnitData(105)->m_IsCollected);

    EditUser().ClearTerritoryData();
    Reward({{Gold, 5}, {Diamond, 5}});
    EXPECT_EQ(User().m_DiamondCount, 5);
}

TEST_F(UserInfoDataTest, AUsedItemGivesWhatItsTypeSays)
{
    const auto use = [](ItemType type)
    {
        HeroItemData item(TableRow(Parsed(R"({"EffectList": [], "RewardList": [
            {"RewardVal1": 6, "RewardVal2": 5}, {"RewardVal1": 6, "RewardVal2": 10}]})")));
        item.m_ItemType = type;
        EditUser().ExtractHeroItemRewardData(item);
        return std::pair(User().m_DiamondCount, User().GetUserVIPBuffEffectValue(VIPBuffEffectType(6)));
    };
    EXPECT_EQ(use(ItemType::Period), std::pair(20, 0.0));
    EXPECT_EQ(use(ItemType::InfinityBuff), std::pair(20, 15.0));
    EXPECT_EQ(use(ItemType::Message), std::pair(35, 15.0));
}

TEST_F(UserInfoDataTest, NamesReachEveryCopy)
{
    LoadMaps();
    Hear(User().TerritoryInfoUpdatedCallBack, "holding");
    Hear(User().UserInfoDataUpdatedCallBack, "lord");
    Hear(Holding().TerritoryBuildingStatusChangedCallBack, "town");
    const auto names = []
    {
        return std::vector{Holding().Name(), OnMap(3).TerritoryName(), Own(70).TerritoryName(),
                           March().m_StartLandData->TerritoryName(), Own(71).TerritoryName()};
    };
    EditUser().ChangeCurrTerritoryName("123");
    EXPECT_THAT(names(), ElementsAre("123", "123", "123", "123", ""));
    EditUser().ChangePrimaryTerritoryName("Ye");
    EXPECT_THAT(names(), ElementsAre("Ye", "Ye", "Ye", "Ye", ""));
    EditUser().m_PrimaryTerritoryID = 71;
    EditUser().ChangePrimaryTerritoryName("Pei");
    EXPECT_THAT(names(), ElementsAre("Ye", "Ye", "Ye", "Ye", "Pei"));
    EXPECT_EQ(TakeHeard(), "holding holding holding");

    EditUser().ChangeUserNickName("[b]Bei");
    EditUser().ExtractReputationData(Parsed(R"({"ReputationValue": 40, "ReputationNameFmID": 2})"));
    for (const KingdomLandData* land : {&OnMap(3), &OnMap(15), &Own(70), &Own(71)})
        EXPECT_EQ(std::tie(land->m_UserNickName, land->m_ReputationValue), std::tuple("[b]Bei", 40));
    EXPECT_EQ(March().m_StartLandData->m_UserNickName, "[b]Bei");
    EXPECT_EQ(std::tie(OnMap(4).m_UserNickName, OnMap(4).m_ReputationValue), std::tuple("Cao", 0));
    EXPECT_EQ(TakeHeard(), "lord town lord");

    EXPECT_EQ(WithoutMarks(User().GetVNReplacedString("<lord> of <town>, <lord>!")), "[b]Bei of Pei, [b]Bei!");
    EXPECT_EQ(WithoutMarks(User().GetVNContentsReplacedString("<town>")), "Pei");
    EXPECT_THAT(User().GetVNContentsReplacedString("<town>"), testing::StartsWith("[FF9C00]"));
}

TEST_F(UserInfoDataTest, ShieldsGuildsAndFamilyTiesReachEveryCopy)
{
    LoadMaps();
    const Ptr<ShopItemData> shield = UseItem(ShopItemType::TerritoryProtection, 3600)->m_ShopItemData;
    EditUser().ExtractBuyShopItemData(shield->m_ID);
    EXPECT_TRUE(shield->m_IsPurchase);
    EXPECT_THAT((std::vector{Holding().GetShieldRemainSeconds(), OnMap(3).RemainingSeconds(),
                             Own(70).RemainingSeconds(), Own(71).RemainingSeconds()}),
                ElementsAre(3600, 3600, 3600, 0));
    size_t boosts = 1;
    Holding().ItemUsingDataUpdatedCallBack.Add([&] { boosts = Holding().GetItemUsingDataList().size(); });
    EditUser().ChangeTerritoryState(User().m_CurrTerritoryID, KingdomLandState::Normal, NOON, 0);
    EXPECT_TRUE(Holding().IsNormalState() && OnMap(3).IsNormalState() && Own(70).IsNormalState());
    EXPECT_EQ(boosts, 0);

    EditUser().ChangeUserGuildName(5, "Peach Garden");
    EditUser().ChangeUserGuildMark(5, 12);
    EditUser().ChangeUserGuildStatue(5, 301);
    for (const KingdomLandData* land : {&OnMap(3), &OnMap(15), &Own(70), &Own(71)})
        EXPECT_EQ(std::tie(land->m_UserGuildName, land->m_UserGuildMarkID, land->m_UserGuildBuildingType),
                  std::tuple("Peach Garden", 12, 301));
    EXPECT_EQ(OnMap(4).m_UserGuildMarkID, 0);
    EditGuilds().ExtractMyGuildInfo(Parsed(R"({"GuildID": 9, "Name": "Lotus", "GuildMarkID": 3, "JoinState": 1})"));
    EXPECT_EQ(std::tie(OnMap(3).m_UserGuildID, Own(71).m_UserGuildName, OnMap(4).m_UserGuildID),
              std::tuple(9, "Lotus", 6));
    EditGuilds().ClearMyGuildInfo();
    EXPECT_EQ(std::tie(OnMap(3).m_UserGuildID, Own(71).m_UserGuildName, OnMap(4).m_UserGuildID), std::tuple(-1, "", 6));

    const auto neighbour = MakePtr<NeighborLandData>();
    neighbour->m_UserID = 8;
    neighbour->m_UserNickName = "Cao";
    Holding().m_NeighborLandDataDict.Set(80, neighbour);
    EditUser().ChangeFamilyStateData("Cao", FamilyState::Family);
    EXPECT_THAT((std::vector{OnMap(4).m_FamilyState, neighbour->m_FamilyState}), testing::Each(FamilyState::Family));
    EXPECT_NE(OnMap(3).m_FamilyState, FamilyState::Family);

    EditUser().ExtractFamilyLandList(0, Parsed(R"({"FamilyList": [{"UserID": 8}, {"UserID": 9}]})"));
    EditUser().ExtractFamilyLandList(20, Parsed(R"({"FamilyList": [{"UserID": 9}, {"UserID": 10}]})"));
    EditUser().ExtractDeleteFamilyList({8});
    EXPECT_THAT(IDs(User().GetFamilyLandDataList(), &FamilyLandData::m_ItemNo), ElementsAre(1, 21));
    EXPECT_THAT((std::vector{OnMap(4).m_FamilyState, neighbour->m_FamilyState}), testing::Each(FamilyState::None));
}

TEST_F(UserInfoDataTest, OwnLandsAreMergedAfterOneIsGivenUp)
{
    LoadMaps();
    EXPECT_EQ(User().GetUserTerrKLandResourceVilCount(), 1);
    EXPECT_EQ(Own(70).m_UserNickName, "Liu");
    const KingdomLandData* capital = &Own(70);
    EditUser().ExtractUserTerrKLandArmUnitData(103, KingdomLandIndex::Land03,
                                           Parsed(R"({"ArmUnitList": [{"UnitType": 101, "UnitCount": 4}]})"));
    const Json rest = Parsed(R"({"TerritoryList": [{"TerritoryID": 70, "DrillCount": 2},
                                                   {"TerritoryID": 73, "LandType": 14}]})");

    Json broken = rest;
    broken["TerritoryList"].Add(Json::Object({{"TerritoryID", "x"}}));
    EXPECT_THROW(EditUser().ExtractUserTerrKLandData(broken), JsonError);
    EXPECT_THROW(EditUser().ExtractUserTerrKLandDataInTerritoryList(broken), JsonError);
    EditUser().ExtractUserTerrKLandData(Parsed(R"({"AbandonResCode": 1})"));
    EXPECT_EQ(Own(70).m_DrillCount, 0);
    EXPECT_TRUE(User().GetUserTerrKLandData(71));

    EditUser().ExtractUserTerrKLandData(rest);
    EXPECT_EQ(&Own(70), capital);
    EXPECT_EQ(Own(70).m_DrillCount, 2);
    EXPECT_EQ(Own(70).m_ArmCorpsData->GetArmUnitCount(101), 4);
    EXPECT_THAT(IDs(User().GetUserTerrKLandResourceVilList(), &KingdomLandData::m_TerritoryID), ElementsAre(73));

    EditUser().ExtractKingdomLandData(104, KingdomLandIndex::Land04, Parsed(R"({"UserID": -1})"));
    EXPECT_FALSE(OnMap(4).IsEmpty());
    EditUser().ExtractKingdomLandData(103, KingdomLandIndex::Land04, Parsed(R"({"UserID": -1})"));
    EXPECT_TRUE(OnMap(4).IsEmpty());
}

TEST_F(UserInfoDataTest, ArmyBasesAndTheirCapitals)
{
    EditUser().ExtractArmyBaseProsperityData(Parsed(R"({"AllCapitalProsperity": {
        "7": {"Prosperity": 1200}, "x": {"Prosperity": 5}, "8": 3, "9": {"Prosperity": "40"}}})"));
    EXPECT_THAT((std::vector{User().GetArmyBaseProsperity(7), User().GetArmyBaseProsperity(8),
                             User().GetArmyBaseProsperity(9)}),
                ElementsAre(1200, 0, 40));
    EditUser().ExtractArmyBaseProsperityData(Json::Object());
    EXPECT_EQ(User().GetArmyBaseProsperity(7), 0);

    Hear(User().TerritoryInfoUpdatedCallBack, "holding");
    Hear(User().ArmyBaseInfoUpdatedCallBack, "bases");
    EditUser().ExtractArmyBaseAddrLandDataList(
        Parsed(R"({"ArmyBaseList": [{"WorldID": 0, "LandID": 2, "LandType": 102}]})"));
    EditUser().ExtractArmyBaseLandData(MakePtr<ArmyBaseLandData>(), Parsed(R"({"WorldID": 1, "LandID": 2})"));
    EXPECT_EQ(TakeHeard(), "bases");
    EditUser().ExtractArmyBaseLandData(MakePtr<ArmyBaseLandData>(), Parsed(R"({"WorldID": 0, "LandID": 2, "GuildID": 5})"));
    EXPECT_EQ(TakeHeard(), "holding bases");
    EXPECT_EQ(User().m_ArmyBaseData->GetArmyBaseData(0, 2)->m_GuildID, 5);
}

TEST_F(UserInfoDataTest, RankingsAndInvitations)
{
    EXPECT_FALSE(User().GetUserRankingDataList(RankingType::War, RankingDataType::Mine));
    const Json page = Parsed(R"({"RankingList": [{"RankingID": 1, "RankingChangePoint": -3}, {"RankingID": 2}]})");
    EditUser().ExtractUserRankingData(RankingType::War, page);
    EditUser().ExtractUserRankingData(RankingType::War, page);
    EditUser().ExtractUserRankingData(RankingType::User, Json::Object());
    EXPECT_TRUE(User().GetUserRankingDataList(RankingType::War, RankingDataType::Mine).value().empty());
    EXPECT_THAT(IDs(User().GetUserRankingDataList(RankingType::War, RankingDataType::List).value(),
                    &UserRankingData::m_ChangePoint),
                ElementsAre(-3, 0));

    EditUser().ExtractFBInvitationList(Parsed(R"({"FBInvitationList": [
        {"InvitationID": 1, "InviteeFBID": 11, "InvitationTime": "2030-05-10 11:59:50", "DurationTime": 60, "InvitationCount": 2},
        {"InvitationID": 2, "InviteeFBID": 12, "InvitationTime": "2030-05-10 11:59:00", "DurationTime": 60, "InvitationCount": 5}]})"));
    EXPECT_THAT(User().GetFBInvitationExcludeIDList(), ElementsAre(11));
    EXPECT_EQ(User().GetFBInvitationCurrCount(), 2);
}

TEST_F(UserInfoDataTest, TheLordsSummaryAddsUnitsBySectionAndItemsToTheLines)
{
    EditUser().ExtractLordInfoData(Parsed(R"({"HiringHeroLineCount": 5, "TerritoryNameValue": "\"Xu\"", "WorldAddress": 3,
        "KingdomAddress": 12, "KingdomLandID": 7, "TerritoryHeroMovableCount": 2, "ArmUnitList": [
        {"UnitType": 101, "UnitCount": 3}, {"UnitType": 101, "UnitCount": 4}, {"UnitType": 99999, "UnitCount": 5}]})"));
    const LordInfoData& lord = *User().m_LordInfoData;
    EXPECT_EQ(lord.TerritoryName() + " " + lord.KingdomLandAddress(), "Xu 3, 12, 7");
    EXPECT_EQ(lord.m_TerritoryHeroMovableCount, 2);
    EXPECT_EQ(lord.m_ArmUnitTypeData.Count(ArmSectionType::Infantry), 7);
    UseItem(ShopItemType::HiringHeroLineCount, 60)->m_ItemCount = 2.5;
    EXPECT_EQ(lord.HiringHeroMaxCount(), 7);
}

TEST_F(UserInfoDataTest, ABeginnerIsToldWhatHeLacksForTheWorld)
{
    std::string told;
    News::Inst().Alert.Add(
        {Body(), [&](const DisplayText&, const DisplayText& message, Handler<>) { told = message; }});
    EditUser().m_RankingPoint = 77;
    EXPECT_FALSE(User().CanGoingWorld());
    EXPECT_THAT(told, HasSubstr("77"));
    EXPECT_THAT(told, HasSubstr(std::to_string(DM::Inst().ManageData()->m_KingdomTerritoryPoint)));
}

TEST_F(UserInfoDataTest, OnlyANewVIPLevelIsOfferedForSharing)
{
    Json table = ServedTable(CodeTable::ManageInfo);
    const Ptr<VIPInfoData> level = DM::Inst().GetVIPInfoDataByLevel(1);
    table["FaceBookBoastList"] = Json::List(
        {Json::Object({{"ConditionType", int(FacebookShareType::LevelupVIP)}, {"Condition1", level->m_VIPLevel}})});
    EditDM().Extractor().Extract(CodeTable::ManageInfo, table);
    Hear(DM::Inst().FacebookShareCallBack, "share");

    UserInfoData::ExtractUserInfo(Json::Object({{"VIPPoint", level->m_VIPPoint}}));
    EditUser().SetVIPPoint(level->m_VIPPoint + 1);
    EditUser().SetVIPPoint(level->m_VIPPoint - 1);
    EXPECT_EQ(TakeHeard(), "");
    EditUser().ExtractVIPPoint(Json::Object({{"VIPPoint", level->m_VIPPoint}}));
    EXPECT_EQ(TakeHeard(), "share");
}
