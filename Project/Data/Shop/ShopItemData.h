#pragma once
// An offer of the shop or the market, paid with diamonds, with resources, or through a store product.

#include "Project/Data/Shop/ShopItemCashData.h"

struct ShopItemData : IShopItemData
{
    explicit ShopItemData(const TableRow& row);

    // The store product that the player pays for to get this item. Null if the item isn't sold for real money.
    Ptr<ShopItemCashData> GetShopItemCashData() const;
    // Sorts items of the type `PremiumQuest` first, then items that were bought during this run. The others are sorted
    // by category, type, payment, count and ID.
    int CompareTo(const ShopItemData& other) const;

    GLEnum::ShopItemCategory m_Category{};
    GLEnum::ShopItemType m_ItemType{};
    GLEnum::ShopItemRangeType m_ItemRange{};
    GLEnum::ShopPayCalcType m_PayCalcType{};
    GLEnum::ShopItemPayType m_PayType{};
    double m_ItemCount = 0;
    int64_t m_DurationTime = 0; // seconds; 0 for a permanent item
    std::string m_IconSprite;
    // For an item that is sold for real money, the group ID of its store product. For other items, this defines how
    // much the price rises with each purchase.
    double m_ItemVariable1 = 0;
    bool m_PackageFlag = false;
    int m_ShowConditionID = 0; // the item is listed only while this other item is hidden; -1 for always
    bool m_IsShrinePurchase = false;
    bool m_ShowFlag = false;
    bool m_IsPurchase = false; // bought during this run
};
