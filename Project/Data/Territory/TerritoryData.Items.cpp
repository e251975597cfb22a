#include "Project/Data/Territory/TerritoryData.h"

#include "Engine/Core/Numbers.h"
#include "Project/Data/Edit.h"
#include "Project/Data/Hero/HeroNews.h"
#include "Project/Data/Hero/TerritoryHeroData.h"
#include "Project/Data/Item/HeroItemData.h"
#include "Project/Data/Territory/ItemMoves.h"
#include "Project/Global/Managers/Network/HttpNetworkManager.h"
#include "Project/Global/SNConst.h"

using namespace GLEnum;
using enum ItemStoreType;

namespace
{
using Item = TerritoryData::Item;
using ItemList = TerritoryData::ItemList;
using ItemLayout = TerritoryData::ItemLayout;
using Hero = TerritoryData::Hero;

ItemMoves::Moves PendingMoves(const TerritoryData& holding, Hero hero)
{
    const Ptr<ItemMoves> moves = holding.m_ItemMovesDict.Get(hero ? hero->m_HiredID : -1);
    return moves ? moves->Pending() : ItemMoves::Moves();
}

// The items that this store has on the server, without the pending moves.
ItemList Residents(const TerritoryData& holding, Hero hero, ItemStoreType store)
{
    const auto asItems = [](const auto& entries) { return ItemList(entries.begin(), entries.end()); };
    if (store == Storage)
        return asItems(holding.m_ItemStorageDataDict.Values());
    if (hero && store == Inventory)
        return asItems(hero->m_InvenDataList);
    if (hero && store == Equiped)
        return asItems(hero->GetEquipItemDataList());
    return {};
}

// Returns the store where the item will be after the pending moves. The parts of a divided stack have the same ID, but
// can be in different stores. So only a move out of this item's store counts.
ItemStoreType StoreAfter(const ItemMoves::Moves& moves, const Item& item)
{
    const Ptr<HeroTransItemData> move = FirstWith(moves, &HeroTransItemData::m_ItemGainedID, item.m_ItemGainedID);
    return move && move->m_TransStoreType == item.m_ItemStoreType ? move->m_TargetStoreType : item.m_ItemStoreType;
}

// Returns the items that this store will have after the pending moves. Items that arrive come first. Also sets the slot
// where each item is shown.
ItemList AfterMoves(const TerritoryData& holding, Hero hero, ItemStoreType store)
{
    ItemList view;
    const ItemMoves::Moves moves = hero ? PendingMoves(holding, hero) : ItemMoves::Moves();
    const auto show = [&](const Edit<Item>& item, int slotID)
    {
        if (!item || !(item->m_ItemGainedData = holding.GetItemGainedData(item->m_ItemGainedID)))
            return;
        item->m_CurItemStoreType = StoreAfter(moves, *item);
        item->m_CurSlotID = slotID;
        view.push_back(item);
    };
    std::vector<int64_t> moved;
    for (const Ptr<HeroTransItemData>& move : moves)
    {
        if (move->m_TransStoreType == store)
            moved.push_back(move->m_ItemGainedID);
        if (move->m_TargetStoreType == store)
            show(holding.GetCurrectHeroItemData(hero, move->m_TransStoreType, move->m_ItemGainedID),
                 move->m_TargetSlotID);
    }
    for (const Ptr<Item>& item : Residents(holding, hero, store))
        if (std::ranges::count(moved, item->m_ItemGainedID) == 0)
            show(item, item->m_SlotID);
    return view;
}

ItemList BySlot(ItemList items)
{
    StableSort(items, [](const Ptr<Item>& a, const Ptr<Item>& b) { return Compare(a->m_CurSlotID, b->m_CurSlotID); });
    return items;
}

ItemLayout BySlot(ItemLayout layout)
{
    StableSort(layout, [](const HeroTransItemInfoData& a, const HeroTransItemInfoData& b) { return a.CompareTo(b); });
    return layout;
}

// The contents of the inventory or the warehouse after the pending moves. A move may take only a part of a stack.
ItemLayout LayoutAfterMoves(const TerritoryData& holding, Hero hero, ItemStoreType store)
{
    ItemLayout layout;
    const ItemMoves::Moves moves = PendingMoves(holding, hero);
    for (const Ptr<HeroTransItemData>& move : moves)
        if (move->m_TargetStoreType == store && move->m_TransStoreType != store)
            layout.push_back({move->m_ItemGainedID, move->m_TargetSlotID, move->m_ItemCount});

    for (const Ptr<Item>& item : Residents(holding, hero, store))
    {
        const int64_t id = item->m_ItemGainedID;
        const Ptr<HeroTransItemData> move = FirstWith(moves, &HeroTransItemData::m_ItemGainedID, id);
        const bool isMoved = move && move->m_TransStoreType == store;
        if (isMoved && move->m_TargetStoreType == store)
        {
            // Use the present count, since some items of the stack may have been used after the move.
            layout.push_back({id, move->m_TargetSlotID, item->m_ItemCount});
            continue;
        }
        auto entry = std::ranges::find(layout, id, &HeroTransItemInfoData::m_ItemGainedID);
        if (entry == layout.end())
            entry = layout.insert(entry, {id, item->m_SlotID, 0});
        entry->m_ItemCount += item->m_ItemCount - (isMoved ? move->m_ItemCount : 0);
        if (isMoved && entry->m_ItemCount == 0)
            layout.erase(entry);
    }
    return BySlot(std::move(layout));
}

// The inventory or the warehouse after the pending moves. For any other store, the capacity is 0.
struct Shelf
{
    Shelf(const TerritoryData& holding, Hero hero, ItemStoreType store)
    {
        if (store != Storage && !(hero && store == Inventory))
            return;
        items = BySlot(AfterMoves(holding, hero, store));
        capacity = store == Storage ? holding.GetMaxStoageCount() : hero->GetMaxInventoryCount();
    }

