// What the shop refuses, asked as no honest client would. ShopTest has what its screens can meet.

#include "LocalServer/Conditions.h"
#include "Project/Network/Http/Protocol/Shop.h"
#include "Tests/Support/RealmTest.h"

namespace LocalServer
{
namespace
{
using Buy = BuyShopItemCBData;
using Credit = StoreCreditCBData;

constexpr int SILVER_FOR_FOOD = 201, BARRIER = 301, BUILDER = 312, STIPEND = 502, STARTER_PACK = 501, BATTLE_PACK = 504;

class ShopRefusalsTest : public RealmTest
{
protected:
    void SetUp() override { Begin("veteran"); }

    static Json Item(int id)
    {
        return Json::Object({{"ShopItemID", id}, {"TerritoryID", NONE}, {"StringValue", ""}, {"ExtensionCount", -1}});
    }
};

TEST_F(ShopRefusalsTest, NothingIsSoldButForItsOwnPriceAndWhereItBelongs)
{
    With(
        [](const Seat& seat)
        {
            const Seat hamlet = seat.At(*seat.realm.HoldingsOf(seat.lord)[2]);
            ASSERT_FALSE(hamlet.holding.SlotOf(BuildingType::Market));
            const Json basket = Json::Object({{"ShopItemIDList", std::vector{SILVER_FOR_FOOD}}});
            Expect(seat, {{"a stipend, which costs money", SHOPITEM_BUY, Item(STIPEND), Buy::BUY_FAIL_INVALID},
                          {"the market's silver", SHOPITEM_BUY, Item(SILVER_FOR_FOOD), Buy::BUY_FAIL_INVALID},
                          {"a package for money", SHOPITEM_PACKAGE, Item(STARTER_PACK), Buy::BUY_FAIL_INVALID},
                          {"an item as a package", SHOPITEM_PACKAGE, Item(BUILDER), Buy::BUY_FAIL_INVALID},
                          {"a package as an item", SHOPITEM_BUY, Item(BATTLE_PACK), Buy::BUY_FAIL_INVALID},
                          {"a stipend not paid for", SHOPITEM_HERO, Item(STIPEND), ClaimCBData::BUY_FAIL_INVALID}});
            Expect(Palace(seat), {{"a palace's builder", SHOPITEM_BUY, Item(BUILDER), Buy::BUY_FAIL_INVALID}});
            Expect(hamlet, {{"without a market", SHOPITEM_BUY_LIST, basket, Buy::BUY_FAIL_INVALID}});
            const int64_t raid = seat.NewID();
            const Place target = Other(seat, "Dugu Xin").holding.Place;
            seat.realm.Marches[raid] = {.ID = raid,
                                        .Type = KingdomActionType::Attack,
                                        .LordID = seat.lord.ID,
                                        .HomeID = seat.holding.ID,
                                        .To = target};
            Expect(seat, {{"for a raider", SHOPITEM_BUY, Item(BARRIER), Buy::BUY_FAIL_SHIELD}});
            seat.realm.Marches.erase(raid);
            seat.lord.Purse[Resource::Diamond] = 0;
            Expect(seat, {{"for nothing", SHOPITEM_PACKAGE, Item(BATTLE_PACK), Buy::BUY_FAIL_PAYMENT}});
            seat.lord.SoldOut.insert(BATTLE_PACK);
            Expect(seat, {{"sold out", SHOPITEM_PACKAGE, Item(BATTLE_PACK), Buy::BUY_FAIL_INVALID}});
        });
}

TEST_F(ShopRefusalsTest, AnOrderBringsWhatWasPaidForOnceAndToOneLord)
{
    Server().Change([](Conditions& conditions) { conditions.paidOrders = {{"order", "sycee_100"}, {"odd", "jade"}}; });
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
                    {"by another store", AMAZONINAPP_BUY, credit("order", "sycee_100"), Credit::BUY_FAIL_ALREADY}});
            Expect(Other(seat, "Wei Zi"),
                   {{"for another lord", GOOGLEINAPP_BUY, credit("order", "sycee_100"), Credit::BUY_FAIL_ALREADY}});
        });
}
} // namespace
} // namespace LocalServer
