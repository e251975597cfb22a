#include "Project/Data/Shop/ShopItemData.h"

#include "Engine/Core/Numbers.h"
#include "Project/Data/Common/TableRow.h"
#include "Project/Data/DM.h"

ShopItemData::ShopItemData(const TableRow& row) : IShopItemData(row)
{
    READ_FIELDS(row, m_ItemType, m_ItemRange, m_PayCalcType, m_PayType, m_ItemCount, m_DurationTime, m_ItemVariable1,
                m_ShowConditionID);
    m_Category = row.Enum<GLEnum::ShopItemCategory>("ItemCategory");
    m_IconSprite = row.Text("IconSpriteName");
    m_PackageFlag = row.Int("PackageFlag") > 0;
    m_IsShrinePurchase = row.Int("ShrinePurchaseFlag") > 0;
    m_ShowFlag = row.Int("ShowFlag") > 0;
}

Ptr<ShopItemCashData> ShopItemData::GetShopItemCashData() const
{
    if (m_PayType != GLEnum::ShopItemPayType::Cash)
        return nullptr;
    return DM::Inst().GetShopItemCashData(ToInt(m_ItemVariable1));
}

int ShopItemData::CompareTo(const ShopItemData& other) const
{
    const auto key = [](const ShopItemData& item)
    {
        return std::tuple(item.m_ItemType != GLEnum::ShopItemType::PremiumQuest, !item.m_IsPurchase, item.m_Category,
                          item.m_ItemType, item.m_PayType, item.m_ItemCount, item.m_ID);
    };
    return Compare(key(*this), key(other));
}
