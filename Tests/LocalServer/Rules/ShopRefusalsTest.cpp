// Tests of the shop's rules on the server, including requests that the game never sends. ShopTest tests the shop's
// popups.

#include "LocalServer/Acts/Wealth.h"
#include "LocalServer/Conditions.h"
#include "LocalServer/Rules/Shop/Goods.h"
#include "Project/Network/Http/Protocol/Shop.h"
#include "Tests/Support/RealmTest.h"

namespace LocalServer
{
namespace
{
using Buy = BuyShopItemCBData;
using Credit = StoreCreditCBData;

constexpr int SILVER_FOR_FOOD = 201, BARRIER = 301, OPEN_GATES = 332, BUILDER = 312, STIPEND = 502, STARTER_PACK = 501,
              BATTLE_PACK = 504, NOTHING = 999;

class ShopRefusalsTest : public RealmTest
{
protected:
    void SetUp() override { Begin("veteran"); }

    static Json Item(int id, std::initializer_list<Json::Member> fields = {})
    {
        Json item =
            Json::Object({{"ShopItemID", id}, {"TerritoryID", NONE}, {"StringValue", ""}, {"ExtensionCount", -1}});
        item.Merge(Json::Object(fields));
        return item;
    }
};

TEST_F(ShopRefusalsTest, NothingIsSoldButInItsPlaceAndForItsPrice)
{
    const auto basket = [](int id) { return Json::Object({{"ShopItemIDList", std::vector{id}}}); };
    With(
        [&](const Seat& seat)
        {
            Expect(seat, {{"a stipend, which costs money", SHOPITEM_BUY, Item(STIPEND), Buy::BUY_FAIL_INVALID},
                          {"the market's silver", SHOPITEM_BUY, Item(SILVER_FOR_FOOD), Buy::BUY_FAIL_INVALID},
                          {"a package for money", SHOPITEM_PACKAGE, Item(STARTER_PACK), Buy::BUY_FAIL_INVALID},
                          {"an item as a package", SHOPITEM_PACKAGE, Item(BUILDER), Buy::BUY_FAIL_INVALID},
                          {"a package as an item", SHOPITEM_BUY, Item(BATTLE_PACK), Buy::BUY_FAIL_INVALID},
                          {"a stipend not paid for", SHOPITEM_HERO, Item(STIPEND), ClaimCBData::BUY_FAIL_INVALID},
                          {"what no market has", SHOPITEM_BUY_LIST, basket(NOTHING), Buy::BUY_FAIL_INVALID}});
            const Seat hamlet = seat.At(*seat.realm.HoldingsOf(seat.lord)[2]);
            ASSERT_FALSE(hamlet.holding.SlotOf(BuildingType::Market));
            Expect(hamlet, {{"without a market", SHOPITEM_BUY_LIST, basket(SILVER_FOR_FOOD), Buy::BUY_FAIL_INVALID}});
            Expect(Palace(seat),
                   {{"at a palace's tax office", SHOPITEM_BUY_LIST, basket(SILVER_FOR_FOOD), Buy::BUY_SUCCESS}});
            seat.lord.Purchases.Undelivered = {NOTHING};
            Expect(seat, {{"paid for, but made no more", SHOPITEM_HERO, Item(NOTHING), ClaimCBData::BUY_FAIL_INVALID}});
            seat.lord.Purse[Resource::Diamond] = 0;
            Expect(seat, {{"for nothing", SHOPITEM_PACKAGE, Item(BATTLE_PACK), Buy::BUY_FAIL_PAYMENT}});
            seat.lord.SoldOut.insert(BATTLE_PACK);
            Expect(seat, {{"sold out", SHOPITEM_PACKAGE, Item(BATTLE_PACK), Buy::BUY_FAIL_INVALID}});
        });
}

TEST_F(ShopRefusalsTest, NothingIsSoldThatWouldBeOfNoUse)
{
    static constexpr int FLAG = 405;
    With(
        [](const Seat& seat)
        {
            const std::vector<Holding*> holdings = seat.realm.HoldingsOf(seat.lord);
            const Json inAVillage =
                Item(BUILDER, {{"TerritoryID", (*std::ranges::find_if(holdings, &Holding::IsVillage))->ID}});
            Expect(Palace(seat), {{"a palace's builder", SHOPITEM_BUY, Item(BUILDER), Buy::BUY_FAIL_INVALID}});
            Expect(seat, {{"a village's builder", SHOPITEM_BUY, inAVillage, Buy::BUY_FAIL_INVALID},
                          {"a flag with nothing on it", SHOPITEM_BUY, Item(FLAG), Buy::BUY_INVALID_INPUT}});
            seat.lord.IsReal = false;
            const Json anew = Item(NEW_START, {{"StringValue", "Nobody"}});
            Expect(seat, {{"a beginner's new start", SHOPITEM_BUY, anew, Buy::BUY_FAIL_BEGINNER},
                          {"his barrier", SHOPITEM_BUY, Item(BARRIER), Buy::BUY_FAIL_BEGINNER},
                          {"his open gates", SHOPITEM_BUY, Item(OPEN_GATES), Buy::BUY_FAIL_BEGINNER}});
        });
}

TEST_F(ShopRefusalsTest, WhoHasLostThePalaceWhereHeWasBuysOnlyForATownThatHeNames)
{
    With(
        [](const Seat& seat)
        {
            seat.lord.IsAtLostShrine = true;
            const Json atHome = Item(BARRIER, {{"TerritoryID", seat.holding.ID}});
            Expect(seat, {{"for the palace", SHOPITEM_BUY, Item(BARRIER), Buy::BUY_FAIL_INVALID},
                          {"what there is not", SHOPITEM_BUY, Item(NOTHING), Buy::BUY_FAIL_INVALID},
                          {"for a town", SHOPITEM_BUY, atHome, Buy::BUY_SUCCESS}});
        });
}

TEST_F(ShopRefusalsTest, ABarrierIsForWhoSupportsAFriendAndNotForARaider)
{
    With(
        [](const Seat& seat)
        {
            const int64_t id = seat.NewID();
            March& march = seat.realm.Marches[id] = {.ID = id,
                                                     .Type = KingdomActionType::Attack,
                                                     .LordID = seat.lord.ID,
                                                     .HomeID = seat.holding.ID,
                                                     .To = Other(seat, "Dugu Xin").holding.Place};
            Expect(seat, {{"a raider", SHOPITEM_BUY, Item(BARRIER), Buy::BUY_FAIL_SHIELD}});
            march.Type = KingdomActionType::Scouting;
            Expect(seat, {{"his scout", SHOPITEM_BUY, Item(BARRIER), Buy::BUY_FAIL_SHIELD}});
            march.Type = KingdomActionType::Dispatch;
            Expect(seat, {{"a friend", SHOPITEM_BUY, Item(BARRIER), Buy::BUY_SUCCESS}});
            march.Type = KingdomActionType::Attack;
            march.To = std::ranges::find_if(seat.realm.Holdings, [&](const auto& any)
                                            { return any.second.IsVillage() && any.second.OwnerID != seat.lord.ID; })
                           ->second.Place;
            Expect(seat, {{"who is after a village", SHOPITEM_BUY, Item(BARRIER), Buy::BUY_SUCCESS}});
        });
}

TEST_F(ShopRefusalsTest, WhatIsBoughtForAnotherTownTellsNothingOfItsStocks)
{
    With(
        [](const Seat& seat)
        {
            const Holding& other = *seat.realm.HoldingsOf(seat.lord)[1];
            const Json here = *Rules::Play(seat, SHOPITEM_BUY, Item(BUILDER)),
                       there = *Rules::Play(seat, SHOPITEM_BUY, Item(BUILDER, {{"TerritoryID", other.ID}}));
            EXPECT_TRUE(here.Has("GoldCount"));
            EXPECT_EQ(CodeIn(there), Buy::BUY_SUCCESS);
            EXPECT_FALSE(there.Has("GoldCount")) << "he would see it as that of the town where he is";
        });
}

TEST_F(ShopRefusalsTest, ANewStartLeavesChampionsAtTheirPosts)
{
    static constexpr int TRADER = 603;
    With(
        [](const Seat& seat)
        {
            const Post before = HeroOf(seat, TRADER).Post;
            EXPECT_EQ(Buy(seat, NEW_START, "Nobody"), 0);
            EXPECT_TRUE(HeroOf(seat, TRADER).Post == before);
        });
}

TEST_F(ShopRefusalsTest, ThePriceIsThatWhichTheScreensShow)
{
    static constexpr int RICH_HARVEST = 322, GUEST_ROOM = 317;
    With(
        [](const Seat& seat)
        {
            GrantBoost(seat, GUEST_ROOM, 9);
            for (const auto& [id, count, price] : {std::tuple(RICH_HARVEST, 10, 360), {GUEST_ROOM, 1, 476}})
            {
                const int64_t before = seat.lord.Purse.at(Resource::Diamond);
                Expect(seat, {{"it", SHOPITEM_BUY, Item(id, {{"ExtensionCount", count}}), Buy::BUY_SUCCESS}});
                EXPECT_EQ(before - seat.lord.Purse.at(Resource::Diamond), price) << id;
            }
        });
}

TEST_F(ShopRefusalsTest, AStipendIsPaidOnceADayWhateverElseComes)
{
    static constexpr int CUP_WITH_SILVER = 511, A_DAYS_SHARE = 50, IN_THE_CUP = 150;
    With(
        [](const Seat& seat)
        {
            const auto gained = [&](int id)
            {
                const int64_t before = seat.lord.Purse.at(Resource::Diamond);
                seat.lord.Purchases.Undelivered.insert(id);
                Expect(seat, {{"paid for", SHOPITEM_HERO, Item(id), ClaimCBData::BUY_SUCCESS}});
                return seat.lord.Purse.at(Resource::Diamond) - before;
            };
            EXPECT_EQ(gained(STIPEND), A_DAYS_SHARE);
            EXPECT_EQ(gained(CUP_WITH_SILVER), IN_THE_CUP);
        });
}

// Before a payment, the client asks the server whether the item is already paid for but not delivered yet. The player
// may have paid on another phone.
TEST_F(ShopRefusalsTest, WhatIsPaidForAndWaitsIsNotPaidForAgain)
{
    static constexpr int CUP_WITH_SILVER = 511;
    With(
        [](const Seat& seat)
        {
            seat.lord.Purchases.Undelivered = {CUP_WITH_SILVER};
            const auto waits = [&](int productID) {
                return Play(seat, INAPP_PAYLOAD, {{"ShopItemID", productID}}).GetInt("BuyItemFlag") > 0;
            };
            for (const auto& [id, product] : seat.book.Chapter<ShopBook>().products)
                EXPECT_EQ(waits(id), product.MarketItemID == "coffee_1") << id;
        });
}

TEST_F(ShopRefusalsTest, AnOrderBringsWhatWasPaidForOnceAndToOneLord)
{
    Server().Change(
        [](Conditions& conditions) {
            conditions.paidOrders = {
                {"order", "sycee_100"}, {"odd", "jade"}, {"one", "sycee_500"}, {"another", "sycee_500"}};
        });
    With(
        [](const Seat& seat)
        {
            const auto credit = [](const char* order, const char* product) {
                return Json::Object({{"OrderID", order}, {"ProductID", product}});
            };
            Expect(seat,
                   {{"never sold", GOOGLEINAPP_BUY, credit("odd", "jade"), Credit::BUY_FAIL_INVALID},
                    {"never ordered", GOOGLEINAPP_BUY, credit("other", "sycee_100"), Credit::BUY_FAIL_INVALID},
                    {"a dearer product", GOOGLEINAPP_BUY, credit("order", "sycee_10000"), Credit::BUY_FAIL_INVALID},
                    {"no order named", GOOGLEINAPP_BUY, credit("", "sycee_100"), Credit::BUY_FAIL_INVALID},
                    {"what was paid for", GOOGLEINAPP_BUY, credit("order", "sycee_100"), Credit::BUY_SUCCESS},
                    {"twice", GOOGLEINAPP_BUY, credit("order", "sycee_100"), Credit::BUY_FAIL_ALREADY},
                    {"by another store", AMAZONINAPP_BUY, credit("order", "sycee_100"), Credit::BUY_FAIL_ALREADY},
                    {"of two, the first", ONEINAPP_BUY, credit("", "sycee_500"), Credit::BUY_SUCCESS},
                    {"and the second", ONEINAPP_BUY, credit("", "sycee_500"), Credit::BUY_SUCCESS},
                    {"and no third", ONEINAPP_BUY, credit("", "sycee_500"), Credit::BUY_FAIL_ALREADY}});
            Expect(Other(seat, "Wei Zi"),
                   {{"for another lord", GOOGLEINAPP_BUY, credit("order", "sycee_100"), Credit::BUY_FAIL_ALREADY}});
        });
}

TEST_F(ShopRefusalsTest, TheFirstSyceesOfEachMonthComeTwiceAndWhatIsSoldOnceStaysSold)
{
    Server().Change(
        [](Conditions& conditions) {
            conditions.paidOrders = {{"first", "sycee_100"}, {"second", "sycee_100"}, {"later", "sycee_100"}};
        });
    const auto credit = [](const Seat& seat, const char* order)
    {
        const int64_t before = seat.lord.Purse.at(Resource::Diamond);
        EXPECT_EQ(Code(seat, GOOGLEINAPP_BUY, {{"OrderID", order}, {"ProductID", "sycee_100"}}), 0);
        return seat.lord.Purse.at(Resource::Diamond) - before;
    };
    With(
        [&](const Seat& seat)
        {
            seat.lord.SoldOut.insert(STARTER_PACK);
            EXPECT_EQ(credit(seat, "first"), 200);
            EXPECT_EQ(credit(seat, "second"), 100);
            Expect(seat, {{"what is always for sale", SHOPITEM_BUY, Item(BUILDER), Buy::BUY_SUCCESS}});
        });
    Skip(TimeSpan::FromDays(31));
    With(
        [&](const Seat& seat)
        {
            EXPECT_EQ(seat.lord.SoldOut, std::set{STARTER_PACK}) << "the double offer is open again";
            EXPECT_EQ(credit(seat, "later"), 200);
        });
}
} // namespace
} // namespace LocalServer
