#pragma once

#include "Engine/Core/Event.h"
#include "Engine/Device/StoreBilling.h"
#include "Project/Network/Http/CommonCBData.h"

#include <set>

struct ShopItemCashData;

// A paid purchase, in the same form for all five stores.
struct PaidPurchase
{
    std::string productID;
    // Identifies the purchase to the store when it's consumed.
    std::string consumeKey;
    // Sends the store's record of this purchase to the game server. The result is a StoreCreditCBData.
    std::function<void(NetCallBack)> credit;
    // Writes the store's record into the settings.
    std::function<void()> save = {};
};

// Sells items for real money through an app store. Each derived class in StoreAdapters.h handles one store. Its
// `Purchase`, `QueryInventory` and `Consume` must call back exactly once, even if the store answers twice or never.
class InAppManager
{
public:
    using Failed = StoreBilling::Failed;
    using Found = Handler<const std::optional<PaidPurchase>&>;

    virtual ~InAppManager() = default;

    // Called each time the shop's table has been read.
    virtual void Initialize() {}
    virtual bool Sells(const ShopItemCashData&) const { return true; }
    virtual bool CanMakePayments() { return true; }

    // Asks the store which of these products it sells, and writes its prices into the shop's table.
    virtual void RequestProductData(const std::vector<std::string>& productIDs, Handler<> onKnown, Failed onFailed);
    // Even if a purchase has failed, it may turn out to be paid for. Then `Reported` is raised.
    virtual void Purchase(const ShopItemCashData& product, const std::string& payload,
                          Handler<const PaidPurchase&> onPaid, Failed onFailed);
    // Finds a paid purchase that isn't settled yet (see `m_Settled`), if there is one. If the store still lists a
    // settled purchase, consumes it again.
    virtual void QueryInventory(Found onFound, Failed onFailed);
    void Credit(const PaidPurchase& purchase, NetCallBack callBack);
    // Tells the store that a purchase is settled. If that fails, the game tries again later.
    virtual void Consume(const std::string& key, Handler<> done, Failed failed);

    // Whether the store is ready. Only then can the purchase from `LoadPurchaseData` be sent to the game server again.
    virtual bool IsInitialized() const { return true; }
    // The purchase that is saved in the settings. Empty if there is none, or if the server wouldn't accept it any more.
    virtual std::optional<PaidPurchase> LoadPurchaseData() const { return std::nullopt; }

    // Raises `Reported` for one paid purchase that isn't consumed yet and isn't in `m_Credited`. The next one follows
    // after `Consume`.
    void ReportPending();
    // Raised for a paid purchase, except for the one that the player is waiting for.
    Event<const PaidPurchase&> Reported;

protected:
    static StoreBilling& Billing() { return App().Single<StoreBilling>(); }

    // Empty if the record doesn't show a payment.
    virtual std::optional<PaidPurchase> Read(const StorePurchase&) const { return std::nullopt; }
    virtual std::optional<PaidPurchase> ReadPending(const StorePurchase& purchase) const { return Read(purchase); }
    virtual std::string FailureText(const std::string& productID, const PurchaseResult& result) const;
    // The timeout for a payment, in seconds. On a phone, the time on the store's screen doesn't count, since the game
    // is paused meanwhile.
    virtual float PaymentSeconds() const { return 60; }
    bool IsKnown(const std::string& productID) const { return std::ranges::count(m_Products, productID) > 0; }

private:
    void Report(const std::optional<PaidPurchase>& purchase);
    bool IsNew(const std::optional<PaidPurchase>& purchase) const;
    bool IsSettled(const std::optional<PaidPurchase>& purchase) const;

    std::vector<std::string> m_Products;
    // The keys of the purchases that the server was asked to credit. Cleared when a new purchase begins. `Reported`
    // isn't raised for these keys, even if the store answers twice or still lists a consumed purchase.
    std::set<std::string> m_Credited;
    // The keys of the purchases that the server has credited, or has found to be unpaid.
    std::set<std::string> m_Settled;
};

// The manager for this build's app store. If the build has none, every purchase fails.
InAppManager& InAppMgr();
