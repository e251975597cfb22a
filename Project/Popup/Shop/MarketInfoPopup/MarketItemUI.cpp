#include "Project/Popup/Shop/MarketInfoPopup/MarketItemUI.h"

#include "Engine/Core/Numbers.h"
#include "Engine/Interface/Panel.h"
#include "Engine/Interface/ScrollView.h"
#include "Engine/Interface/Widget.h"
#include "Engine/Scene/Templates.h"
#include "Project/Data/Shop/ShopItemData.h"
#include "Project/Global/HoldingSwitch.h"
#include "Project/Network/Http/Protocol/Shop.h"
#include "Project/Popup/Common/Portraits/SmallPortraits.h"
#include "Project/Popup/Screen.h"

using GLEnum::ShopItemPayType;
using GLEnum::ShopItemType;
using Packages = std::vector<Ptr<ShopItemData>>;

REGISTER_COMPONENT_AND_ATTRIBUTE(MarketItemUI, "market-row");

namespace
{
constexpr int64_t COUNT_MAX = 99'999'999;
constexpr float TILE_STEP = 128;

struct Resource
{
    ShopItemType received;
    ShopItemPayType paid;
    Stock stock;
};
constexpr Resource SILVER = {ShopItemType::Gold, ShopItemPayType::Gold, Stock::Gold};
constexpr Resource GOODS[] = {{ShopItemType::Food, ShopItemPayType::Food, Stock::Food},
                              {ShopItemType::Wood, ShopItemPayType::Wood, Stock::Wood},
                              {ShopItemType::Iron, ShopItemPayType::Iron, Stock::Iron}};

int64_t GetTerritoryResoruceCount(ShopItemPayType payType)
{
    const auto goods = std::ranges::find(GOODS, payType, &Resource::paid);
    return CurrTerritory()->UICount(goods != std::end(GOODS) ? goods->stock : SILVER.stock);
}

std::string CountText(int64_t count)
{
    return StringUtil::GetCountString(COUNT_MAX, count);
}

bool CheckPayable(ShopItemPayType payType, int64_t count)
{
    const bool isPayable = count <= GetTerritoryResoruceCount(payType);
    if (!isPayable)
        GL::Inst().ShowInstantMessage(Message::BuyResourceLackResourceMessage);
    return isPayable;
}

// Buys these packages. The market's rows redraw themselves when the holding's stocks have changed.
void Exchange(const Packages& basket)
{
    std::vector<int> ids;
    for (const Ptr<ShopItemData>& package : basket)
        ids.push_back(package->m_ID);
    using Result = BuyShopItemListCBData;
    HttpNetMgr().BuyShopItemList(ids,
                                 Reply<Result>(&Result::BuyItemResCode)
                                     .Then([] { GL::Inst().ShowInstantMessage(Message::BuyResourceSucceedMessage); })
                                     .Invalid({Result::BUY_FAIL_INVALID}, HoldingSwitch::LeaveLostShrine)
                                     .Alert(Result::BUY_FAIL_PAYMENT, Message::BuyResourceLackResourceTitle,
                                            Message::BuyResourceLackResourceMessage));
}
} // namespace

void MarketItemUI::ShowRows(const View& marketTab, bool isBuyResource)
{
    bool hasPackages = false;
    for (int index = 0; index < int(std::size(GOODS)); ++index)
    {
        MarketItemUI& row = *marketTab.Get<MarketItemUI>("MarketItemUI" + std::to_string(index));
        const ShopItemType received = (isBuyResource ? GOODS[index] : SILVER).received;
        const ShopItemPayType paid = (isBuyResource ? SILVER : GOODS[index]).paid;
        row.m_IsBuyResource = isBuyResource;
        row.m_Resource = index;
        row.m_ShopItemDataList = DM::Inst().GetMarketItemList(GLEnum::ShopItemCategory::Resource, paid);
        std::erase_if(row.m_ShopItemDataList,
                      [&](const Ptr<ShopItemData>& item) { return item->m_ItemType != received; });
        hasPackages |= !row.m_ShopItemDataList.empty();
        row.m_BuyingShopItemDataList.clear();
        row.SetUIData();
    }
    marketTab.Show("Rows", hasPackages);
    marketTab.Show("NoInfoLabel", !hasPackages);
}

void MarketItemUI::OnCreate()
{
    const View view = Node();
    view.OnTap("ItemCountUI", HANDLER(ResetBuyingItemData));
    view.OnTap("Buy", HANDLER(OnBuyBtnClick));
    if (const Ptr<TerritoryData> holding = CurrTerritory())
        holding->ResCountUpdatedCallBack.Add(HANDLER(SetUIData));
}

