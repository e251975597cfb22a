#pragma once
// Every button that buys something in the shop ends up here.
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
// Switches the shop to another tab. An empty callback means that the shop isn't open: then a player who lacks diamonds
// is asked whether to open it.
using TabMover = Handler<GLEnum::ShopItemTabType>;

void RequestBuyItem(const Ptr<IShopItemData>& item, const Ptr<TerritoryData>& holding, TabMover moveTab = {});

// The products for real money that the device's store sells.
std::vector<Ptr<ShopItemCashData>> GetShopItemCashList();
// Looks for a purchase that was paid for but never credited, in the settings or else in the store. Offers to credit it.
void CheckCashItem();

// ---- For the screens that send BuyShopItem themselves

// Whether the current holding may raise a barrier now. If not, the player is told why.
bool CheckBarrier();
// The callback for BuyShopItem, with an alert for every refusal. The caller adds what happens on success.
Reply<BuyShopItemCBData> BuyShopItemReply();

// ---- Between its two sources

// One purchase. All its questions and requests get a copy, so that no second tap can change what is being bought.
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
// Gives the player an item that the holding lists as paid for. If the purchase still waits in the settings, it is
// credited first.
void Claim(const Order& order);
// Requests the delivery of an item that the server has credited.
void Deliver(const Order& order);
} // namespace BuyItemManager
