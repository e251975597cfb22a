#include "LocalServer/Acts/Wealth.h"

#include "LocalServer/Acts/Heroes.h"
#include "LocalServer/Acts/Tidings.h"
#include "LocalServer/Formulas/Economy.h"
#include "LocalServer/Formulas/Society.h"

#include <algorithm>

namespace LocalServer
{
namespace
{
// The client stores each amount in the purse as a 32-bit number.
constexpr int64_t FULLEST_PURSE = INT32_MAX;

bool IsInPurse(Resource resource)
{
    using enum Resource;
    return resource == Diamond || resource == Reputation || resource == VIPPoint ||
           (resource >= Water && resource <= Earth);
}

// Adds the growth since `Stock::Time` to `Stock::Count`, and sets `Stock::Time` to the present time.
Stock& Rebase(const Seat& seat, Resource resource)
{
    Stock& stock = seat.holding.Stocks.at(resource);
    stock.Count = AmountOf(seat, resource);
    stock.Time = std::max(stock.Time, seat.now);
    return stock;
}

int ShopItemOf(const Book& book, ShopItemType type)
{
    for (const auto& [id, row] : book.shop)
        if (row.ItemType == type)
            return id;
    throw JsonError("the shop has no " + NameOf(type));
}

Boost& BoostOf(const Seat& seat, int shopItemID, const ShopRow& row)
{
    auto& boosts = row.ItemRange == ShopItemRangeType::CurrTerritory ? seat.holding.Boosts : seat.lord.Boosts;
    for (auto& [id, boost] : boosts)
        if (boost.ShopItemID == shopItemID)
            return boost;
    return boosts[seat.NewID()] = {.ShopItemID = shopItemID, .Term = {.Start = seat.now}};
}

void Stow(const Seat& seat, std::vector<Item>& items, ItemStoreType store, int itemID, int64_t count)
{
    const bool stacks = !IsEquipment(seat.book, itemID);
    const auto stack = stacks ? std::ranges::find(items, itemID, &Item::ItemID) : items.end();
    if (stack != items.end() && count > 0)
        stack->Count = int(std::min(stack->Count + count, FULLEST_PURSE));
    else
        for (const int size = stacks ? int(std::min(count, FULLEST_PURSE)) : 1; count > 0; count -= size)
            items.push_back(
                {.ID = seat.NewID(), .ItemID = itemID, .Count = size, .Store = store, .Slot = FreeSlot(items, store)});
}
} // namespace

bool CanPay(const Seat& seat, const Price& price)
{
    if (std::ranges::any_of(price, [](const auto& part) { return part.second < 0; }))
        throw BadRequest("a price below nothing");
    return std::ranges::all_of(price,
                               [&](const auto& part) { return AmountOf(seat, part.first) >= double(part.second); });
}

bool Pay(const Seat& seat, const Price& price)
{
    if (!CanPay(seat, price))
        return false;
    for (const auto& [resource, count] : price)
        Grant(seat, resource, double(-count));
    return true;
}

bool PayDiamonds(const Seat& seat, int64_t count)
{
    return Pay(seat, {{Resource::Diamond, count}});
}

void Grant(const Seat& seat, Resource resource, double amount)
{
    if (amount == 0)
        return;
    if (IsInPurse(resource))
    {
        const int64_t title = ReputationTitle(seat.book, seat.lord);
        const double least = resource == Resource::Reputation ? -FULLEST_PURSE : 0;
        seat.lord.Purse[resource] =
            int64_t(std::clamp(AmountOf(seat, resource) + amount, least, double(FULLEST_PURSE)));
        // The client can't compute the lord's new title. So make it ask the server.
        if (ReputationTitle(seat.book, seat.lord) != title)
            Alert(seat, seat.lord.ID);
    }
    else if (seat.holding.Stocks.contains(resource))
    {
        Stock& stock = Rebase(seat, resource);
        stock.Count = std::max(0.0, stock.Count + amount);
    }
}

void Grant(const Seat& seat, const Reward& reward)
{
    // An army base can only store food, and only for its owner. Everything else goes to the lord's primary town.
    if (seat.holding.IsArmyBase() && (seat.IsGuest() || reward.RewardType != Resource::Food))
    {
        // The lord's client may add the reward to the army base, which is wrong. So make the client read the real
        // amounts from the server.
        Alert(seat, seat.lord.ID);
        return Grant(AtHome(seat, seat.lord), reward);
    }
    const int64_t count = reward.RewardCount;
    switch (reward.RewardType)
    {
    case Resource::ArmUnit: return AddUnits(seat.holding.Units, reward.RewardTarget, count);
    case Resource::HeroItem: return GrantItem(seat, reward.RewardTarget, count);
    case Resource::TempleFreeUpdate:
        return GrantBoost(seat, ShopItemOf(seat.book, ShopItemType::TempleHeroFreeUpdate), count);
    case Resource::TakeHeroCard:
        Hire(seat, reward.RewardTarget, SectionOf(Get(seat.book.heroes, reward.RewardTarget)));
        return;
    default: return Grant(seat, reward.RewardType, double(count));
    }
}

void Grant(const Seat& seat, const std::vector<Reward>& rewards)
{
    for (const Reward& reward : rewards)
        Grant(seat, reward);
}

bool IsEquipment(const Book& book, int itemID)
{
    return Get(book.items, itemID).ItemCategory == ItemCategory::Equipment;
}

void GrantItem(const Seat& seat, int itemID, int64_t count)
{
    const Seat store = WarehouseLimit(seat) > 0 ? seat : AtHome(seat, seat.lord);
    Stow(store, store.holding.Items, ItemStoreType::Storage, itemID, count);
}

bool PackItem(const Seat& seat, Hero& hero, int itemID)
{
    const bool hasRoom = std::ranges::count(hero.Items, ItemStoreType::Inventory, &Item::Store) < BAG_SLOTS;
    if (hasRoom)
        Stow(seat, hero.Items, ItemStoreType::Inventory, itemID, 1);
    return hasRoom;
}

bool TakeItem(const Seat& seat, int itemID, int64_t count)
{
    std::vector<Item> left = seat.holding.Items;
    for (Item& item : left)
        if (item.ItemID == itemID && count > 0)
        {
            const int taken = int(std::min<int64_t>(count, item.Count));
            item.Count -= taken;
            count -= taken;
        }
    if (count != 0)
        return false;
    std::erase_if(left, [](const Item& item) { return item.Count == 0; });
    seat.holding.Items = std::move(left);
    return true;
}

int FreeSlot(const std::vector<Item>& items, ItemStoreType store)
{
    int slot = 0;
    while (std::ranges::any_of(items, [&](const Item& item) { return item.Store == store && item.Slot == slot; }))
        ++slot;
    return slot;
}

void FillFreeSlots(const Seat& seat)
{
    const int slots = WarehouseLimit(seat);
    for (Item& item : seat.holding.Items)
        if (item.Slot >= slots)
            if (const int slot = FreeSlot(seat.holding.Items, item.Store); slot < slots)
                item.Slot = slot;
}

void GrantBoost(const Seat& seat, int shopItemID, int64_t times)
{
    if (seat.holding.IsArmyBase())
        return GrantBoost(Boosted(seat), shopItemID, times);
    const ShopRow& row = Get(seat.book.shop, shopItemID);
    Boost& boost = BoostOf(seat, shopItemID, row);
    if (row.DurationTime == 0)
    {
        boost.Count = std::max(0.0, boost.Count + row.ItemCount * double(times));
        return;
    }
    // The boost and the shield must end at the same time, since the client shows the boost's time for both.
    const bool isShield = row.ItemType == ShopItemType::TerritoryProtection;
    if (isShield && seat.holding.Shield.IsRunning)
        boost.Term = seat.holding.Shield;
    boost.Count = row.ItemCount;
    boost.Term = Task::From(boost.Term.Start, boost.Term.Seconds + row.DurationTime * times);
    if (isShield)
        seat.holding.Shield = boost.Term;
}

void DropShieldItem(Holding& holding, const Book& book)
{
    std::erase_if(holding.Boosts, [&](const auto& boost)
                  { return book.shop.at(boost.second.ShopItemID).ItemType == ShopItemType::TerritoryProtection; });
}

void RenewRates(const Seat& seat)
{
    for (auto& [resource, stock] : seat.holding.Stocks)
    {
        const double rate = RateOf(seat, resource);
        const double capacity = CapacityOf(seat, resource);
        if (rate == stock.Rate && capacity == stock.Capacity)
            continue;
        Rebase(seat, resource);
        stock.Rate = rate;
        stock.Capacity = capacity;
    }
}

void RenewRates(const Moment& moment, const Lord& lord)
{
    for (Holding* holding : moment.realm.HoldingsOf(lord))
        RenewRates(moment.At(*holding));
}

void RenewRates(const Moment& moment, const Guild& guild)
{
    for (Holding* holding : HoldingsOf(moment, guild))
        RenewRates(moment.At(*holding));
}
} // namespace LocalServer
