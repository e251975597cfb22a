#pragma once
// The five stores. Only InAppMgr() creates them.

#include "Project/Global/Managers/Purchase/InAppManager.h"

struct GooglePurchaseData;

// Reads Google Play's record of a purchase. Throws a JsonError if the record can't be read.
GooglePurchaseData ReadGooglePurchase(const StorePurchase& purchase);

// Google Play. A paid purchase that hasn't been consumed yet is found by `ReportPending`, not by `QueryInventory`.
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
    // Restores earlier purchases. This works only on an iPhone.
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
    // How long after a purchase its receipt can be verified.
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
    // This timeout is long. If it ended while the player is still paying, the player might try again and pay twice.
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
