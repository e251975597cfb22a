#pragma once
// Every buy button ends here.
//
// What costs diamonds is one request, after the questions that its kind asks for. What costs money is paid in the
// store, kept in the settings until the server has credited it, and only then consumed in the store: so wherever that
// is cut off, one of the two still knows of it.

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
// Turns the shop to another tab. Without one, a player who lacks diamonds is offered the shop.
using TabMover = Handler<GLEnum::ShopItemTabType>;

void RequestBuyItem(const Ptr<IShopItemData>& item, const Ptr<TerritoryData>& holding, TabMover moveTab = {});

// The listed products that the store sells.
std::vector<Ptr<ShopItemCashData>> GetShopItemCashList();
// Offers what was paid and never credited, from the settings or else from the store's inventory.
void CheckCashItem();

// ---- For the screens that send BuyShopItem themselves

// Whether the current holding may raise a barrier now. If not, the player is told why.
bool CheckBarrier();
// With every refusal told; the caller adds what follows a success.
Reply<BuyShopItemCBData> BuyShopItemReply();

// ---- Between its two sources

// One purchase. It travels with its questions and requests, so that no second tap can change what is being bought.
struct Order
{
    // None for diamonds.
    Ptr<ShopItemData> item;
    // None unless it costs money.
    Ptr<ShopItemCashData> product;
    Ptr<TerritoryData> holding;
    TabMover moveTab;
    // Its payment is known to the server from before. Then it may have been delivered too.
    bool wasCredited = false;
};

void RequestBuyCashItem(const Order& order);
// An item that is listed as paid for. If its purchase still waits in the settings, that is settled with it.
void Claim(const Order& order);
// Asks the server for what it has credited.
void Deliver(const Order& order);
} // namespace BuyItemManager
