#include "Project/Global/Managers/Purchase/GoogleInAppManager.h"

#include "Project/Global/Managers/Manager.h"
#include "Project/Global/Managers/Purchase/StoreAdapters.h"
#include "Project/Global/Managers/SlowAnswer.h"

namespace
{
StoreBilling& Billing()
{
    return App().Single<StoreBilling>();
}

// If the store's record can't be read, the result contains only the product's ID and the token.
GooglePurchaseData RecordOf(const StorePurchase& purchase)
{
    try
    {
        return ReadGooglePurchase(purchase);
    }
    catch (const JsonError&)
    {
        return {.productId = purchase.productID, .purchaseToken = purchase.token};
    }
}
} // namespace

// ---- Purchases in Google Play

void AndroidGoogleInAppManager::Init()
{
    m_Query = {};
    m_Purchase = {};
    m_Consume = {};
}

void AndroidGoogleInAppManager::EnableLogging(bool enable)
{
    Billing().EnableLogging(enable);
}

void AndroidGoogleInAppManager::QueryInventory(const std::vector<std::string>& itemIDList, Listed onListed,
                                               Failed onFailed)
{
    if (m_Query)
        return;
    m_Query = {std::move(onListed), std::move(onFailed)};
    const Failed fail = {this, [this](const std::string& error) { m_Query.Fail(error); }};
    const std::vector<StoreOffer> offers(itemIDList.begin(), itemIDList.end());
    const auto askPrices = [=, this](const std::vector<StorePurchase>& pending)
    {
        std::vector<GooglePurchaseData> purchases;
        std::ranges::transform(pending, std::back_inserter(purchases), RecordOf);
        Billing().QueryProducts(offers,
                                {this, [this, purchases](const std::vector<StoreProduct>& products)
                                 { m_Query.Succeed(purchases, products); }},
                                fail);
    };
    Billing().QueryPending({this, askPrices}, fail);
}

void AndroidGoogleInAppManager::Purchase(const std::string& itemID, const std::string& devPayload, Bought onBought,
                                         Failed onFailed)
{
    if (m_Purchase)
        return;
    m_Purchase = {std::move(onBought), std::move(onFailed)};
    const auto onResult = [this](const PurchaseResult& result)
    {
        if (result.success)
            m_Purchase.Succeed(RecordOf(result.purchase));
        else
            m_Purchase.Fail(result.error);
    };
    Billing().Purchase({itemID, devPayload}, {this, onResult});
}

// The game knows only the product's ID, but the store needs the token of a purchase. So find the purchase first.
void AndroidGoogleInAppManager::Consume(const std::string& itemID, Bought onConsumed, Failed onFailed)
{
    if (m_Consume)
        return;
    m_Consume = {std::move(onConsumed), std::move(onFailed)};
    const Failed fail = {this, [this](const std::string& error) { m_Consume.Fail(error); }};
    const auto consume = [=, this](const std::vector<StorePurchase>& pending)
    {
        const auto purchase = std::ranges::find(pending, itemID, &StorePurchase::productID);
        if (purchase == pending.end())
            return fail("There is no purchase of " + itemID + " to consume.");
        const auto succeed = [this, record = RecordOf(*purchase)] { m_Consume.Succeed(record); };
        Billing().Consume(purchase->token, {this, succeed}, fail);
    };
    Billing().QueryPending({this, consume}, fail);
}

// ---- Dummy store without products

void DummyGoogleInAppManager::QueryInventory(const std::vector<std::string>&, Listed onListed, Failed)
{
    AnswerSlowly(this, onListed, std::vector<GooglePurchaseData>(), std::vector<StoreProduct>());
}

void DummyGoogleInAppManager::Purchase(const std::string&, const std::string&, Bought, Failed onFailed)
{
    AnswerSlowly(this, onFailed, std::string("Purchasing product is not supported in DummyGoogleInAppManager."));
}

void DummyGoogleInAppManager::Consume(const std::string&, Bought, Failed onFailed)
{
    AnswerSlowly(this, onFailed, std::string("Consuming product is not supported in DummyGoogleInAppManager."));
}

IGoogleInAppManager& GoogleInAppMgr()
{
    return Manager<DummyGoogleInAppManager>();
}