    bool HasRoom() const { return std::ssize(items) < capacity; }

    int EmptySlot() const
    {
        for (int slotID = 0; slotID < capacity && std::ssize(items) != capacity; ++slotID)
            if (!FirstWith(items, &Item::m_CurSlotID, slotID))
                return slotID;
        return -1;
    }

    ItemList items;
    int capacity = 0;
};

Ptr<ItemStorageData> StackOfKind(const TerritoryData& holding, int itemID)
{
    for (const auto& [id, stack] : holding.m_ItemStorageDataDict)
        if (const Ptr<ItemGainedData> item = holding.GetItemGainedData(stack->m_ItemGainedID);
            item && item->m_ItemID == itemID)
            return stack;
    return nullptr;
}

// The IDs of the items that the player hasn't looked at yet.
std::vector<int64_t> Unseen(const TerritoryData& holding, Hero hero, std::initializer_list<ItemStoreType> stores)
{
    std::vector<int64_t> unseen;
    for (const ItemStoreType store : stores)
        for (const Ptr<Item>& entry : Residents(holding, hero, store))
            if (const Ptr<ItemGainedData> item = holding.GetItemGainedData(entry->m_ItemGainedID);
                item && !item->m_ItemState)
                unseen.push_back(entry->m_ItemGainedID);
    return unseen;
}
} // namespace

// ---- Items in the warehouse

Ptr<ItemStorageData> TerritoryData::GetTerritoryStorageItemData(int64_t gainedID) const
{
    return FirstWith(m_ItemStorageDataDict.Values(), &Item::m_ItemGainedID, gainedID);
}

int TerritoryData::GetTerritoryStorageItemCount(int itemID) const
{
    const Ptr<ItemStorageData> stack = StackOfKind(*this, itemID);
    return stack ? stack->m_ItemCount : 0;
}

int TerritoryData::AddTerritoryStorageItemCount(int itemID, int count)
{
    const Edit<ItemStorageData> stack = StackOfKind(*this, itemID);
    if (!stack)
        return 0;
    stack->m_ItemCount = std::max(stack->m_ItemCount + count, 0);
    if (stack->m_ItemCount == 0)
        m_ItemStorageDataDict.Remove(stack->m_ID);
    return stack->m_ItemCount;
}

int TerritoryData::GetMaxStoageCount(bool maxCheck) const
{
    return FloorToInt(GetBuffEffectValue(BuffEffectType::PlusTerritoryItemStorageCount)) + maxCheck;
}

// ---- Removing an item from the warehouse or a hero

void TerritoryData::RemoveHeroItemData(const Item& item, TerritoryHeroData* hero)
{
    // Copy these, since `item` may be destroyed when it is removed from its store.
    const int64_t gainedID = item.m_ItemGainedID;
    const ItemStoreType store = item.m_ItemStoreType;
    if (store == Storage)
    {
        if (const Ptr<ItemStorageData> stack = LastOfItem(m_ItemStorageDataDict.Values(), gainedID))
            m_ItemStorageDataDict.Remove(stack->m_ID);
    }
    else if (!hero)
        Log::Warning("TerritoryData::RemoveItemData - " + NameOf(store) + ":TerritoryHeroData is null");
    else if (store == Inventory)
        hero->RemoveInvenItemData(gainedID);
    else
        hero->RemoveEquipItemData(gainedID);
    m_ItemGainedDataDict.Remove(gainedID);
}

// ---- Where items will be after the pending moves

