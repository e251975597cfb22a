#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Data/GLEnum/Popups.h"
#include "Project/Popup/Base/FramePopupBase.h"

class PlainListUI;
struct IShopItemData;

// The shop: diamonds, boosts, what lasts for good, and the events' packages. It opens on the first of these.
class ShopItemListPopup : public TabbedFramePopupBase
{
public:
    void MoveTab(GLEnum::ShopItemTabType tab) { SetActiveTab(int(tab)); }

    // The first list with offers scrolls to it.
    int m_SearchShopItemID = -1;

private:
    void SetCommonFrameUIData() override;
    void OnTabShown(int tabIndex) override;
    void ShowOffers();
    void FocusToCurrentItem(const std::vector<Ptr<IShopItemData>>& items);

    Ref<PlainListUI> m_List;
};
