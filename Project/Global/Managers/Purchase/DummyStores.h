#pragma once

#include "Project/Global/Managers/Purchase/InAppManager.h"

// Each store by its name: the build's own, or in the other markets one of these, which sells nothing.
InAppManager& AppleInAppMgr();
InAppManager& IOneInAppMgr();
InAppManager& AmazonInAppMgr();
InAppManager& FBInAppMgr();

// Only a purchase and a look for the prices are answered.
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

// It fails without a word.
class DummyOneInAppManager : public InAppManager
{
public:
    void Purchase(const ShopItemCashData& product, const std::string& payload, Handler<const PaidPurchase&> onPaid,
                  Failed onFailed) override;
    void QueryInventory(Found onFound, Failed onFailed) override;
    void Consume(const std::string& key, Handler<> done, Failed onFailed) override;
};

// These two never answer.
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
