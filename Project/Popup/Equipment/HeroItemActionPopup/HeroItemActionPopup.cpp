#include "Project/Popup/Equipment/HeroItemActionPopup/HeroItemActionPopup.h"

#include "Project/Data/Territory/ItemMoves.h"
#include "Project/Popup/Common/Heroes/HeroViews.h"
#include "Project/Popup/Equipment/ItemActions.h"
#include "Project/Popup/List/PlainListUI.h"
#include "Project/Popup/Screen.h"

using namespace HeroViews;
using enum Message;
using GLEnum::ItemStoreType;

namespace
{
class HeroItemActionItemUI : public RecyclerRow<TerritoryHeroData>
{
public:
    Ref<HeroItemActionPopup> m_Popup;

private:
    void FindObjects() override
    {
        RecyclerRow::FindObjects();
        View(Node()).OnTap("BGSprite", {this, [this] { m_Popup->OnHeroClick(*m_Data); }});
        for (const char* store : {"Equiped", "Inventory"})
            View(Node()).At(store).Repeat(
                "Slot", ITEM_SLOT, {ITEM_GAP, -ITEM_GAP}, [](View, size_t) {}, ITEM_PER_LINE);
    }

    void SetUIData() override
    {
        const View view = Node();
        ShowHeroRow(view, m_Data);
        for (const ItemStoreType store : {ItemStoreType::Equiped, ItemStoreType::Inventory})
        {
            const std::vector<std::string> icons = CurrTerritory()->GetItemIconSpriteList(*m_Data, store);
            for (size_t slot = 0; slot < ITEM_SLOT; ++slot)
                view.SetSprite(Format("{0}/Slot{1}/Icon", NameOf(store), int(slot)),
                               slot < icons.size() ? icons[slot] : "");
        }
        const bool canTake = m_Popup->CanTake(*m_Data);
        view.Show("LockSprite", !canTake);
        view.Show("CheckBox", canTake);
        view.Show("Tick", m_Data->m_HiredID == m_Popup->SelectHiredID());
    }

    static constexpr size_t ITEM_SLOT = 10, ITEM_PER_LINE = 5;
    static constexpr float ITEM_GAP = 42;
};

// Returns the slot of the stack that `item` would join in the hero's inventory, or nothing if there is no such stack.
std::optional<int> StackSlot(const TerritoryHeroData& hero, const ITerritoryHeroItemData& item)
{
    const Ptr<HeroItemData>& kind = item.m_ItemGainedData->m_HeroItemData;
    if (kind && kind->m_ItemCategory != GLEnum::ItemCategory::Equipment)
        for (const auto& stack : hero.m_InvenDataList)
            if (const auto record = CurrTerritory()->GetItemGainedData(stack->m_ItemGainedID);
                record && record->m_ItemID == kind->m_ItemID)
                return stack->m_SlotID;
    return std::nullopt;
}
} // namespace

void HeroItemActionPopup::SetCommonFrameUIData()
{
    m_CommonFrameUI->SetTexts(GLEnum::PopupType::HeroItemActionPopup);
    m_CommonFrameUI->SetTipSpace(160);
    const View view = m_PopupPanelObj;
    m_List = PlainListUI::On(view["ListUI"], NoInfoHeroMessage);
    m_List->m_KeepsPlaces = true;
    view.OnTap("OKBtn", HANDLER(OnOKButtonClick));
    const auto sortAnew = [this]
    {
        m_List->Clear();
        UpdateUIData();
    };
    view.OnTap("SortBtn", {this, [this, sortAnew] { ChooseHeroOrder({this, sortAnew}); }});
    CurrTerritory()->HeroItemDataUpdatedCallBack.Add(HANDLER(UpdateUIData));
    CurrTerritory()->HeroDataUpdatedCallBack.Add(HANDLER(UpdateUIData));
    UpdateUIData();
}

void HeroItemActionPopup::UpdateUIData()
{
    const TerritoryData& holding = *CurrTerritory();
    m_SelectedStorageItemList = holding.GetTerritoryStorageItemDataList(nullptr);
    std::erase_if(m_SelectedStorageItemList,
                  [this](const auto& item) { return !m_SelectGaindIDSet.contains(item->m_ItemGainedID); });
    const View view = m_PopupPanelObj;
    view.Repeat("Chosen", m_SelectedStorageItemList.size(), {78, 0},
                [this](View cell, size_t index)
                { cell.Get<PopupCommonItemProfileUI>()->SetOwned(m_SelectedStorageItemList[index]); });
    view.Show("NoneLabel", m_SelectedStorageItemList.empty());

    const TerritoryData::HeroList heroes = holding.GetItemReceiveHeroDataList(true);
    if (const Hero chosen = FirstWith(heroes, &TerritoryHeroData::m_HiredID, m_SelectHiredID);
        !chosen || !CanTake(*chosen))
        m_SelectHiredID = -1;
    m_List->Show<HeroItemActionItemUI>("HeroItemUI", heroes, [this](HeroItemActionItemUI& row) { row.m_Popup = this; });
}

bool HeroItemActionPopup::CanTake(const TerritoryHeroData& hero) const
{
    const auto needed =
        std::ranges::count_if(m_SelectedStorageItemList, [&](const auto& item) { return !StackSlot(hero, *item); });
    return needed <= hero.GetMaxInventoryCount() - hero.GetInvenItemDataCount();
}

void HeroItemActionPopup::SelectHeroCallBack(int64_t hiredID)
{
    m_SelectHiredID = hiredID;
    UpdateUIData();
}

void HeroItemActionPopup::OnHeroClick(const TerritoryHeroData& hero)
{
    if (!CanTake(hero))
        return GL::Inst().ShowAlertPopup(ItemSendHeroTitle, ItemSendLackHeroInventory);
    SelectHeroCallBack(hero.m_HiredID);
}

void HeroItemActionPopup::OnOKButtonClick()
{
    const TerritoryData& holding = *CurrTerritory();
    const Hero hero = holding.GetHeroData(m_SelectHiredID);
    if (!hero)
        return;
    ItemMoves& moves = holding.MovesOf(m_SelectHiredID);
    for (const Ptr<ITerritoryHeroItemData>& item : m_SelectedStorageItemList)
    {
        const int slotID =
            StackSlot(*hero, *item).value_or(holding.FindMoveSlotID(hero.Get(), *item, ItemStoreType::Inventory));
        moves.TransItemPosition(*item, ItemStoreType::Inventory, item->m_ItemCount, slotID);
    }
    moves.CheckHeroItemTransData(HANDLER(OnAnswer));
}

void HeroItemActionPopup::OnAnswer(bool isMoved)
{
    if (isMoved)
        GL::Inst().ShowInstantMessage(ItemTransSuccess);
    m_CloseParent = true;
    ClosePopup();
}

void HeroItemActionPopup::DestroyPopup()
{
    if (m_CloseParent)
        Report(m_CloseParentPopupCallBack);
    Main2FramePopupBase::DestroyPopup();
}
