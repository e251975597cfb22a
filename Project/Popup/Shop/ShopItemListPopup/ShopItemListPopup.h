#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Data/GLEnum/Popups.h"
#include "Project/Popup/Base/FramePopupBase.h"

class PlainListUI;
struct IShopItemData;

// The shop: diamonds, boosts, permanent items, and the packages of events. It opens on the first tab.
class ShopItemListPopup : public TabbedFramePopupBase
{
public:
    void MoveTab(GLEnum::ShopItemTabType tab) { SetActiveTab(int(tab)); }

    // The ID of the offer to which the list scrolls when the shop opens, or -1.
    int m_SearchShopItemID = -1;

private:
    void SetCommonFrameUIData() override;
    void OnTabShown(int tabIndex) override;
    void ShowOffers();
    void FocusToCurrentItem(const std::vector<Ptr<IShopItemData>>& items);

    Ref<PlainListUI> m_List;
};
