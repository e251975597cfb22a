#pragma once
// The five stores. Only InAppMgr() creates them.

#include "Project/Global/Managers/Purchase/InAppManager.h"

struct GooglePurchaseData;

// Reads Google Play's record of a purchase. Throws a JsonError if the record can't be read.
GooglePurchaseData ReadGooglePurchase(const StorePurchase& purchase);

// Google Play. `QueryInventory` never finds anything here: unconfirmed purchases are reported when the store has
// started.
class PurchaseManager : public InAppManager
{
public:
    void Initialize() override;
    bool IsInitialized() const override { return m_IsInitialized; }
    void Purchase(const ShopItemCashData& product, const std::string& payload, Handler<const PaidPurchase&> onPaid,
                  Failed onFailed) override;
    void QueryInventory(Found onFound, Failed) override { onFound(std::nullopt); }
    void Consume(const std::string& key, Handler<> done, Failed failed) override;
    std::optional<PaidPurchase> LoadPurchaseData() const override;

    // Whether the store has a receipt for the product. It keeps the receipts of products that can't be consumed.
    bool AlreadyPurchased(const std::string& productID) const;
    // On an iPhone, restores what the player has bought there before.
    void RestorePurchases();

private:
    std::optional<PaidPurchase> Read(const StorePurchase& purchase) const override;
    std::string FailureText(const std::string& productID, const PurchaseResult& result) const override;

    bool m_IsInitialized = false;
};

class IOSAppleInAppManager : public InAppManager
{
public:
    void Initialize() override;
    bool Sells(const ShopItemCashData& product) const override;
    bool CanMakePayments() override;
    std::optional<PaidPurchase> LoadPurchaseData() const override;

private:
    std::optional<PaidPurchase> Read(const StorePurchase& purchase) const override;

    bool m_IsMakePayments = false;
};

class AndroidOneInAppManager : public InAppManager
{
public:
    // A receipt can be verified only for this time. Later only the store's inventory shows whether the player has paid.
    static constexpr int ONESTORE_RECEIPT_VERIFY_MINUTES = 10;

    AndroidOneInAppManager();
    std::optional<PaidPurchase> LoadPurchaseData() const override;

private:
    std::optional<PaidPurchase> Read(const StorePurchase& purchase) const override;
    std::optional<PaidPurchase> ReadPending(const StorePurchase& purchase) const override;
    std::string FailureText(const std::string& productID, const PurchaseResult& result) const override;
};

class GameroomFacebookInAppManager : public InAppManager
{
public:
    std::optional<PaidPurchase> LoadPurchaseData() const override;

private:
    // On a computer the game isn't paused while the player pays. If it gave up too early, the player would try again
    // and pay twice.
    float PaymentSeconds() const override { return 600; }
    std::optional<PaidPurchase> Read(const StorePurchase& purchase) const override;
};

class AndroidAmazonInAppManager : public InAppManager
{
public:
    void Purchase(const ShopItemCashData& product, const std::string& payload, Handler<const PaidPurchase&> onPaid,
                  Failed onFailed) override;
    void Consume(const std::string& key, Handler<> done, Failed failed) override;
    std::optional<PaidPurchase> LoadPurchaseData() const override;

private:
    std::optional<PaidPurchase> Read(const StorePurchase& purchase) const override;
};
