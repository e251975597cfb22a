#include "Project/Popup/Shop/ShopItemListPopup/ShopItemListPopup.h"

#include "Project/Data/ConfigData.h"
#include "Project/Data/Shop/ShopItemData.h"
#include "Project/Global/AtLaunch.h"
#include "Project/Global/InAppLink.h"
#include "Project/Popup/List/PlainListUI.h"
#include "Project/Popup/Screen.h"
#include "Project/Popup/Shop/ShopItemListItemUI.h"

using Category = GLEnum::ShopItemCategory;
using Tab = GLEnum::ShopItemTabType;

namespace
{
// The tip bar keeps this width free for the diamond counter.
constexpr float TIP_SPACE = 230;
// The indices of two texts in the table of tips. The popup shows these texts if nothing is sold for real money.
constexpr int NO_STORE_MESSAGE = int(Tab::Count);
constexpr int NO_STORE_TIP = NO_STORE_MESSAGE + 1;

std::vector<Ptr<IShopItemData>> OffersOf(Tab tab)
{
    const TerritoryData& holding = *CurrTerritory();
    const Category category = tab == Tab::Cash    ? Category::Cash
                              : tab == Tab::Event ? Category::Event
                                                  : Category::Period;
    const auto isPaid = [&](const Ptr<ShopItemData>& item)
    { return item->m_Category == category && holding.IsUnprocItem(item->m_ID); };
    const auto isOffered = [&](const Ptr<ShopItemData>& item)
    {
        return !isPaid(item) && !holding.IsHideItem(item->m_ID) &&
               (item->m_ShowConditionID == -1 || holding.IsHideItem(item->m_ShowConditionID)) &&
               (tab != Tab::Buff || item->m_DurationTime != 0) && (tab != Tab::Special || item->m_DurationTime <= 0);
    };
    // Also list the items that the player has paid for but not used yet, even if they are no longer sold.
    std::vector<Ptr<ShopItemData>> offers;
    std::ranges::copy_if(DM::Inst().GetShopItemList(), std::back_inserter(offers), isPaid);
    std::ranges::copy_if(DM::Inst().GetShopItemList(category), std::back_inserter(offers), isOffered);
    offers = Sorted(offers);
    return {offers.begin(), offers.end()};
}

std::vector<Ptr<IShopItemData>> RowsOf(Tab tab)
{
    std::vector<Ptr<IShopItemData>> rows = OffersOf(tab);
    if (tab == Tab::Cash)
        std::ranges::copy(Sorted(BuyItemManager::GetShopItemCashList()), std::back_inserter(rows));
    return rows;
}

// A link may arrive before there is a holding to buy for.
void OpenShop(const InAppLink& link)
{
    if (link.screen != InAppLink::Screen::Shop || !CurrTerritory())
        return;
    const Ref<ShopItemListPopup> shop = PopupMgr().ShowPopup<ShopItemListPopup>();
    shop->MoveTab(link.tab);
    shop->m_SearchShopItemID = link.shopItemID;
}

const AtLaunch OPEN_THE_SHOP([] { GL::Inst().OnScreenAsked.Add(OpenShop); });
} // namespace

void ShopItemListPopup::SetCommonFrameUIData()
{
    m_CommonFrameUI->SetTexts(GLEnum::PopupType::ShopItemListPopup, int(Tab::Count));
    m_CommonFrameUI->SetTipSpace(TIP_SPACE);
    ActivateNewMark(int(Tab::Event), Config().ShopItemChange(Category::Event).Get());
    m_List = PlainListUI::On(View(m_PopupPanelObj)["ListUI"], Message::NoInfoShopItemMessage);
    m_List->m_KeepsPlaces = true;
    View(m_PopupPanelObj)
        .SetText("NoStoreLabel",
                 LocalStringMgr().GetPopupTipString(GLEnum::PopupType::ShopItemListPopup, NO_STORE_MESSAGE));
    CurrTerritory()->ItemUsingDataUpdatedCallBack.Add(HANDLER(ShowOffers));
}

// Also called after a purchase, since a one-time offer then disappears from the list.
void ShopItemListPopup::ShowOffers()
{
    const Tab tab = Tab(ActiveTab());
    const std::vector<Ptr<IShopItemData>> rows = RowsOf(tab);
    const bool hasNoStore = tab == Tab::Cash && rows.empty();
    m_CommonFrameUI->SetTip(LocalStringMgr().GetPopupTipString(GLEnum::PopupType::ShopItemListPopup,
                                                               hasNoStore ? NO_STORE_TIP : ActiveTab()));
    m_List->Show<ShopItemListItemUI>("ShopItemUI", rows,
                                     [this](ShopItemListItemUI& row) { row.m_TabMoveCallBack = HANDLER(MoveTab); });
    View(m_PopupPanelObj).Show("NoStoreUI", hasNoStore);
}

void ShopItemListPopup::OnTabShown(int tabIndex)
{
    const Tab tab = Tab(tabIndex);
    if (tab == Tab::Event)
    {
        ActivateNewMark(tabIndex, false);
        Config().ShopItemChange(Category::Event).Set(false);
    }

    m_List->Clear();
    ShowOffers();
    FocusToCurrentItem(OffersOf(tab));
    if (tab == Tab::Cash && !RowsOf(tab).empty())
        BuyItemManager::CheckCashItem();
}

void ShopItemListPopup::FocusToCurrentItem(const std::vector<Ptr<IShopItemData>>& items)
{
    if (items.empty())
        return;
    const int id = std::exchange(m_SearchShopItemID, -1);
    const auto found = std::ranges::find_if(items, [id](const Ptr<IShopItemData>& item) { return item->m_ID == id; });
    if (found != items.end())
        m_List->ScrollTo("ShopItemUI", size_t(found - items.begin()));
}
