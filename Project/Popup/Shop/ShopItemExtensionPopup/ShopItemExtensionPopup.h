#pragma once

#include "Project/Popup/Base/FramePopupBase.h"
#include "Project/Popup/Shop/BuyItemManager.h"

struct KingdomLandData;

// Buys a timed item for several periods at once, with a discount for longer times. The code that opens the popup sets
// the fields.
class ShopItemExtensionPopup : public MiniFramePopupBase
{
public:
    void DestroyPopup() override;

    Ptr<ShopItemData> m_ShopItemData;
    // Switches the shop to another tab. Empty if the shop isn't open.
    BuyItemManager::TabMover m_TabMoveCallBack;
    // If the popup was opened from the list of holdings: the town that gets the barrier.
    Ptr<KingdomLandData> m_KingdomLandData;

private:
    void InitDefaults() override { SetPopupSize(610, 600); }
    void InitScripts() override;
    void SetCommonFrameUIData() override;

    int DiscountPercent() const;
    int64_t CalcDiscountPrice() const;
    void SetUpdateUIData();
    void OnSliderValueChange();
    void OnBuyCountInput(const std::string& text);
    void OnBuyOKBtnClick();
    void OfferDiamonds();
    bool IsElsewhere() const;
    void Buy(int count);

    int m_MaxBuyCount = 1;
    int m_BuyCount = 1;
    bool m_MoveCashTab = false;
};
