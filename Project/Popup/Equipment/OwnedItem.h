#pragma once

#include "Engine/Core/Ptr.h"

struct HeroItemData;
struct ITerritoryHeroItemData;
struct TerritoryHeroData;

// The item that a popup is about. The opener sets the fields.
struct OwnedItem
{
    // The hero's, or -1 for what lies in the warehouse.
    int64_t CarrierID() const;
    // Of the hero, wherever the item lies; -1 without one.
    int64_t HiredID() const;
    int EnchantValue() const;
    // "+3 Plain Sword"
    std::string EnchantedName() const;
    // The entry as the current holding has it now: none once the item has left its store.
    void FindAgain();

    Ptr<HeroItemData> m_HeroItemData;
    // None for an item that is only looked at.
    Ptr<ITerritoryHeroItemData> m_TerritoryHeroItemData;
    // Whose card is open; none from the warehouse.
    Ptr<TerritoryHeroData> m_TerritoryHeroData;
};
