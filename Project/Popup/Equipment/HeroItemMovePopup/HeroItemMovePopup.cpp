#include "Project/Popup/Equipment/HeroItemMovePopup/HeroItemMovePopup.h"

#include "Engine/Interface/Slider.h"
#include "Engine/Interface/TextInput.h"
#include "Project/Data/Hero/HeroNews.h"
#include "Project/Data/Territory/ItemMoves.h"
#include "Project/Global/AtLaunch.h"
#include "Project/Popup/Equipment/ItemActions.h"
#include "Project/Popup/Screen.h"

#include <charconv>
#include <cmath>

using enum Message;
using GLEnum::HeroItemMovePopupType;

namespace
{
void AskMoveCount(const HeroNews::StackMove& move)
{
    if (const Ptr<ItemGainedData> record = CurrTerritory()->GetItemGainedData(move.item->m_ItemGainedID))
        HeroItemMovePopup::ShowMove({record->m_HeroItemData, move.item, move.hero}, move.targetStore, move.slotID);
}

const AtLaunch LISTEN([] { HeroNews::Inst().AskMoveCount.Add(AskMoveCount); });
} // namespace

void HeroItemMovePopup::ShowMove(const OwnedItem& stack, GLEnum::ItemStoreType targetStore, int slotID)
{
    HeroItemMovePopup& popup = *PopupMgr().ShowPopup<HeroItemMovePopup>();
    static_cast<OwnedItem&>(popup) = stack;
    popup.m_TargetItemStoreType = targetStore;
    popup.m_SlotID = slotID;
}

void HeroItemMovePopup::ShowDelete(const OwnedItem& stack)
{
    HeroItemMovePopup& popup = *PopupMgr().ShowPopup<HeroItemMovePopup>();
    static_cast<OwnedItem&>(popup) = stack;
    popup.m_ActivatedTab = HeroItemMovePopupType::Delete;
}

void HeroItemMovePopup::InitScripts()
{
    const View view = Contents();
    view.Get<PopupCommonItemProfileUI>("Item")->SetOwned(m_TerritoryHeroItemData);
    view.SetText("NameLabel", m_HeroItemData->Name());
    view.OnTap("MaxBtn", {this, [this] { SetCount(m_CountMax); }});
    view.OnTap("OK", HANDLER(OnOKBtnClick));
    view.OnTap("Cancel", HANDLER(ClosePopup));
    m_Slider = view.Get<Slider>("Slider");
    m_Slider->OnChange.Add(HANDLER(OnSliderValueChange));
    m_Input = view.Get<TextInput>("Input");
    m_Input->OnTyped.Add(HANDLER(OnTyped));
    m_CountMax = m_TerritoryHeroItemData->m_ItemCount;
    SetCount(1);
    MiniFramePopupBase::InitScripts();
}

void HeroItemMovePopup::SetCommonFrameUIData()
{
    m_CommonFrameUI->SetTitle(
        LocalStringMgr().GetPopupTabTitle(GLEnum::PopupType::HeroItemMovePopup, int(m_ActivatedTab)));
}

void HeroItemMovePopup::SetCount(int64_t count)
{
    m_Count = int(std::clamp<int64_t>(count, 0, std::max(m_CountMax, 0)));
    m_Slider->SetValueQuietly(m_CountMax > 0 ? float(m_Count) / float(m_CountMax) : 0);
    m_Input->SetValue(std::to_string(m_Count));
}

void HeroItemMovePopup::OnTyped()
{
    const std::string text = m_Input->Value();
    int64_t count = 0;
    std::from_chars(text.data(), text.data() + text.size(), count);
    SetCount(count);
    if (text.empty())
        m_Input->SetValue("");
}

void HeroItemMovePopup::OnSliderValueChange()
{
    m_Count = int(std::nearbyint(double(m_Slider->Value()) * m_CountMax));
    m_Input->SetValue(std::to_string(m_Count));
}

// Closes the popup without waiting for the reply, so that the player can't send the same request twice.
void HeroItemMovePopup::OnOKBtnClick()
{
    if (m_Count == 0)
        return;
    if (m_ActivatedTab == HeroItemMovePopupType::Move)
    {
        ItemMoves& moves = CurrTerritory()->MovesOf(HiredID());
        moves.TransItemPosition(*m_TerritoryHeroItemData, m_TargetItemStoreType, m_Count, m_SlotID);
        moves.CheckHeroItemTransData();
        return ClosePopup();
    }
    OrderedMap<int64_t, int> counts;
    counts.Set(m_TerritoryHeroItemData->m_ItemGainedID, m_Count);
    const auto drop = [this, counts]
    {
        ItemActions::Drop(CarrierID(), m_TerritoryHeroItemData->m_ItemStoreType, counts);
        ClosePopup();
    };
    Confirm(ItemDeleteConfirmTitle, ItemDeleteConfirmMessage, {this, drop});
}
