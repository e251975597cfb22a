#include "Project/Popup/Shop/MarketInfoPopup/MarketInfoPopup.h"

#include "Project/Data/DM.h"
#include "Project/Data/Shop/ShopItemData.h"
#include "Project/Global/Managers/LocalString/Words.h"
#include "Project/Popup/Common/View.h"
#include "Project/Popup/List/PlainListUI.h"
#include "Project/Popup/Shop/MarketInfoPopup/MarketItemUI.h"
#include "Project/Popup/Shop/ShopItemListItemUI.h"

void MarketInfoPopup::InitScripts()
{
    m_List = PlainListUI::On(View(m_PopupPanelObj)["ListUI"], Message::NoInfoMarketItemMessage);
    BuildingInfoPopupBase::InitScripts();
}

void MarketInfoPopup::OnTabShown(int tabIndex)
{
    using enum GLEnum::MarketInfoType;
    constexpr float TIP_SPACE = 230;
    BuildingInfoPopupBase::OnTabShown(tabIndex);
    const auto tab = GLEnum::MarketInfoType(tabIndex);
    const bool isExchange = tab == BuyResource || tab == SellResource;
    const View view = m_PopupPanelObj;

    m_CommonFrameUI->SetTipSpace(tab == MarketResource ? TIP_SPACE : 0);
    view.Show("DiaCounterUI", tab == MarketResource);
    view.Show("ListUI", tab == MarketResource);
    view.Show("MarketTab", isExchange);
    m_List->Clear();
    if (isExchange)
        MarketItemUI::ShowRows(view.At("MarketTab"), tab == BuyResource);
    else if (tab == MarketResource)
    {
        const auto items = DM::Inst().GetShopItemList(GLEnum::ShopItemCategory::Resource);
        m_List->Show<ShopItemListItemUI>("ShopItemUI", {items.begin(), items.end()});
    }
}
