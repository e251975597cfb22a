#include "Project/Popup/Shop/ShopItemExtensionPopup/ShopItemExtensionPopup.h"

#include "Engine/Core/Numbers.h"
#include "Engine/Core/Text.h"
#include "Engine/Interface/Slider.h"
#include "Engine/Interface/TextInput.h"
#include "Project/Data/Kingdom/KingdomLandData.h"
#include "Project/Data/Shop/ShopItemData.h"
#include "Project/Global/InAppLink.h"
#include "Project/Global/Managers/Time/TimeManager.h"
#include "Project/Popup/Common/Portraits/SmallPortraits.h"
#include "Project/Popup/Screen.h"

namespace
{
constexpr int64_t COUNT_MAX_DIA = 999'999;
constexpr int64_t COUNT_MAX_BUY = 9999;
} // namespace

void ShopItemExtensionPopup::InitScripts()
{
    m_MaxBuyCount = std::max(1, DM::Inst().GetShopDiscountMaxCount());
    const View view = Contents();
    view.Get<PopupCommonShopItemProfileUI>("ProfileUI")->SetData(m_ShopItemData);
    view.SetText("DiaUI", StringUtil::GetCountString(COUNT_MAX_DIA, User().m_DiamondCount));

    const Ref<Slider> slider = view.Get<Slider>("ExtensionCountSlider");
    slider->OnChange.Add(HANDLER(OnSliderValueChange));
    view.Get<TextInput>("BuyCountInput")->OnTyped.Add(HANDLER(OnBuyCountInput));
    view.OnTap("CountMaxBtn", {this, [slider] { slider->SetValue(1); }});
    view.OnTap("OK", HANDLER(OnBuyOKBtnClick));
    view.OnTap("Cancel", HANDLER(ClosePopup));
    slider->SetValue(0);
    MiniFramePopupBase::InitScripts();
}

void ShopItemExtensionPopup::SetCommonFrameUIData()
{
    m_CommonFrameUI->SetTitle(LocalStringMgr().GetPopupTitle(GLEnum::PopupType::ShopItemExtensionPopup));
}

int ShopItemExtensionPopup::DiscountPercent() const
{
    float rate = 0;
    for (const auto& [count, step] : DM::Inst().GetShopDiscountData())
        if (count <= m_BuyCount)
            rate = step;
    return ToInt(rate * 100);
}

int64_t ShopItemExtensionPopup::CalcDiscountPrice() const
{
    return int64_t(100 - DiscountPercent()) * m_BuyCount * ToLong(m_ShopItemData->m_PayCount) / 100;
}

void ShopItemExtensionPopup::SetUpdateUIData()
{
    const View view = Contents();
    const TimeSpan term = TimeManager::GetTimeSpan(m_BuyCount * m_ShopItemData->m_DurationTime);
    view.SetText("CostUI/CountLabel",
                 StringUtil::GetCountString(COUNT_MAX_BUY, CalcDiscountPrice(), User().m_DiamondCount));
    view.SetText("TermLabel", Words(Caption::BuyExtenstionDate, StringUtil::TimeInWords(term)));
    view.SetText("DiscountUI/CountLabel", Format("{0}{1}", DiscountPercent(), StringUtil::GetPercentSimbol()));
}

void ShopItemExtensionPopup::OnSliderValueChange()
{
    m_BuyCount = std::max(1, ToInt(Contents().Get<Slider>("ExtensionCountSlider")->Value() * float(m_MaxBuyCount)));
    Contents().Get<TextInput>("BuyCountInput")->SetValue(std::to_string(m_BuyCount));
    SetUpdateUIData();
}

// If the player clears the field, it stays empty, so that the next digit can be typed.
void ShopItemExtensionPopup::OnBuyCountInput(const std::string& text)
{
    m_BuyCount = int(std::clamp<int64_t>(Text::ParseLong(text).value_or(1), 1, m_MaxBuyCount));
    Contents().Get<Slider>("ExtensionCountSlider")->SetValueQuietly(float(m_BuyCount) / float(m_MaxBuyCount));
    if (!text.empty())
        Contents().Get<TextInput>("BuyCountInput")->SetValue(std::to_string(m_BuyCount));
    SetUpdateUIData();
}

void ShopItemExtensionPopup::OnBuyOKBtnClick()
{
    const int64_t price = CalcDiscountPrice();
    if (User().m_DiamondCount < price)
        return OfferDiamonds();
    // For another town, only the server knows whether a barrier is possible.
    if (m_ShopItemData->m_ItemType == GLEnum::ShopItemType::TerritoryProtection && !IsElsewhere() &&
        !BuyItemManager::CheckBarrier())
        return;
    Confirm(Message::BuyItemDiaConfirmTitle,
            Words(Message::BuyItemDiaConfirmMessage, m_ShopItemData->Name(), StringUtil::GetCountString(price)),
            {this, [this, count = m_BuyCount] { Buy(count); }});
}

void ShopItemExtensionPopup::OfferDiamonds()
{
    Confirm(Message::BuyItemLackBuyDiamondTitle, Message::BuyItemLackBuyDiamondMessage,
            {this, [this]
             {
                 m_MoveCashTab = true;
                 ClosePopup();
             }});
}

bool ShopItemExtensionPopup::IsElsewhere() const
{
    return m_KingdomLandData && m_KingdomLandData->m_TerritoryID != User().m_CurrTerritoryID;
}

void ShopItemExtensionPopup::Buy(int count)
{
    // The message about the purchase appears even if this popup has closed meanwhile.
    const auto onBought = [close = Handler<>(HANDLER(ClosePopup))]
    {
        GL::Inst().ShowInstantMessage(Message::BuyItemSucceedMessage);
        close.CallIfAlive();
    };
    // If the reply was lost, the item may still have been paid for. So the popup closes instead of offering it again.
    HttpNetMgr().BuyShopItem(m_ShopItemData->m_ID, IsElsewhere() ? m_KingdomLandData->m_TerritoryID : -1, "", count,
                             BuyItemManager::BuyShopItemReply()
                                 .Then(onBought)
                                 .On(BuyShopItemCBData::BUY_FAIL_PAYMENT, HANDLER(OfferDiamonds))
                                 .Failed(HANDLER(ClosePopup)));
}

void ShopItemExtensionPopup::DestroyPopup()
{
    if (m_MoveCashTab && m_TabMoveCallBack)
        m_TabMoveCallBack.CallIfAlive(GLEnum::ShopItemTabType::Cash);
    else if (m_MoveCashTab)
        GL::Inst().OnScreenAsked.Raise({.screen = InAppLink::Screen::Shop});
    MiniFramePopupBase::DestroyPopup();
}
