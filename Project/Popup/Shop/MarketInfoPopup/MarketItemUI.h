#pragma once

#include "Engine/Core/Ptr.h"
#include "Engine/Scene/Component.h"

class View;
struct ShopItemData;

// A row in which the player buys a resource with silver, or sells it for silver. The player first puts packages into a
// basket, and then exchanges the whole basket.
//
//     <use template="Popup/ItemUI/MarketTab" name="MarketTab"/>
//     MarketItemUI::ShowRows(view.At("MarketTab"), isBuyResource);
class MarketItemUI : public Component
{
public:
    // Shows the rows for food, wood and iron, which are bought with silver or sold for it.
    static void ShowRows(const View& marketTab, bool isBuyResource);

private:
    struct Totals
    {
        int64_t paid = 0;
        int64_t received = 0;
    };

    void OnCreate() override;
    void SetUIData();
    void SetResourceItemList();
    void SetUpdateUIData();
    Totals GetBuyingItemCount() const;
    bool CheckBuyingItemCount() const;

    void AddToBasket(const Ptr<ShopItemData>& package);
    void ResetBuyingItemData();
    void OnBuyBtnClick();

    bool m_IsBuyResource = true;
    // 0 for food, 1 for wood, 2 for iron.
    int m_Resource = 0;
    std::vector<Ptr<ShopItemData>> m_ShopItemDataList;
    std::vector<Ptr<ShopItemData>> m_BuyingShopItemDataList;
};
