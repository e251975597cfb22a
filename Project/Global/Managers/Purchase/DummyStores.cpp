#include "Project/Global/Managers/Purchase/DummyStores.h"

#include "Project/Data/GLEnum/Application.h"
#include "Project/Global/Build.h"
#include "Project/Global/Managers/SlowAnswer.h"

using GLEnum::MarketType;

namespace
{
template <class Dummy>
InAppManager& StoreOf(MarketType market)
{
    return Build::ClientMarket() == market ? InAppMgr() : App().Single<Dummy>();
}
} // namespace

InAppManager& AppleInAppMgr()
{
    return StoreOf<DummyAppleInAppManager>(MarketType::AppleStore);
}

InAppManager& IOneInAppMgr()
{
    return StoreOf<DummyOneInAppManager>(MarketType::OneStore);
}

InAppManager& AmazonInAppMgr()
{
    return StoreOf<DummyAmazonInAppManager>(MarketType::Amazon);
}

InAppManager& FBInAppMgr()
{
    return StoreOf<DummyFacebookInAppManager>(MarketType::Gameroom);
}

void DummyAppleInAppManager::RequestProductData(const std::vector<std::string>&, Handler<>, Failed onFailed)
{
    AnswerSlowly(nullptr, onFailed,
                 std::string("It's not supported in DummyAppleInAppManager to request product data."));
}

void DummyAppleInAppManager::Purchase(const ShopItemCashData&, const std::string&, Handler<const PaidPurchase&>,
                                      Failed onFailed)
{
    AnswerSlowly(nullptr, onFailed, std::string("Purchasing product is not supported in DummyAppleInAppManager."));
}

void DummyOneInAppManager::Purchase(const ShopItemCashData&, const std::string&, Handler<const PaidPurchase&>,
                                    Failed onFailed)
{
    AnswerSlowly(nullptr, onFailed, std::string());
}

void DummyOneInAppManager::QueryInventory(Found, Failed onFailed)
{
    AnswerSlowly(nullptr, onFailed, std::string());
}

void DummyOneInAppManager::Consume(const std::string&, Handler<>, Failed onFailed)
{
    AnswerSlowly(nullptr, onFailed, std::string());
}
