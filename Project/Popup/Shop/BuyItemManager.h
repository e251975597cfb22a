#pragma once
// Buys what the shop sells, for diamonds or for real money.
//
// An item for diamonds is bought with one request, after the player has answered the questions about it. Items for
// money are paid for in the device's store. Such a purchase is kept in the settings until the server has credited it,
// and only then consumed in the store. So if a purchase is interrupted, the settings or the store still know of it.

#include "Engine/Core/Ptr.h"
#include "Project/Data/GLEnum/Popups.h"
#include "Project/Global/Reply.h"
#include "Project/Network/Http/Protocol/Shop.h"

class TerritoryData;
struct IShopItemData;
struct ShopItemCashData;
struct ShopItemData;

namespace BuyItemManager
{
// Switches the shop to another tab. Empty if the shop isn't open.
using TabMover = Handler<GLEnum::ShopItemTabType>;

void RequestBuyItem(const Ptr<IShopItemData>& item, const Ptr<TerritoryData>& holding, TabMover moveTab = {});

// The products for real money that the shop lists and the device's store sells.
std::vector<Ptr<ShopItemCashData>> GetShopItemCashList();
// Looks for a purchase that was paid for but never credited, in the settings or else in the store. Offers to credit it.
void CheckCashItem();

// ---- Checking whether a barrier can be raised

// Whether the current holding may raise a barrier now. If not, the player is told why.
bool CheckBarrier();

// ---- Alerts when the server refuses a purchase

// The callback for BuyShopItem, with an alert for every refusal. The caller adds what happens on success.
Reply<BuyShopItemCBData> BuyShopItemReply();

// ---- Orders and payments, shared by BuyItemManager.cpp and BuyItemManager.Stores.cpp

// One purchase. Callbacks keep a copy of it, so that another tap can't change what is being bought.
struct Order
{
    // Null if the player buys diamonds.
    Ptr<ShopItemData> item;
    // The store's product; null unless the purchase costs money.
    Ptr<ShopItemCashData> product;
    Ptr<TerritoryData> holding;
    TabMover moveTab;
    // Whether the server had credited this payment before, in an earlier attempt. Then the item may have been delivered
    // too.
    bool wasCredited = false;
};

void RequestBuyCashItem(const Order& order);
// Gives the player an item that is paid for. If the purchase is still saved in the settings, asks the server to credit
// it first.
void Claim(const Order& order);
// Like `Claim`, for a payment that the server has already credited.
void Deliver(const Order& order);
} // namespace BuyItemManager
