#pragma once
// The five stores. Only InAppMgr() makes them.

#include "Project/Global/Managers/Purchase/InAppManager.h"

struct GooglePurchaseData;

// The store's record of a purchase on Google Play. It throws a JsonError when that can't be read.
GooglePurchaseData ReadGooglePurchase(const StorePurchase& purchase);

// Google Play. The player never waits for its inventory: once started it reports what was never confirmed.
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

    // Whether the store holds a receipt for the product: of what is the player's for good, it always does.
    bool AlreadyPurchased(const std::string& productID) const;
    // On an iPhone: brings back what the player has bought there before.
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
    // A receipt is verified only for so long. After that the store's inventory decides.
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
    // On a computer the game runs on while the player is at his bank. Told to try again, he would pay twice.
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
