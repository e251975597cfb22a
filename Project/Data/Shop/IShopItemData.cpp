#include "Project/Data/Shop/IShopItemData.h"

#include "Project/Data/Common/TableRow.h"

IShopItemData::IShopItemData(const TableRow& row)
{
    READ_FIELDS(row, m_VIPPoint, m_PayCount, m_DescriptionFmID);
    m_ID = row.Int("ShopItemID");
    m_NameFmID = row.Long("ItemNameFmID");
    m_ProfileSprite = row.Text("ProfileSpriteName");
}
