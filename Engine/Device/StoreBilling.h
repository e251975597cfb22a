// The app store through which players pay. The default implementation has no products and no pending purchases, and
// every purchase fails.
#pragma once

#include "Engine/Device/Service.h"

// A product that the game wants to sell.
struct StoreOffer
{
    std::string productID;
    // A consumable product is used up, and can be bought again. Any other product is bought once and kept for good.
    bool isConsumable = true;
};

struct StoreProduct
{
    std::string productID;
    // In the player's currency, ready to show.
    std::string price;
};

struct StorePurchase
{
    std::string productID;
    // The store's ID of this purchase.
    std::string token;
    // The store's own record as JSON, which the game server checks.
    std::string receipt;
};

// A purchase that the game asks the store for.
struct StoreOrder
{
    std::string productID;
    // Comes from the game server. The store puts it into the receipt, where the server checks it.
    std::string payload;
    // Only for stores that don't know the names of the products.
    std::string productName = {};
};

struct PurchaseResult
{
    bool success = false;
    std::string error;
    // 0 if the store has no error numbers.
    int errorCode = 0;
    StorePurchase purchase;
};

class StoreBilling
{
public:
    // Takes the store's error text.
    using Failed = Handler<std::string>;

    virtual ~StoreBilling() = default;

    // `appID` is the ID that the store has given the game. Some stores need none.
    virtual void Start(const std::string& /*appID*/) {}
    virtual bool CanPay() const { return false; }
    // The "file://" address of the one receipt in which the App Store keeps all purchases.
    virtual std::string ReceiptLocation() const { return {}; }

    // Asks the store for the prices of these products. Products that the store doesn't know are left out.
    virtual void QueryProducts(const std::vector<StoreOffer>& /*offers*/,
                               Handler<const std::vector<StoreProduct>&> /*done*/, Failed failed)
    {
        AnswerLater(failed, std::string(SERVICE_UNAVAILABLE));
    }

    virtual void Purchase(const StoreOrder& /*order*/, Handler<const PurchaseResult&> done)
    {
        AnswerLater(done, PurchaseResult{.error = SERVICE_UNAVAILABLE});
    }

    // A purchase is pending from its payment until it is consumed.
    virtual void QueryPending(Handler<const std::vector<StorePurchase>&> done, Failed /*failed*/)
    {
        AnswerLater(done, std::vector<StorePurchase>());
    }

    // Tells the store that the game server has credited the purchase.
    virtual void Consume(const std::string& /*token*/, Handler<> /*done*/, Failed failed)
    {
        AnswerLater(failed, std::string(SERVICE_UNAVAILABLE));
    }

    virtual bool HasReceipt(const std::string& /*productID*/) const { return false; }
    // Restores permanent purchases, for example on a new device. `done` gets whether that succeeded.
    virtual void Restore(Handler<bool> done) { AnswerLater(done, false); }
    // Switches the log of the store's plug-in on or off.
    virtual void EnableLogging(bool /*enable*/) {}
};
