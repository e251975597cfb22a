#pragma once

#include "Engine/Core/Ptr.h"
#include "Engine/Scene/Component.h"

class View;
struct ShopItemData;

// Exchanges silver and one other resource of the current holding. The player taps packages into a basket, and the whole
// of it is exchanged at once. When the stocks change, a basket stays unless it has become too dear.
//
//     <use template="Popup/ItemUI/MarketTab" name="MarketTab"/>                    three rows, in a full screen
//     MarketItemUI::ShowRows(view.At("MarketTab"), true);
class MarketItemUI : public Component
{
public:
    // Food, wood and iron, bought for silver or sold for it.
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
    // 0 to 2.
    int m_Resource = 0;
    std::vector<Ptr<ShopItemData>> m_ShopItemDataList;
    std::vector<Ptr<ShopItemData>> m_BuyingShopItemDataList;
};
