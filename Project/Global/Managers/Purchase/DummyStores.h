#pragma once

#include "Project/Global/Managers/Purchase/InAppManager.h"

// Each function returns InAppMgr() if this build is made for the store in the function's name. Otherwise it returns a
// dummy, which sells nothing.
InAppManager& AppleInAppMgr();
InAppManager& IOneInAppMgr();
InAppManager& AmazonInAppMgr();
InAppManager& FBInAppMgr();

// `RequestProductData` and `Purchase` fail. The other requests are never answered.
class DummyAppleInAppManager : public InAppManager
{
public:
    bool CanMakePayments() override { return false; }
    void RequestProductData(const std::vector<std::string>& productIDs, Handler<> onKnown, Failed onFailed) override;
    void Purchase(const ShopItemCashData& product, const std::string& payload, Handler<const PaidPurchase&> onPaid,
                  Failed onFailed) override;
    void QueryInventory(Found, Failed) override {}
    void Consume(const std::string&, Handler<>, Failed) override {}
};

// `Purchase`, `QueryInventory` and `Consume` fail with an empty error text.
class DummyOneInAppManager : public InAppManager
{
public:
    void Purchase(const ShopItemCashData& product, const std::string& payload, Handler<const PaidPurchase&> onPaid,
                  Failed onFailed) override;
    void QueryInventory(Found onFound, Failed onFailed) override;
    void Consume(const std::string& key, Handler<> done, Failed onFailed) override;
};

// `Purchase`, `QueryInventory` and `Consume` are never answered. The same is true of the dummy for Facebook, below.
class DummyAmazonInAppManager : public InAppManager
{
public:
    void Purchase(const ShopItemCashData&, const std::string&, Handler<const PaidPurchase&>, Failed) override {}
    void QueryInventory(Found, Failed) override {}
    void Consume(const std::string&, Handler<>, Failed) override {}
};

class DummyFacebookInAppManager : public DummyAmazonInAppManager
{
};
