#pragma once

#include "Project/Popup/List/RecyclerRow.h"
#include "Project/Popup/Shop/BuyItemManager.h"

class View;

// An offer or a store's product, with what the current holding has of it. It redraws and buys by itself.
//
//     <object name="ItemPanel"> <use template="Popup/ItemUI/ShopItemUI" name="ShopItemUI"/>
//     m_List->Show<ShopItemListItemUI>("ShopItemUI", {items.begin(), items.end()});
class ShopItemListItemUI : public RecyclerRow<IShopItemData>
{
public:
    // Only inside the shop.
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
