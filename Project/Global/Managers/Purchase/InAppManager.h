#pragma once

#include "Engine/Core/Event.h"
#include "Engine/Device/StoreBilling.h"
#include "Project/Network/Http/CommonCBData.h"

#include <set>

struct ShopItemCashData;

// What a store has been paid for, in the same terms for all five.
struct PaidPurchase
{
    std::string productID;
    // Names it to the store, once it is credited.
    std::string consumeKey;
    // Sends the store's record to the game server. The result is a StoreCreditCBData.
    std::function<void(NetCallBack)> credit;
    // Writes that record into the settings.
    std::function<void()> save = {};
};

// The store of this build's market, over the device's StoreBilling. A derived class reads its store's records and
// knows its habits; BuyItemManager leads the player through a purchase. Whatever is asked of the build's own store is
// answered once, also when the store answers twice or never.
class InAppManager
{
public:
    using Failed = StoreBilling::Failed;
    using Found = Handler<const std::optional<PaidPurchase>&>;

    virtual ~InAppManager() = default;

    // Each time that the shop's table has been read.
    virtual void Initialize() {}
    virtual bool Sells(const ShopItemCashData&) const { return true; }
    virtual bool CanMakePayments() { return true; }

    // Writes the store's prices into the table's products, and tells which it sells.
    virtual void RequestProductData(const std::vector<std::string>& productIDs, Handler<> onKnown, Failed onFailed);
    // It may be paid for though it has failed, or later. Then it is reported.
    virtual void Purchase(const ShopItemCashData& product, const std::string& payload,
                          Handler<const PaidPurchase&> onPaid, Failed onFailed);
    // A purchase that was paid and never settled, or none. What the server was asked to credit before comes last: it
    // may be one that can't be checked. What is settled, and only the store still lists, it is asked once more to let
    // go.
    virtual void QueryInventory(Found onFound, Failed onFailed);
    // Asks the game server for it.
    void Credit(const PaidPurchase& purchase, NetCallBack callBack);
    // What the store doesn't let go, the next look into the inventory finds again.
    virtual void Consume(const std::string& key, Handler<> done, Failed failed);

    // Whether the purchase in the settings can be resent yet.
    virtual bool IsInitialized() const { return true; }
    // None when there is none, or none that the server would still take.
    virtual std::optional<PaidPurchase> LoadPurchaseData() const { return std::nullopt; }

    // Has what the store still holds reported. One at a time: the next follows when this one is consumed, or can't be.
    void ReportPending();
    // Paid for, and not by the purchase that the player is waiting for.
    Event<const PaidPurchase&> Reported;

protected:
    static StoreBilling& Billing() { return App().Single<StoreBilling>(); }

    // None for a record that tells of no payment.
    virtual std::optional<PaidPurchase> Read(const StorePurchase&) const { return std::nullopt; }
    virtual std::optional<PaidPurchase> ReadPending(const StorePurchase& purchase) const { return Read(purchase); }
    virtual std::string FailureText(const std::string& productID, const PurchaseResult& result) const;
    // How long the player waits for the answer to a payment. A phone's game stands still behind the store's screen, and
    // its clock too.
    virtual float PaymentSeconds() const { return 60; }
    bool IsKnown(const std::string& productID) const { return std::ranges::count(m_Products, productID) > 0; }

private:
    void Report(const std::optional<PaidPurchase>& purchase);
    bool IsNew(const std::optional<PaidPurchase>& purchase) const;
    bool IsSettled(const std::optional<PaidPurchase>& purchase) const;

    std::vector<std::string> m_Products;
    // The keys of what the server was asked to credit since the last purchase began. A store may answer twice, and list
    // for a while what it has let go.
    std::set<std::string> m_Credited;
    // The keys of what the server has credited, or found to be no payment.
    std::set<std::string> m_Settled;
};

// Without a market it is one whose purchases fail.
InAppManager& InAppMgr();
