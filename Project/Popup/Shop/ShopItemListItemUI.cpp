#include "Project/Popup/Shop/ShopItemListItemUI.h"

#include "Engine/Core/Numbers.h"
#include "Engine/Interface/Label.h"
#include "Engine/Interface/Sprite.h"
#include "Engine/Scene/Templates.h"
#include "Project/Data/Shop/ShopItemData.h"
#include "Project/Data/Territory/Tasks.h"
#include "Project/Popup/Common/CountdownUI.h"
#include "Project/Popup/Common/IconTextUI.h"
#include "Project/Popup/Common/Portraits/SmallPortraits.h"
#include "Project/Popup/Screen.h"
#include "Project/Popup/Shop/ShopItemExtensionPopup/ShopItemExtensionPopup.h"

using Icon = GLEnum::PopupIconType;
using GLEnum::ShopItemPayType;
using GLEnum::ShopItemType;
using StringUtil::GetCountString;

namespace
{
// Shows how many diamonds the player has. The template is "Popup/ItemUI/DiaCounterUI".
class DiaCounterUI : public Component
{
    void OnCreate() override
    {
        User().DiamondCountUpdatedCallBack.Add(HANDLER(Draw));
        Draw();
    }

    void Draw()
    {
        constexpr int64_t COUNT_MAX_PAY = 9999;
        const int count = User().m_DiamondCount;
        View(Node()).SetText("CountLabel", Words(Caption::Diamond, GetCountString(COUNT_MAX_PAY, count)));
    }
};

IconTextUI& LineOn(const Ref<SceneObject>& object, IconTextUI::Align align)
{
    const Ref<IconTextUI> line = object->GetOrAdd<IconTextUI>();
    line->m_DefSpace = 5;
    line->m_FontSize = 21;
    line->m_Align = align;
    return *line;
}
} // namespace

REGISTER_COMPONENT_AND_ATTRIBUTE(DiaCounterUI, "dia-counter");

void ShopItemListItemUI::FindObjects()
{
    RecyclerRow::FindObjects();
    const View view = Node();
    for (const char* button : {"Buy", "Use", "ListView"})
        view.OnTap(button, HANDLER(OnBuyBtnClick));
    view.OnTap("Extend", HANDLER(OnExtendBtnClick));

    m_TerritoryData = CurrTerritory();
    m_TerritoryData->ItemUsingDataUpdatedCallBack.Add(HANDLER(SetUIData));
    User().DiamondCountUpdatedCallBack.Add(HANDLER(SetUIData));
}

void ShopItemListItemUI::SetUIData()
{
    const View view = Node();
    const TerritoryData& holding = *m_TerritoryData;
    const Ptr<ShopItemData> item = m_Data.As<ShopItemData>();
    const Ptr<ItemUsingData> use = item ? holding.GetItemUsingData(item->m_ID) : nullptr;
    const ShopItemPayType payType = item ? item->m_PayType : ShopItemPayType::Cash;

    const bool isForMoney = payType == ShopItemPayType::Cash;
    const bool isBoost = !isForMoney && item->m_Category == GLEnum::ShopItemCategory::Period;
    const bool isPermanent = isBoost && item->m_DurationTime <= 0;
    const bool isTimed = item && (isBoost || isForMoney) && item->m_DurationTime > 0;
    const bool isRunning = isTimed && use && use->RemainingSeconds() > 0;
    const bool isPaid = item && isForMoney && holding.IsUnprocItem(item->m_ID);

    // A boost that has just expired shows neither "Buy" nor "Extend" until the server confirms that.
    view.Show("Buy", payType != ShopItemPayType::ETC && !isPaid && (isForMoney || !use || item->m_DurationTime <= 0));
    view.Show("Extend", isBoost && isRunning);
    view.Show("Use", isPaid);
    view.Show("ListView", payType == ShopItemPayType::ETC);
    view.Show("LockSprite", item && holding.IsShrine() && !item->m_IsShrinePurchase);
    view.SetText("Buy/Label", isRunning ? Caption::Extend : Caption::Buy);
    ShowPrice(view.At("Buy"), use ? use->ItemPayCount() : ToLong(m_Data->m_PayCount));

    view.Show("Have", isPermanent);
    view.SetText("Have/CountLabel", Format("{0}", use ? use->m_ItemCount : 0));
    if (isPermanent)
    {
        const Ref<Sprite> icon = view.Get<Sprite>("Have/IconSprite");
        icon->SetSpriteName(item->m_IconSprite);
        GL::FixedSpriteRatio(*icon);
    }
    view.Get<Sprite>("BGSprite")->SetSpriteName(isRunning ? "Row_Busy" : "Row");
    view.Show("UnderConstUI", isRunning);
    view.Show("DescLabel", !isRunning);
    view.SetText("DescLabel", m_Data->Description());
    if (isRunning)
    {
        view.SetText("StateLabel", isForMoney ? Caption::UsingSubscription : Caption::UsingBuff);
        view.SetText("DescSubLabel", isForMoney ? Caption::UseSubscriptionMsg : Caption::UseBuffSub);
        view.Get<CountdownUI>("ProgressBar")->Start(use->m_StartTime, use->m_ReqTime);
    }

    view.Show("Extras", !item);
    if (item)
        view.Get<PopupCommonShopItemProfileUI>("ProfileUI")->SetData(item);
    else
        ShowBonus(view, *m_Data.As<ShopItemCashData>());
}

