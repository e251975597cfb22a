#include "Tests/Project/Data/DataTest.h"

#include "Engine/Data/Settings.h"
#include "Project/Data/ConfigData.h"
#include "Project/Data/Edit.h"
#include "Project/Data/Shop/FacebookShareOffer.h"
#include "Project/Data/Shop/ShopItemData.h"
#include "Project/Data/Shop/VIPInfoData.h"

using namespace GLEnum;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::Pair;
using ShopTableTest = DataTest;

namespace
{
constexpr auto ID = &ShopItemData::m_ID;

constexpr std::string_view SHOP = R"({"ShopItemDataList": [
    {"ShopItemID": 30, "ItemCategory": 0, "ItemType": 400, "PayType": 99, "ShowFlag": 1},
    {"ShopItemID": 12, "ItemCategory": 0, "ItemType": 0, "PayType": 0, "ItemVariable1": 5, "ShowFlag": 1},
    {"ShopItemID": 13, "ItemCategory": 0, "ItemType": 0, "PayType": 0, "ItemVariable1": 6, "ShowFlag": 1},
    {"ShopItemID": 7, "ItemCategory": 0, "ItemType": 221, "PayType": 1, "ShowFlag": 2},
    {"ShopItemID": 41, "ItemCategory": 1, "ItemType": 101, "PayType": 2, "ItemCount": 500, "ShowFlag": 1},
    {"ShopItemID": 42, "ItemCategory": 1, "ItemType": 101, "PayType": 2, "ItemCount": 100, "ShowFlag": 1},
    {"ShopItemID": 43, "ItemCategory": 1, "ItemType": 101, "PayType": 1}],
  "ShopItemCashDataList": [
    {"ShopItemID": 1, "ItemGroupID": 5, "MarketType": 1, "BundleIdentifier": "com.rodevodava.JadeCrown",
     "MarketItemID": "pouch", "ShowFlag": 1},
    {"ShopItemID": 2, "MarketType": 1, "BundleIdentifier": "com.rodevodava.JadeCrown", "MarketItemID": "monthly",
     "ProductType": 2},
    {"ShopItemID": 3, "ItemGroupID": 6, "MarketType": 0, "BundleIdentifier": "com.rodevodava.JadeCrown",
     "MarketItemID": "chest"},
    {"ShopItemID": 4, "ItemGroupID": 6, "MarketType": 1, "BundleIdentifier": "other", "MarketItemID": "foreign"}],
  "ShopItemPeriodDiscountList": [{"ExtensionCount": 10, "DiscountRate": 0.25}, {"ExtensionCount": 5}]})";
} // namespace

TEST_F(ShopTableTest, OnlyThisMarketsProductsAreKept)
{
    int billingStarts = 0;
    Data().CashItemsLoadedCallBack.Add([&] { ++billingStarts; });
    const std::tuple<const char*, std::vector<std::string>, int> MARKETS[] = {
        {"", {}, 0}, {"AppleStore", {"chest"}, 1}, {"GooglePlay", {"pouch", "monthly"}, 2}};
    for (const auto& [market, products, starts] : MARKETS)
    {
        App().Device().market = market;
        Load(CodeTable::ShopItem, SHOP);
        EXPECT_EQ(Data().GetShopItemMarketIDList(), products) << market;
        EXPECT_EQ(billingStarts, starts) << market;
    }
    EXPECT_THAT(Data().GetShopItemCashDict().Keys(), ElementsAre("pouch"));
    EXPECT_TRUE(Data().IsSubscriptionItem("monthly"));
    EXPECT_EQ(Data().GetCashProductType("unknown"), ProductType::Consumable);

    App().Device().packageName = "other";
    Load(CodeTable::ShopItem, SHOP);
    EXPECT_THAT(Data().GetShopItemMarketIDList(), ElementsAre("foreign"));
}

