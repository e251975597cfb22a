#pragma once
// The results of buying in the shop. An item for real money takes three requests: one before the payment, one that
// reports the payment, and one that claims the item.

#include "Project/Network/Http/CommonCBData.h"
#include "Project/Network/Http/Protocol/StorePurchases.h"

struct ItemUsingData;
struct ShopItemData;
struct UserQuestData;

struct BuyCBData : CommonCBData
{
    int BuyItemResCode = 0;
};

// ---- Buying shop items

struct BuyShopItemListCBData : BuyCBData
{
    enum Code : int
    {
        BUY_SUCCESS = 0,
        BUY_FAIL_INVALID = 1,
        BUY_FAIL_PAYMENT = 2
    };
};

struct BuyShopItemCBData : BuyCBData
{
    enum Code : int
    {
        BUY_SUCCESS = 0,
        BUY_FAIL_INVALID = 1,
        BUY_FAIL_PAYMENT = 2,
        BUY_FAIL_SHIELD = 3, // the holding's troops are scouting or attacking
        BUY_INVALID_TERRNAME = 4,
        BUY_INVALID_INPUT = 5,
        BUY_INVALID_NICKNAME = 6, // the name is taken
        BUY_FAIL_OVER = 7,
        BUY_FAIL_BEGINNER = 8,
        BUY_FAIL_PREMIUMQUEST = 9,
        BUY_FAIL_RESTRICTSHIELD = 10 // too soon after the player gave up a shield
    };

    // The item in use, and the quest that it has started. Either may be null.
    Ptr<::ItemUsingData> ItemUsingData;
    Ptr<UserQuestData> userQuestData;
};

// The result codes that BuyShopItemPackageCBData and BuyShopItemHeroCBData share.
struct ClaimCBData : BuyCBData
{
    enum Code : int
    {
        BUY_SUCCESS = 0,
        BUY_FAIL_INVALID = 1,
        BUY_FAIL_PAYMENT = 2,
        BUY_FAIL_SHIELD = 3,
        BUY_FAIL_ALREADY = 4,
        BUY_FAIL_RESTRICTSHIELD = 5
    };
};

struct BuyShopItemPackageCBData : ClaimCBData
{
    // The IDs of the shop items that the package contained.
    std::vector<int> BuyItemList;
};

struct BuyShopItemHeroCBData : ClaimCBData
{
    Ptr<::ShopItemData> ShopItemData;
    Ptr<::ItemUsingData> ItemUsingData;
    Ptr<UserQuestData> userQuestData;
    // The ID of the hero that the item has brought, or -1.
    int HeroID = -1;
};

// ---- Payments through app stores

struct InAppPayloadCBData : CommonCBData
{
    std::string Payload;
    int BuyDiamondCount = 0;
    // The item is paid for already, and only waits to be claimed.
    bool IsBuyItem = false;
};

// The result of the request that reports a payment in an app store. The derived structs also contain what the client
// sent.
struct StoreCreditCBData : BuyCBData
{
    enum Code : int
    {
        BUY_SUCCESS = 0,
        BUY_FAIL_ALREADY = 1,
        BUY_FAIL_INVALID = 2,
        BUY_FAIL_SERVER_ERROR = 3
    };
};

struct BuyGoogleInAppItemCBData : StoreCreditCBData
{
    enum Code : int
    {
        BUY_SUCCESS = 0,
        BUY_FAIL_ALREADY = 1,
        BUY_FAIL_INVALID = 2,
        BUY_FAIL_SERVER_ERROR = 3,
        BUY_FAIL_SUB_EXPIRE = 4,
        BUY_FAIL_SUB_ALREADY = 5
    };

    GooglePurchaseData PurchaseData;
};

struct BuyFacebookInAppItemCBData : StoreCreditCBData
{
    FBPurchaseData PurchaseData;
};

struct BuyAppleInAppItemCBData : StoreCreditCBData
{
    AppleTransactionData TransactionData;
};

struct BuyOneInAppItemCBData : StoreCreditCBData
{
    std::string ProductId;
};

struct BuyAmazonInAppItemCBData : StoreCreditCBData
{
    AmazonIapData PurchaseData;
};
