#pragma once
// A product of the platform's store, sold for real money.

#include "Project/Data/Shop/IShopItemData.h"

struct ShopItemCashData : IShopItemData
{
    explicit ShopItemCashData(const TableRow& row);

    // The price as the store writes it. Until the store has sent its price, the text from the code table.
    std::string ItemBtnName() const
    {
        return m_FormattedPrice.empty() ? FormatText(m_ItemBtnNameFmID) : m_FormattedPrice;
    }
    int CompareTo(const ShopItemCashData& other) const;

    int m_GroupID = 0;
    GLEnum::MarketType m_MarketType{};
    GLEnum::ProductType m_ProductType{};
    std::string m_BundleIdentifier;
    std::string m_MarketItemID;
    double m_ItemCount = 0;
    double m_BonusItemCount = 0;
    int64_t m_ItemBtnNameFmID = 0;
    bool m_IsItemShow = false;
    std::string m_FormattedPrice;
};
