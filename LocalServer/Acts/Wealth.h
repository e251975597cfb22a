// The ways in which stocks, purse, items and boosts change.
#pragma once

#include "LocalServer/Turn.h"

namespace LocalServer
{
bool CanPay(const Seat& seat, const Price& price);
// All or nothing. A negative amount is a BadRequest.
[[nodiscard]] bool Pay(const Seat& seat, const Price& price);
[[nodiscard]] bool PayDiamonds(const Seat& seat, int64_t count);

// Exactly this amount, even above the storage, since the client adds it too. A negative one takes away, down to 0; only
// reputation goes below.
void Grant(const Seat& seat, Resource resource, double amount);
// Also units, items, heroes and temple refreshes. What goes to a guild or an army base is left to their rules.
void Grant(const Seat& seat, const Reward& reward);
void Grant(const Seat& seat, const std::vector<Reward>& rewards);
// A palace has neither a warehouse nor a trade post, and trains nobody.
constexpr bool NeedsTown(Resource reward)
{
    using enum Resource;
    return reward == HeroItem || reward == TradeGoods || reward == HeroDrillCard;
}

// All else stacks.
bool IsEquipment(const Book& book, int itemID);
// Into the warehouse, also a full one: a reward is never lost. Where there is none, into that of the main town.
void GrantItem(const Seat& seat, int itemID, int64_t count = 1);
// Into what a hero carries, while there is room.
inline constexpr int BAG_SLOTS = 10;
bool PackItem(const Seat& seat, Hero& hero, int itemID);
// Out of the warehouse; all or nothing.
[[nodiscard]] bool TakeItem(const Seat& seat, int itemID, int64_t count = 1);
// The lowest that none of these items has in this store.
int FreeSlot(const std::vector<Item>& items, ItemStoreType store);
// The player doesn't see what lies beyond the warehouse's slots. It takes those that are free.
// Only WriteItems calls it.
void FillFreeSlots(const Seat& seat);

// Starts a shop item, or makes it last longer; one without a term counts once more. A shield is raised with it. From an
// army base it goes to the lord's main town.
void GrantBoost(const Seat& seat, int shopItemID, int64_t times = 1);
// For when its shield is given up: the shop shows the item as in use for as long as it is there.
void DropShieldItem(Holding& holding, const Book& book);

// Takes over the rates and capacities that the effects give now. Only WriteResources calls it, a purchase for another
// town, and what else may begin or end while the lord is away: boosts, and whatever his guild adds. Until then, what
// the client was told holds.
void RenewRates(const Seat& seat);
// In all his holdings, and in those of all members.
void RenewRates(const Moment& moment, const Lord& lord);
void RenewRates(const Moment& moment, const Guild& guild);
} // namespace LocalServer
