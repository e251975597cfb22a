// The store through which players pay. Here there is none: no products, nothing pending, and a purchase fails.
#pragma once

#include "Engine/Device/Service.h"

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
    // The store's own record, which the game server checks.
    std::string receipt;
};

struct PurchaseResult
{
    bool success = false;
    std::string error;
    StorePurchase purchase;
};

class StoreBilling
{
public:
    virtual ~StoreBilling() = default;

    virtual bool CanPay() const { return false; }

    // Answers with those of the products that the store sells.
    virtual void QueryProducts(const std::vector<std::string>& /*productIDs*/,
                               Handler<const std::vector<StoreProduct>&> done)
    {
        AnswerLater(done, std::vector<StoreProduct>());
    }

    virtual void Purchase(const std::string& /*productID*/, const std::string& /*payload*/,
                          Handler<const PurchaseResult&> done)
    {
        AnswerLater(done, PurchaseResult{.error = SERVICE_UNAVAILABLE});
    }

    // A purchase is pending from its payment until it is consumed.
    virtual void QueryPending(Handler<const std::vector<StorePurchase>&> done)
    {
        AnswerLater(done, std::vector<StorePurchase>());
    }

    // Tells the store that the game server has credited the purchase.
    virtual void Consume(const std::string& /*token*/, Handler<bool> done) { AnswerLater(done, false); }
};
