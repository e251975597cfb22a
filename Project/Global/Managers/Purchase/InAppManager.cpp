#include "Project/Global/Managers/Purchase/InAppManager.h"

#include "Project/Data/DM.h"
#include "Project/Data/Shop/ShopItemCashData.h"
#include "Project/Global/Build.h"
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
    Billing().Purchase({product.m_MarketItemID, payload, product.Name()},
                       [=, this, productID = product.m_MarketItemID,
                        isAnswered = std::make_shared<bool>()](const PurchaseResult& result)
                       {
                           // A store may tell of one payment twice.
                           if (std::exchange(*isAnswered, true))
                               return;
                           const auto paid = result.success ? Read(result.purchase) : std::nullopt;
                           paid ? onPaid(*paid) : onFailed(FailureText(productID, result));
                       });
}

void InAppManager::QueryInventory(Found onFound, Failed onFailed)
{
    Billing().QueryPending(
        [=, this](const std::vector<StorePurchase>& purchases)
        {
            std::optional<PaidPurchase> first;
            for (auto purchase = purchases.begin(); !first && purchase != purchases.end(); ++purchase)
                first = ReadPending(*purchase);
            onFound(first);
        },
        std::move(onFailed));
}

void InAppManager::Consume(const std::string& key, Handler<> done, Failed failed)
{
    Billing().Consume(key, std::move(done), std::move(failed));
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
                product->m_FormattedPrice = known->price;
            }
            onKnown();
        },
        std::move(onFailed));
}