ItemList TerritoryData::GetHeroEquipItemDataList(const TerritoryHeroData& hero) const
{
    ItemList view = AfterMoves(*this, &hero, Equiped);
    // Only a pending move can bring two items into one slot. Keep the first of them.
    for (size_t i = view.size(); m_ItemMovesDict.Contains(hero.m_HiredID) && i-- > 0;)
        if (FirstWith(view, &Item::m_CurSlotID, view[i]->m_CurSlotID) != view[i])
        {
            Log::Warning("TerritoryData::GetHeroEquipItemDataDict:: Equiped Item is Wrong Slot");
            view.erase(view.begin() + i);
        }
    return view;
}

Store<int, Item> TerritoryData::GetHeroEquipItemDataDict(const TerritoryHeroData& hero) const
{
    Store<int, Item> bySlot;
    for (const Ptr<Item>& item : GetHeroEquipItemDataList(hero))
        bySlot.Set(item->m_CurSlotID, item);
    return bySlot;
}

ItemList TerritoryData::GetHeroInventoryItemDataList(const TerritoryHeroData& hero) const
{
    return BySlot(AfterMoves(*this, &hero, Inventory));
}

ItemList TerritoryData::GetTerritoryStorageItemDataList(Hero hero) const
{
    return BySlot(AfterMoves(*this, hero, Storage));
}

std::vector<std::string> TerritoryData::GetItemIconSpriteList(const TerritoryHeroData& hero, ItemStoreType store) const
{
    if (store != Inventory && store != Equiped)
        return {};
    std::vector<Ptr<HeroItemData>> kinds;
    for (const Ptr<Item>& item : store == Equiped ? GetHeroEquipItemDataList(hero) : GetHeroInventoryItemDataList(hero))
        if (item->m_ItemGainedData->m_HeroItemData)
            kinds.push_back(item->m_ItemGainedData->m_HeroItemData);
    std::vector<std::string> icons;
    for (const Ptr<HeroItemData>& kind : Sorted(std::move(kinds)))
        icons.push_back(SNConst::GetItemIconSpriteName(kind->m_ItemCategory, kind->m_ItemType));
    return icons;
}

Ptr<Item> TerritoryData::GetCurrectHeroItemData(Hero hero, ItemStoreType store, int64_t gainedID) const
{
    return FirstWith(Residents(*this, hero, store), &Item::m_ItemGainedID, gainedID);
}

ItemStoreType TerritoryData::GetCurrectHeroItemStoreType(Hero hero, const Item& item) const
{
    return StoreAfter(PendingMoves(*this, hero), item);
}

// ---- Free slots for items

TerritoryData::ItemRoom TerritoryData::CanSendToItem(ItemStoreType store, Hero hero, const Item& item) const
{
    const Shelf shelf(*this, hero, store);
    if (const Ptr<ItemGainedData> gained = GetItemGainedData(item.m_ItemGainedID))
        for (auto stack = shelf.items.rbegin(); stack != shelf.items.rend(); ++stack)
            if ((*stack)->m_ItemGainedData->m_ItemID == gained->m_ItemID)
                return {std::ssize(shelf.items) <= shelf.capacity, (*stack)->m_CurSlotID, true};
    return shelf.HasRoom() ? ItemRoom{true, shelf.EmptySlot()} : ItemRoom();
}

bool TerritoryData::CheckItemMoveToStorage(Hero hero) const
{
    return Shelf(*this, hero, Storage).HasRoom();
}

int TerritoryData::GetEmptySlotID(Hero hero, ItemStoreType store) const
{
    return Shelf(*this, hero, store).EmptySlot();
}

int TerritoryData::FindMoveSlotID(Hero hero, const Item& item, ItemStoreType store) const
{
    const Shelf shelf(*this, hero, store);
    const Ptr<Item> there = FirstWith(shelf.items, &Item::m_ItemGainedID, item.m_ItemGainedID);
    return there ? there->m_CurSlotID : shelf.EmptySlot();
}

int TerritoryData::GetEquipableSlotID(Hero hero, const Item& item) const
{
    const Ptr<ItemGainedData> gained = GetItemGainedData(item.m_ItemGainedID);
    if (!hero || !gained || !gained->m_HeroItemData)
        return -1;
    const Store<int, Item> worn = GetHeroEquipItemDataDict(*hero);
    for (const int slotID : hero->EquipSlotList())
        if (!worn.Contains(slotID) && hero->CanEquipItem(slotID, gained->m_HeroItemData->m_ItemType))
            return slotID;
    return -1;
}

// ---- Pending item moves

