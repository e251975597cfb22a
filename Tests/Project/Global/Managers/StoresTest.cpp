// Tests of each store's functions, one by one. Tests/Project/Popup/Shop/PurchasesTest.cpp tests whole purchases.

#include "Engine/Device/DeviceFacts.h"
#include "Project/Data/Common/TableRow.h"
#include "Project/Data/DM.h"
#include "Project/Data/Shop/ShopItemCashData.h"
#include "Project/Global/Managers/Purchase/DummyStores.h"
#include "Project/Global/Managers/Purchase/GoogleInAppManager.h"
#include "Project/Global/Managers/Purchase/StoreAdapters.h"
#include "Tests/Support/GameTables.h"
#include "Tests/Support/GameTest.h"
#include "Tests/Support/ScriptedServices.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace
{
struct ScriptedStore : Scripted<StoreBilling>
{
    std::deque<PurchaseResult> results;
    std::vector<StorePurchase> pending;
    bool hasReceipt = false;

    void QueryProducts(const std::vector<StoreOffer>& offers, Handler<const std::vector<StoreProduct>&> done,
                       Failed) override
    {
        std::vector<StoreProduct> products;
        for (const StoreOffer& offer : offers)
            products.push_back({offer.productID + (offer.isConsumable ? "" : " for good"), "1 €"});
        AnswerLater(done, products);
    }
    void Purchase(const StoreOrder& order, Handler<const PurchaseResult&> done) override
    {
        Record("Purchase", order.productID, order.payload);
        AnswerNext(results, done);
    }
    void QueryPending(Handler<const std::vector<StorePurchase>&> done, Failed) override { AnswerLater(done, pending); }
    void Consume(const std::string& token, Handler<> done, Failed) override
    {
        Record("Consume", token);
        AnswerLater(done);
    }
    bool HasReceipt(const std::string&) const override { return hasReceipt; }
    void Restore(Handler<bool> done) override
    {
        Record("Restore");
        AnswerLater(done, true);
    }
};

StorePurchase Paid(const std::string& productID)
{
    const Json data = Json::Object({{"productId", productID}, {"orderId", "9"}});
    return {productID, "token", Json::Object({{"Payload", Json::Object({{"json", data.ToText()}}).ToText()}}).ToText()};
}

class StoresTest : public GameTest
{
protected:
    IGoogleInAppManager::Bought Bought()
    {
        return [this](const GooglePurchaseData& purchase) { m_Answers.push_back("paid " + purchase.productId); };
    }
    IGoogleInAppManager::Failed Failed()
    {
        return [this](const std::string& error) { m_Answers.push_back(error); };
    }
    // The answers since the last call.
    std::vector<std::string> Answers(float seconds = 0.1f)
    {
        App().StepFor(seconds);
        return std::exchange(m_Answers, {});
    }

    std::vector<std::string> m_Answers;
    ScriptedStore& m_Store = InstallService<ScriptedStore>();
};
} // namespace

TEST_F(StoresTest, GooglePlayTakesOneCallOfAKindAtATime)
{
    const Ref<IGoogleInAppManager> google = App().Root().Add<AndroidGoogleInAppManager>();
    google->Purchase("rice", "7", Bought(), Failed());
    google->PurchaseTest("8", Bought(), Failed());
    EXPECT_THAT(m_Store.calls, ElementsAre("Purchase rice 7"));
    google->Init();

    m_Store.results = {{.success = true, .purchase = Paid("android.test.purchased")}, {.error = "unavailable"}};
    google->PurchaseTest("8", Bought(), Failed());
    EXPECT_THAT(Answers(), ElementsAre("paid android.test.purchased"));
    google->PurchaseTestUnavailable("9", Bought(), Failed());
    EXPECT_THAT(Answers(), ElementsAre("unavailable"));

    m_Store.pending = {Paid("android.test.purchased")};
    google->ConsumeTest(Bought(), Failed());
    google->Consume("rice", Bought(), Failed());
    EXPECT_THAT(Answers(), ElementsAre("paid android.test.purchased"));
    google->Consume("rice", Bought(), Failed());
    EXPECT_THAT(Answers(), ElementsAre("There is no purchase of rice to consume."));
    google->QueryInventory(
        {"rice"},
        [&](const auto& purchases, const auto& products) {
            m_Answers = {purchases.at(0).orderId, products.at(0).productID};
        },
        Failed());
    EXPECT_THAT(Answers(), ElementsAre("9", "rice"));
}

TEST_F(StoresTest, TheStoresOfOtherMarketsSellNothing)
{
    const ShopItemCashData product{TableRow(Json::Object())};
    for (const auto& [store, refusal] :
         {std::pair(&AppleInAppMgr(), "Purchasing product is not supported in DummyAppleInAppManager."),
          {&IOneInAppMgr(), ""},
          {&AmazonInAppMgr(), nullptr},
          {&FBInAppMgr(), nullptr}})
    {
        store->Purchase(product, "", {}, Failed());
        EXPECT_THAT(Answers(0.4f), IsEmpty());
        EXPECT_EQ(Answers(0.2f), refusal ? std::vector<std::string>{refusal} : std::vector<std::string>());
    }
    GoogleInAppMgr().Purchase("rice", "", Bought(), Failed());
    EXPECT_THAT(Answers(0.6f), ElementsAre("Purchasing product is not supported in DummyGoogleInAppManager."));
    EXPECT_THAT(m_Store.calls, IsEmpty());

    App().Device().market = "Amazon";
    EXPECT_NE(dynamic_cast<AndroidAmazonInAppManager*>(&AmazonInAppMgr()), nullptr);
}

TEST_F(StoresTest, WhatIsThePlayersForGoodIsKnownAndRestored)
{
    App().Device().market = "GooglePlay";
    LoadGameTables({CodeTable::ShopItem});
    const Ptr<ShopItemCashData> product = DM::Inst().GetShopItemCashList(false).at(0);
    PurchaseManager store;
    EXPECT_FALSE(store.AlreadyPurchased(product->m_MarketItemID)) << "it has not started";
    store.Purchase(*product, "", {}, Failed());
    EXPECT_THAT(Answers(), ElementsAre("The app store isn't ready yet. Please try again later."));
    store.Initialize();
    Step(3);
    EXPECT_FALSE(store.AlreadyPurchased(product->m_MarketItemID)) << "he has not paid for it";
    m_Store.hasReceipt = true;
    EXPECT_TRUE(store.AlreadyPurchased(product->m_MarketItemID));
    EXPECT_FALSE(store.AlreadyPurchased("unknown"));

    store.RestorePurchases();
    EXPECT_THAT(m_Store.calls, IsEmpty());
    App().Device().platform = Platform::IPhone;
    store.RestorePurchases();
    EXPECT_THAT(m_Store.calls, ElementsAre("Restore"));
}