void MarketItemUI::SetUIData()
{
    const View view = Node();
    const Resource& goods = GOODS[m_Resource];
    view.SetText("TitleLabel", StringUtil::GetShopItemResourceString(goods.received) +
                                   LocalStringMgr().TextIfAny(m_IsBuyResource ? Caption::ResBuy : Caption::ResCell));
    view.SetSprite("IconFromSprite", SNConst::GetShopIconSpriteName((m_IsBuyResource ? SILVER : goods).received));
    view.SetSprite("IconToSprite", SNConst::GetShopIconSpriteName((m_IsBuyResource ? goods : SILVER).received));
    SetResourceItemList();
    if (!m_BuyingShopItemDataList.empty() &&
        GetBuyingItemCount().paid > GetTerritoryResoruceCount(m_BuyingShopItemDataList.front()->m_PayType))
        m_BuyingShopItemDataList.clear();
    SetUpdateUIData();
}

// Shows the packages that the holding can pay for, with empty slots in place of the others. The strip scrolls to the
// last package before the empty slots.
void MarketItemUI::SetResourceItemList()
{
    const View view = Node();
    const auto isPayable = [](const Ptr<ShopItemData>& package)
    { return package->m_PayCount <= double(GetTerritoryResoruceCount(package->m_PayType)); };
    const Vec2 room = view.Get<Widget>("ItemPanelUI")->Size();
    // If there are only a few packages, they are spread over the strip.
    const float gaps = std::max(1.f, float(m_ShopItemDataList.size()) - 1);
    const float step = std::max(TILE_STEP, std::floor((room.x - TILE_STEP) / gaps));
    view.Repeat("ResourceItemUI", m_ShopItemDataList.size(), {step, 0},
                [&](View tile, size_t index)
                {
                    const Ptr<ShopItemData> package = m_ShopItemDataList[index];
                    const auto portrait = tile.Get<PopupCommonShopItemProfileUI>("ProfileUI");
                    portrait->SetData(package);
                    portrait->OnTap({this, [this, package] { AddToBasket(package); }});
                    tile.SetText("AmountLabel", CountText(ToLong(package->m_ItemCount)));
                    tile.SetText("PriceLabel", CountText(ToLong(package->m_PayCount)));
                    tile.SetSprite("PriceIcon", SNConst::GetShopPriceIconSpriteName(package->m_PayType));
                    tile.Show("", isPayable(package));
                });
    const bool hasTiles = std::ranges::any_of(m_ShopItemDataList, isPayable);
    view.Repeat("EmptySlot", m_ShopItemDataList.size(), {step, 0},
                [&](View slot, size_t index) { slot.Show("", hasTiles && !isPayable(m_ShopItemDataList[index])); });
    view.Show("MessageLabel", !hasTiles);

    const Ref<Panel> strip = view.Get<Panel>("ItemPanel");
    strip->SetDepth(Panel::DepthAt(Node()) + 1);
    strip->SetClip({room.x / 2, 0}, room);
    const auto run = std::ranges::find_if_not(m_ShopItemDataList, isPayable) - m_ShopItemDataList.begin();
    const Ref<ScrollView> scroll = view.Get<ScrollView>("ItemPanel");
    scroll->ResetPosition();
    scroll->MoveBy({std::min(0.f, room.x - TILE_STEP * float(run)), 0});
}

MarketItemUI::Totals MarketItemUI::GetBuyingItemCount() const
{
    Totals totals;
    for (const Ptr<ShopItemData>& package : m_BuyingShopItemDataList)
    {
        totals.paid += ToLong(package->m_PayCount);
        totals.received += ToLong(package->m_ItemCount);
    }
    return totals;
}

void MarketItemUI::SetUpdateUIData()
{
    const Totals totals = GetBuyingItemCount();
    View(Node()).SetText("CountFromLabel", CountText(totals.paid));
    View(Node()).SetText("CountToLabel", CountText(totals.received));
}

bool MarketItemUI::CheckBuyingItemCount() const
{
    return !m_BuyingShopItemDataList.empty() &&
           CheckPayable(m_BuyingShopItemDataList.front()->m_PayType, GetBuyingItemCount().paid);
}

void MarketItemUI::AddToBasket(const Ptr<ShopItemData>& package)
{
    m_BuyingShopItemDataList.push_back(package);
    if (!CheckBuyingItemCount())
        m_BuyingShopItemDataList.pop_back();
    SetUpdateUIData();
}

void MarketItemUI::ResetBuyingItemData()
{
    m_BuyingShopItemDataList.clear();
    SetUpdateUIData();
}

void MarketItemUI::OnBuyBtnClick()
{
    if (!CheckBuyingItemCount())
        return;
    const Packages basket = m_BuyingShopItemDataList;
    const Totals totals = GetBuyingItemCount();
    const ShopItemData& first = *basket.front();
    Confirm(Message::BuyResourceConfirmTitle,
            Words(Message::BuyResourceConfirmMessage, StringUtil::GetShopItemResourceString(first.m_PayType),
                  CountText(totals.paid), StringUtil::GetShopItemResourceString(first.m_ItemType),
                  CountText(totals.received)),
            {this, [=, this]
             {
                 if (!CheckPayable(basket.front()->m_PayType, totals.paid))
                     return;
                 ResetBuyingItemData();
                 Exchange(basket);
             }});
}
