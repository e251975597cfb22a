#include "Project/Data/Shop/ShopItemCashData.h"

#include "Project/Data/Common/TableRow.h"

ShopItemCashData::ShopItemCashData(const TableRow& row) : IShopItemData(row)
{
    READ_FIELDS(row, m_MarketType, m_ProductType, m_BundleIdentifier, m_MarketItemID, m_ItemCount, m_BonusItemCount,
                m_ItemBtnNameFmID);
    m_GroupID = row.Int("ItemGroupID");
    m_IsItemShow = row.Int("ShowFlag") > 0;
}

int ShopItemCashData::CompareTo(const ShopItemCashData& other) const
{
    return Compare(std::tie(m_ItemCount, m_ID), std::tie(other.m_ItemCount, other.m_ID));
}