void ShopItemListItemUI::ShowPrice(const View& button, int64_t price) const
{
    constexpr int64_t COUNT_MAX_PAY = 999'999;
    const Ptr<ShopItemData> item = m_Data.As<ShopItemData>();
    const Ptr<ShopItemCashData> product = item ? item->GetShopItemCashData() : m_Data.As<ShopItemCashData>();
    const bool isCounted = !product && price != 0;

    button.Show("Icon", isCounted);
    button.Show("PriceLabel", isCounted);
    button.Show("CashLabel", !isCounted);
    if (!isCounted)
        return button.SetText("CashLabel", product ? DisplayText(product->ItemBtnName()) : Caption::Free);
    button.SetSprite("Icon", SNConst::GetShopPriceIconSpriteName(item->m_PayType));
    button.SetText("PriceLabel", GetCountString(COUNT_MAX_PAY, price));
}

void ShopItemListItemUI::ShowBonus(const View& view, const ShopItemCashData& product) const
{
    const bool isDoubled =
        !m_TerritoryData->IsItemUsing(ShopItemType::DiaDouble) && !m_TerritoryData->IsHideItem(ShopItemType::DiaDouble);
    view.Get<PopupCommonShopItemProfileUI>("ProfileUI")
        ->SetData(m_Data, isDoubled ? Caption::DiaDouble : DisplayText());

    std::vector<AnyValue> bonus;
    if (isDoubled || product.m_BonusItemCount > 0)
        bonus = {Icon::Dia, Caption::Bonus, Icon::CashDia,
                 Words(Caption::ItemCount, GetCountString(ToLong(product.m_BonusItemCount)))};
    if (isDoubled)
    {
        const double rate = std::max(1.0, Tuning().m_BuyDiaBonusRate - 1.0);
        bonus.emplace_back(Words(Caption::DiaDoubleDescWithBonus, GetCountString(ToLong(product.m_ItemCount * rate))));
    }
    LineOn(view["Bonus"], IconTextUI::Align::Left).SetData(bonus);
    LineOn(view["VIPPoint"], IconTextUI::Align::Right)
        .SetData({Icon::VIP, Words(Caption::VIPPoint, GetCountString(product.m_VIPPoint))});
}

void ShopItemListItemUI::OnBuyBtnClick()
{
    BuyItemManager::RequestBuyItem(m_Data, m_TerritoryData, m_TabMoveCallBack);
}

void ShopItemListItemUI::OnExtendBtnClick()
{
    const Ref<ShopItemExtensionPopup> popup = PopupMgr().ShowPopup<ShopItemExtensionPopup>();
    popup->m_ShopItemData = m_Data.As<ShopItemData>();
    popup->m_TabMoveCallBack = m_TabMoveCallBack;
}
