#include "Project/Global/Managers/Purchase/InAppManager.h"

#include "Engine/Scene/Routine.h"
#include "Project/Data/DM.h"
#include "Project/Data/Edit.h"
#include "Project/Data/Shop/ShopItemCashData.h"
#include "Project/Global/Build.h"
#include "Project/Global/Managers/LocalString/Words.h"
#include "Project/Global/Managers/Purchase/StoreAdapters.h"

namespace
{
std::unique_ptr<InAppManager> AdapterOf(GLEnum::MarketType market)
{
    using enum GLEnum::MarketType;
    switch (market)
    {
    case GooglePlay: return std::make_unique<PurchaseManager>();
    case AppleStore: return std::make_unique<IOSAppleInAppManager>();
    case OneStore: return std::make_unique<AndroidOneInAppManager>();
    case Gameroom: return std::make_unique<GameroomFacebookInAppManager>();
    case Amazon: return std::make_unique<AndroidAmazonInAppManager>();
    default: return std::make_unique<InAppManager>();
    }
}

constexpr float ANSWER_SECONDS = 20;

Routine After(float seconds, Handler<> then)
{
    co_await RealSeconds(seconds);
    then();
}

// Calls `failed` after `seconds`, unless the returned function is called earlier. Call that function for every answer
// from the store. It returns false if the answer is late or isn't the first.
std::function<bool()> AwaitAnswer(float seconds, const StoreBilling::Failed& failed)
{
    const auto isFirst = [isOver = std::make_shared<bool>()] { return !std::exchange(*isOver, true); };
    const auto giveUp = [=]
    {
        if (isFirst())
            failed(Words(Message::NTMSG_ErrorTimeout));
    };
    StartRoutine(nullptr, After(seconds, giveUp));
    return isFirst;
}

StoreBilling::Failed IfFirst(const std::function<bool()>& isFirst, const StoreBilling::Failed& failed)
{
    return [=](const std::string& error)
    {
        if (isFirst())
            failed(error);
    };
}
} // namespace

InAppManager& InAppMgr()
{
    std::unique_ptr<InAppManager>& adapter = App().Single<std::unique_ptr<InAppManager>>();
    if (!adapter)
        adapter = AdapterOf(Build::ClientMarket());
    return *adapter;
}

void InAppManager::Purchase(const ShopItemCashData& product, const std::string& payload,
                            Handler<const PaidPurchase&> onPaid, Failed onFailed)
{
    const Failed fail = [=, this](const std::string& error)
    {
        onFailed(error);
        ReportPending();
    };
    const auto conclude = [=, this, isFirst = AwaitAnswer(PaymentSeconds(), fail),
                           productID = product.m_MarketItemID](const PurchaseResult& result)
    {
        const std::optional<PaidPurchase> paid = result.success ? Read(result.purchase) : std::nullopt;
        if (!isFirst())
            return Report(paid);
        if (!paid)
            return fail(FailureText(productID, result));
        onPaid(*paid);
    };
    m_Credited.clear();
    Billing().Purchase({product.m_MarketItemID, payload, product.Name()}, conclude);
}

void InAppManager::QueryInventory(Found onFound, Failed onFailed)
{
    const auto isFirst = AwaitAnswer(ANSWER_SECONDS, onFailed);
    const auto find = [=, this](const std::vector<StorePurchase>& purchases)
    {
        if (!isFirst())
            return;
        // Prefer a purchase that the server hasn't been asked to credit yet. Otherwise a purchase that can't be
        // credited might be found each time, and the others never.
        std::optional<PaidPurchase> found;
        for (const StorePurchase& purchase : purchases)
        {
            const std::optional<PaidPurchase> paid = ReadPending(purchase);
            if (IsSettled(paid))
                Billing().Consume(paid->consumeKey, {}, {});
            else if (!found || (!IsNew(found) && IsNew(paid)))
                found = paid;
        }
        onFound(found);
    };
    Billing().QueryPending(find, IfFirst(isFirst, onFailed));
}

void InAppManager::Credit(const PaidPurchase& purchase, NetCallBack callBack)
{
    m_Credited.insert(purchase.consumeKey);
    purchase.credit(std::move(callBack));
}

void InAppManager::Consume(const std::string& key, Handler<> done, Failed failed)
{
    const Failed fail = [=, this](const std::string& error)
    {
        failed(error);
        ReportPending();
    };
    const auto isFirst = AwaitAnswer(ANSWER_SECONDS, fail);
    const auto conclude = [=, this]
    {
        if (!isFirst())
            return;
        done();
        ReportPending();
    };
    m_Settled.insert(key);
    Billing().Consume(key, conclude, IfFirst(isFirst, fail));
}

// In the market called ONE store, the key of a purchase is only the product's ID. The player may have paid for the same
// product again, so such a purchase never counts as settled.
bool InAppManager::IsSettled(const std::optional<PaidPurchase>& purchase) const
{
    return purchase && purchase->consumeKey != purchase->productID && m_Settled.contains(purchase->consumeKey);
}

void InAppManager::ReportPending()
{
    InAppManager::QueryInventory([this](const std::optional<PaidPurchase>& purchase) { Report(purchase); }, {});
}

void InAppManager::Report(const std::optional<PaidPurchase>& purchase)
{
    if (IsNew(purchase))
        Reported.Raise(*purchase);
}

bool InAppManager::IsNew(const std::optional<PaidPurchase>& purchase) const
{
    return purchase && !m_Credited.contains(purchase->consumeKey);
}

std::string InAppManager::FailureText(const std::string&, const PurchaseResult& result) const
{
    return result.error;
}

void InAppManager::RequestProductData(const std::vector<std::string>& productIDs, Handler<> onKnown, Failed onFailed)
{
    std::vector<StoreOffer> offers;
    for (const std::string& id : productIDs)
        offers.push_back({id, DM::Inst().GetCashProductType(id) != GLEnum::ProductType::NonConsumable});
    Billing().QueryProducts(
        offers,
        [=, this](const std::vector<StoreProduct>& sold)
        {
            m_Products.clear();
            for (const Ptr<ShopItemCashData>& product : DM::Inst().GetShopItemCashList(false))
            {
                const auto known = std::ranges::find(sold, product->m_MarketItemID, &StoreProduct::productID);
                if (known == sold.end())
                    continue;
                m_Products.push_back(known->productID);
                Edit(product)->m_FormattedPrice = known->price;
            }
            onKnown();
        },
        std::move(onFailed));
}