TEST_F(ShopTableTest, ShopAndMarketListWhatCanBePaidThere)
{
    App().Device().market = "GooglePlay";
    Load(CodeTable::ShopItem, SHOP);
    EXPECT_THAT(IDs(Data().GetShopItemList(ShopItemCategory::Cash), ID), ElementsAre(7, 12, 30));
    EXPECT_THAT(Data().GetShopItemList(ShopItemCategory::Resource), IsEmpty());
    EXPECT_THAT(IDs(Data().GetShopItemList(ShopItemType::Food), ID), ElementsAre(43));
    EXPECT_THAT(IDs(Data().GetMarketItemList(ShopItemCategory::Resource, ShopItemType::Food), ID), ElementsAre(42, 41));
    EXPECT_THAT(IDs(Data().GetMarketItemList(ShopItemCategory::Resource, ShopItemPayType::Diamond), ID),
                ElementsAre(43));
    EXPECT_THAT(Data().GetShopDiscountData(), ElementsAre(Pair(5, 0), Pair(10, 0.25f)));
    EXPECT_EQ(Data().GetShopDiscountMaxCount(), 10);

    Edit(Data().GetShopItemData(30))->m_IsPurchase = true;
    EXPECT_THAT(IDs(Data().GetShopItemList(ShopItemCategory::Cash), ID), ElementsAre(7, 30, 12));
    EXPECT_EQ(Data().GetShopItemData(ShopItemType::Food)->m_ID, 41);
    Data().RemoveShopItemData(41);
    EXPECT_EQ(Data().GetShopItemData(ShopItemType::Food)->m_ID, 42);
}

TEST_F(ShopTableTest, ATabIsNewAgainOnlyWhenItsOfferChanged)
{
    const auto isNew = Config().ShopItemChange(ShopItemCategory::Cash);
    Load(CodeTable::ShopItem, SHOP);
    EXPECT_EQ(App().Single<Settings>().GetString("ShopItemHash_Cash"), "7,30");
    isNew.Set(false);
    Load(CodeTable::ShopItem, SHOP);
    EXPECT_FALSE(isNew());
    App().Device().market = "GooglePlay";
    Load(CodeTable::ShopItem, SHOP);
    EXPECT_TRUE(isNew());
}

TEST_F(ShopTableTest, VipLevelsByPointsTakeTheFirstOfEqualsAndByLevelTheLast)
{
    Load(CodeTable::VIPInfo, R"({"VIPDataList": [{"VIPID": 4, "VIPLevel": 3, "VIPPoint": 300}, {"VIPID": 1},
        {"VIPID": 2, "VIPLevel": 1, "VIPPoint": 100, "EffectList": [{"EffectType": 6, "EffectValue": 2}]},
        {"VIPID": 3, "VIPLevel": 3, "VIPPoint": 100}]})");
    for (const auto& [points, id] : {std::pair(0, 1), {99, 1}, {100, 2}, {299, 2}, {9000, 4}})
        EXPECT_EQ(Data().GetVIPInfoDataByPoint(points)->m_VIPID, id) << points;
    EXPECT_FALSE(Data().GetVIPInfoDataByPoint(-1));
    EXPECT_EQ(Data().GetVIPInfoDataByLevel(3)->m_VIPID, 3);
    EXPECT_EQ(Data().GetVIPInfoData(2)->GetEffectData(VIPBuffEffectType::PlusConstructionLineCount)->m_EffectValue, 2);
}

TEST_F(ShopTableTest, SharingIsOfferedForTheOccasionsOfTheTable)
{
    Load(CodeTable::VIPInfo, R"({"VIPDataList": [{"VIPID": 1, "VIPLevel": 2}]})");
    Load(CodeTable::ManageInfo, R"({"FaceBookBoastList": [{"FBBoastID": 1, "ConditionType": 2, "Condition1": -1},
        {"FBBoastID": 2, "ConditionType": 2, "Condition1": -1}, {"FBBoastID": 3, "ConditionType": 3, "Condition1": 2},
        {"FBBoastID": 4, "ConditionType": 4, "Condition1": 5}, {"FBBoastID": 5, "ConditionType": 0}]})");
    using enum FacebookShareType;
    EXPECT_FALSE(Data().FacebookShare(CreateGuild, {}, 77)) << "nobody is there to show it";

    std::vector<int> offered;
    Data().FacebookShareCallBack.Add([&](const FacebookShareOffer& offer)
                                     { offered.push_back(offer.m_FacebookBoastData->m_FBBoastID); });
    EXPECT_TRUE(Data().FacebookShare(CreateGuild, {}, 77));
    EXPECT_TRUE(Data().FacebookShare(LevelupVIP, Data().GetVIPInfoData(1), 0));
    EXPECT_TRUE(Data().FacebookShare(MainQuest, {}, (1LL << 32) + 5));
    EXPECT_FALSE(Data().FacebookShare(MainQuest, {}, 6));
    EXPECT_FALSE(Data().FacebookShare(HireHero, Data().GetVIPInfoData(1), 0));
    EXPECT_THAT(offered, ElementsAre(1, 3, 4));
}
