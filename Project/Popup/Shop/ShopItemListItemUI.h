#pragma once

#include "Project/Popup/List/RecyclerRow.h"
#include "Project/Popup/Shop/BuyItemManager.h"

class View;

// The row of an offer, in the shop or in another popup. A tap on its button buys the item. The popup's template needs
// this row inside the "ItemPanel" of the list:
//
//     <use template="Popup/ItemUI/ShopItemUI" name="ShopItemUI"/>
//
// The popup's code then fills the list:
//
//     m_List->Show<ShopItemListItemUI>("ShopItemUI", {items.begin(), items.end()});
class ShopItemListItemUI : public RecyclerRow<IShopItemData>
{
public:
    // Switches the tab of the shop; empty outside the shop.
    BuyItemManager::TabMover m_TabMoveCallBack;

private:
    void FindObjects() override;
    void SetUIData() override;
    void ShowPrice(const View& button, int64_t price) const;
    void ShowBonus(const View& view, const ShopItemCashData& product) const;
    void OnBuyBtnClick();
    void OnExtendBtnClick();

    Ptr<TerritoryData> m_TerritoryData;
};