ItemMoves& TerritoryData::MovesOf(int64_t hiredID) const
{
    MutablePtr<ItemMoves>& moves = m_ItemMovesDict[hiredID];
    if (!moves)
        moves = MakePtr<ItemMoves>(Link(), hiredID);
    return *moves;
}

void TerritoryData::SendItemMoves() const
{
    for (const MutablePtr<ItemMoves>& moves : m_ItemMovesDict.Values())
        moves->CheckHeroItemTransData({}, Cover::Quiet);
}

ItemLayout TerritoryData::GetStorageItemInfoList(Hero hero) const
{
    return LayoutAfterMoves(*this, hero, Storage);
}

ItemLayout TerritoryData::GetInvenItemInfoList(const TerritoryHeroData& hero) const
{
    return LayoutAfterMoves(*this, &hero, Inventory);
}

ItemLayout TerritoryData::GetEquipItemInfoList(const TerritoryHeroData& hero) const
{
    ItemLayout layout;
    for (const Ptr<Item>& item : GetHeroEquipItemDataList(hero))
        layout.push_back({item->m_ItemGainedID, item->m_CurSlotID, item->m_ItemCount});
    return BySlot(std::move(layout));
}

void TerritoryData::MoveHeroItemTransData(const Ptr<Item>& item, const Ptr<TerritoryHeroData>& hero,
                                          ItemStoreType targetStore, int slotID) const
{
    if (item->m_ItemCount > 1)
        return HeroNews::Inst().AskMoveCount.Raise({item, hero, targetStore, slotID});
    ItemMoves& moves = MovesOf(hero ? hero->m_HiredID : -1);
    moves.TransItemPosition(*item, targetStore, item->m_ItemCount, slotID);
    moves.CheckHeroItemTransData({}, Cover::Quiet);
}

// ---- Items that the player hasn't seen yet

bool TerritoryData::IsExistLookedItemGainedID(int64_t gainedID) const
{
    return std::ranges::count(m_LookedItemGainedIDList, gainedID) > 0;
}

void TerritoryData::AddLookedItemGainedID(int64_t gainedID) const
{
    const Edit<ItemGainedData> item = GetItemGainedData(gainedID);
    if (!item || IsExistLookedItemGainedID(gainedID))
        return;
    item->m_ItemState = true;
    m_LookedItemGainedIDList.push_back(gainedID);
}

void TerritoryData::SetLookHeroItem(const TerritoryHeroData& hero) const
{
    for (const int64_t gainedID : Unseen(*this, &hero, {Inventory, Equiped}))
        AddLookedItemGainedID(gainedID);
}

void TerritoryData::SetLookHeroItemStorage() const
{
    for (const Ptr<Item>& item : GetTerritoryStorageItemDataList(nullptr))
        if (!item->m_ItemGainedData->m_ItemState)
            AddLookedItemGainedID(item->m_ItemGainedID);
}

void TerritoryData::SendLookedItemGainedIDListData() const
{
    // No alert if this fails, since the only effect is that the items are marked as new again at the next start.
    if (!m_LookedItemGainedIDList.empty())
        HttpNetMgr().HeroItemLook(std::exchange(m_LookedItemGainedIDList, {}), {});
}

void TerritoryData::LookedNewItemList(const std::vector<int64_t>& gainedIDList)
{
    for (const int64_t gainedID : gainedIDList)
        if (const Edit<ItemGainedData> item = GetItemGainedData(gainedID))
            item->m_ItemState = true;
}

bool TerritoryData::IsNewHeroItemInStorage() const
{
    return !Unseen(*this, nullptr, {Storage}).empty();
}

bool TerritoryData::IsNewHeroItemInHero(int64_t hiredID) const
{
    const auto hasNew = [this](const Ptr<TerritoryHeroData>& hero) {
        return !Unseen(*this, hero.Get(), {Inventory, Equiped}).empty();
    };
    return hiredID == -1 ? std::ranges::any_of(GetTerritoryHeroDataList(false), hasNew) : hasNew(GetHeroData(hiredID));
}

// ---- Badges of buildings

bool TerritoryData::IsShowBuildingPopInfo(BuildingType type) const
{
    switch (type)
    {
    case BuildingType::BarracksPrimary:
    case BuildingType::BarracksSecondary:
    case BuildingType::AngelHoly: return GetUnderDrillingCount(type) == 0;
    case BuildingType::Laboratory: return GetUnderResearchingCount() == 0;
    case BuildingType::Temple: return AreTempleHeroesDue();
    case BuildingType::TradingPost: return SecretStorageCount() < m_TotalTradeGoldCount;
    case BuildingType::Warehouse: return IsNewHeroItemInStorage();
    case BuildingType::HellGate: return IsCanShrineExplore();
    default: return false;
    }
}
