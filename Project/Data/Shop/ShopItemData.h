#pragma once
// An offer of the shop or the market, paid with diamonds, with resources, or through a store product.

#include "Project/Data/Shop/ShopItemCashData.h"

struct ShopItemData : IShopItemData
{
    explicit ShopItemData(const TableRow& row);

    // None unless it is paid in cash and this market sells its product.
    Ptr<ShopItemCashData> GetShopItemCashData() const;
    // The premium quest first, then what was just bought, then by kind, size and ID.
    int CompareTo(const ShopItemData& other) const;

    GLEnum::ShopItemCategory m_Category{};
    GLEnum::ShopItemType m_ItemType{};
    GLEnum::ShopItemRangeType m_ItemRange{};
    GLEnum::ShopPayCalcType m_PayCalcType{};
    GLEnum::ShopItemPayType m_PayType{};
    double m_ItemCount = 0;
    int64_t m_DurationTime = 0; // seconds; 0 lasts for good
    std::string m_IconSprite;
    double m_ItemVariable1 = 0; // the group of its store product, or how its price grows
    bool m_PackageFlag = false;
    int m_ShowConditionID = 0; // listed only while this other item is hidden; -1 for always
    bool m_IsShrinePurchase = false;
    bool m_ShowFlag = false;
    bool m_IsPurchase = false; // bought during this run
};
