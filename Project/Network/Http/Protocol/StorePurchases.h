#pragma once
// What each store reports about a purchase, mostly with the store's own field names. The game server checks this record
// before it credits the purchase; until then the record is kept in the settings.

#include "Engine/Data/JsonRecord.h"

NAMED_ENUM(GooglePurchaseState, Purchased, Canceled, Refunded);

struct GooglePurchaseData
{
    std::string packageName;
    std::string orderId;
    std::string productId;
    std::string developerPayload;
    int64_t purchaseTime = 0;
    GooglePurchaseState purchaseState{};
    std::string purchaseToken;
    JSON_FIELDS(packageName, orderId, productId, developerPayload, purchaseTime, purchaseState, purchaseToken)
};

struct FBPurchaseData
{
    std::string payment_id;
    std::string product_id;
    std::string purchase_time;
    std::string purchase_token;
    std::string signed_request;
    std::string developer_payload;
    bool cancelled = false;
    JSON_FIELDS(payment_id, product_id, purchase_time, purchase_token, signed_request, developer_payload, cancelled)
};

NAMED_ENUM(AppleTransactionState, Purchasing, Purchased, Failed, Restored, Deferred);

struct AppleTransactionData
{
    std::string transactionIdentifier;
    std::string productIdentifier;
    AppleTransactionState transactionState{};
    JSON_FIELDS(transactionIdentifier, productIdentifier, transactionState)
};

// `One` is the name of an app store.
struct OnePurchaseData
{
    std::string txid;
    std::string receipt;
    JSON_FIELDS(txid, receipt)
};

struct OneVerifyReceipt
{
    std::string product_id;
    // The payload that the game sent with the purchase.
    std::string tid;
    double charge_amount = 0;
    std::string log_time;
    JSON_FIELDS(product_id, tid, charge_amount, log_time)
};

// A product in the ONE store's inventory: the player has bought it, but it was never consumed.
struct OneProductData
{
    std::string id;
    double price = 0;
    std::string startDate;
};

struct AmazonIapData
{
    std::string m_UserId;
    std::string m_ReceiptId;
    std::string m_Sku;
    int64_t m_PurchaseDate = 0;
    // Whether the store has issued a receipt.
    bool m_AlreadyPurchase = false;
    JSON_FIELDS(m_UserId, m_ReceiptId, m_Sku, m_PurchaseDate, m_AlreadyPurchase)
};
