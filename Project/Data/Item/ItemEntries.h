#pragma once
// The items that the player owns, the places where they are, and their pending moves.

#include "Project/Data/Common/Record.h"

struct HeroItemData;

// One owned item, or one stack.
struct ItemGainedData
{
    int64_t m_ItemGainedID = 0;
    int m_ItemID = 0;
    int m_EnchantValue = 0;
    bool m_ItemState = false; // the player has looked at it
    Ptr<HeroItemData> m_HeroItemData;
};

// An owned item in one of the three stores: a hero's equipment, a hero's inventory, or the warehouse.
struct ITerritoryHeroItemData
{
    ITerritoryHeroItemData(GLEnum::ItemStoreType store, int64_t id, int64_t itemGainedID, int slotID, int itemCount)
        : m_ItemStoreType(store), m_ID(id), m_ItemGainedID(itemGainedID), m_SlotID(slotID), m_ItemCount(itemCount)
    {
    }

    // Where the item is, as the server knows it.
    GLEnum::ItemStoreType m_ItemStoreType;
    int64_t m_ID;
    int64_t m_ItemGainedID;
    int m_SlotID;
    int m_ItemCount;
    // Where the item is shown while moves are pending.
    mutable GLEnum::ItemStoreType m_CurItemStoreType = m_ItemStoreType;
    mutable int m_CurSlotID = m_SlotID;
    // Always set in the lists of items that TerritoryData returns; elsewhere it may be null.
    Ptr<ItemGainedData> m_ItemGainedData;
};

struct ItemStorageData : ITerritoryHeroItemData
{
    ItemStorageData(int64_t itemStorageID, int64_t itemGainedID, int slotID, int itemCount)
        : ITerritoryHeroItemData(GLEnum::ItemStoreType::Storage, itemStorageID, itemGainedID, slotID, itemCount)
    {
    }
};

// An item that the player has moved to another slot. The server doesn't know this yet.
struct HeroTransItemData
{
    int CompareTo(const HeroTransItemData& other) const { return Compare(m_TransStoreType, other.m_TransStoreType); }

    GLEnum::ItemStoreType m_TargetStoreType{};
    int m_TargetSlotID = 0;
    GLEnum::ItemStoreType m_TransStoreType{}; // where the item comes from
    int m_TransSlotID = 0;
    int64_t m_ItemGainedID = 0;
    int m_ItemCount = 0;
};

// What is in one slot after the player has moved items. The client sends this to the server.
struct HeroTransItemInfoData
{
    int CompareTo(const HeroTransItemInfoData& other) const { return Compare(m_SlotID, other.m_SlotID); }
    bool operator==(const HeroTransItemInfoData&) const = default;

    int64_t m_ItemGainedID = 0;
    int m_SlotID = 0;
    int m_ItemCount = 0;
};

// The last entry with this item, or null. When an item is removed from a store, this is the entry to remove.
template <class Entry>
Ptr<Entry> LastOfItem(std::vector<Ptr<Entry>> entries, int64_t gainedID)
{
    std::ranges::reverse(entries);
    return FirstWith(entries, &Entry::m_ItemGainedID, gainedID);
}
