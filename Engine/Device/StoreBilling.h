// The store through which players pay. Here there is none: no products, nothing pending, and a purchase fails.
#pragma once

#include "Engine/Device/Service.h"

// What the game has to sell.
struct StoreOffer
{
    std::string productID;
    // It is used up, and can be bought again. Any other is the player's for good.
    bool isConsumable = true;
};

// What the store makes of it.
struct StoreProduct
{
    std::string productID;
    // In the player's currency, ready to show.
    std::string price;
};

struct StorePurchase
{
    std::string productID;
    // Names this purchase to the store.
    std::string token;
    // The store's own record as JSON, which the game server checks.
    std::string receipt;
};

// What the store is asked to sell.
struct StoreOrder
{
    std::string productID;
    // From the game server, which finds it again in the receipt.
    std::string payload;
    // For the stores that don't know it themselves.
    std::string productName = {};
};

struct PurchaseResult
{
    bool success = false;
    std::string error;
    // 0 from the stores that number no errors.
    int errorCode = 0;
    StorePurchase purchase;
};

class StoreBilling
{
public:
    // Takes the store's error text.
    using Failed = Handler<std::string>;

    virtual ~StoreBilling() = default;

    // For the stores that know the game by an ID of their own.
    virtual void Start(const std::string& /*appID*/) {}
    virtual bool CanPay() const { return false; }
    // The "file://" address of the one receipt in which the App Store keeps all purchases.
    virtual std::string ReceiptLocation() const { return {}; }

    // Answers with those of the products that the store sells.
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

    // Whether the store holds a receipt for the product.
    virtual bool HasReceipt(const std::string& /*productID*/) const { return false; }
    // Brings what the player owns for good to a new device. Answers whether that went well.
    virtual void Restore(Handler<bool> done) { AnswerLater(done, false); }
    // Of the store's own plug-in.
    virtual void EnableLogging(bool /*enable*/) {}
};
