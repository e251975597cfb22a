// Functions that change stocks, purses, items and boosts.
#pragma once

#include "LocalServer/Turn.h"

namespace LocalServer
{
bool CanPay(const Seat& seat, const Price& price);
// Takes the whole price, or returns false and takes nothing. Throws BadRequest for a negative amount.
[[nodiscard]] bool Pay(const Seat& seat, const Price& price);
[[nodiscard]] bool PayDiamonds(const Seat& seat, int64_t count);

// Adds exactly this amount, even beyond the storage's capacity, since the client does the same. A negative amount is
// taken away, but nothing falls below 0 except reputation.
void Grant(const Seat& seat, Resource resource, double amount);
// Gives a reward to a lord: resources, units, items, heroes or temple refreshes. Ignores rewards for the whole guild or
// the whole world.
void Grant(const Seat& seat, const Reward& reward);
void Grant(const Seat& seat, const std::vector<Reward>& rewards);
// Whether only a town can take this reward. A shrine has no warehouse, no trading post and no academy.
constexpr bool NeedsTown(Resource reward)
{
    using enum Resource;
    return reward == HeroItem || reward == TradeGoods || reward == HeroDrillCard;
}

// Whether an item is a piece of equipment. All other items are stacked.
bool IsEquipment(const Book& book, int itemID);
// Puts items into the warehouse, even if it is full, so that no reward is lost. If this holding has no warehouse, they
// go to the lord's primary town.
void GrantItem(const Seat& seat, int itemID, int64_t count = 1);
inline constexpr int BAG_SLOTS = 10;
// Puts an item into the hero's bag. Returns false if the bag is full.
bool PackItem(const Seat& seat, Hero& hero, int itemID);
// Takes items out of the warehouse. If there are too few, it takes none and returns false.
[[nodiscard]] bool TakeItem(const Seat& seat, int itemID, int64_t count = 1);
// The lowest slot of this store that none of these items occupies.
int FreeSlot(const std::vector<Item>& items, ItemStoreType store);
// Moves items that lie beyond the last slot of the warehouse, where the player can't see them, into free slots. Only
// WriteItems calls this.
void FillFreeSlots(const Seat& seat);

// Starts the boost that a shop item gives, or extends it if it is active already. A shield item also starts the
// holding's shield.
void GrantBoost(const Seat& seat, int shopItemID, int64_t times = 1);
// Call this when the holding gives up its shield. Otherwise the shop would still show the shield item as in use.
void DropShieldItem(Holding& holding, const Book& book);

// Updates how fast the holding's resources grow, and how much of them it can store. `WriteResources` does this too, so
// call it only where the reply doesn't contain the resources, for instance when a boost ends, for a guild's bonus, or
// after a purchase for another town.
void RenewRates(const Seat& seat);
// These two update all holdings of the lord, or of all members of the guild.
void RenewRates(const Moment& moment, const Lord& lord);
void RenewRates(const Moment& moment, const Guild& guild);
} // namespace LocalServer
