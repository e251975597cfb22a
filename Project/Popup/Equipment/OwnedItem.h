#pragma once

#include "Engine/Core/Ptr.h"

struct HeroItemData;
struct ITerritoryHeroItemData;
struct TerritoryHeroData;

// The item that a popup is about. The code that opens the popup sets the fields.
struct OwnedItem
{
    // The hired ID of the hero who carries the item, or -1 if it is in the warehouse.
    int64_t CarrierID() const;
    // The hired ID of m_TerritoryHeroData, even if the item is in the warehouse. -1 if there is no hero.
    int64_t HiredID() const;
    int EnchantValue() const;
    // "+3 Plain Sword"
    std::string EnchantedName() const;
    // Updates m_TerritoryHeroItemData from the current holding. It becomes null if the item is no longer in the same
    // warehouse, inventory or equipment.
    void FindAgain();

    Ptr<HeroItemData> m_HeroItemData;
    // Null if the player doesn't own the item and only views it.
    Ptr<ITerritoryHeroItemData> m_TerritoryHeroItemData;
    // The hero whose card is open, or null if the popup was opened from the warehouse.
    Ptr<TerritoryHeroData> m_TerritoryHeroData;
};
