#pragma once

#include "Project/Data/Shop/ShopItemCashData.h"

struct ShopItemData : IShopItemData
{
    explicit ShopItemData(const TableRow& row);

    // The app store product with which the player buys this item. Null if the item isn't sold for real money, or if
    // this build's app store doesn't have the product.
    Ptr<ShopItemCashData> GetShopItemCashData() const;
    // Sort order: `PremiumQuest` items, then items that were bought since the program started, then the others.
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
    bool m_IsPurchase = false; // bought since the program started
};
