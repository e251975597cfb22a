#include "Project/Popup/Shop/ItemManagePopup/ItemManagePopup.h"

#include "Engine/Interface/ScrollView.h"
#include "Engine/Interface/Widget.h"
#include "Project/Popup/Equipment/HeroItemActionPopup/HeroItemActionPopup.h"
#include "Project/Popup/Equipment/HeroItemBreakPopup/HeroItemBreakPopup.h"
#include "Project/Popup/Equipment/ItemActions.h"
#include "Project/Popup/Screen.h"

using Type = GLEnum::ItemManagePopupType;

namespace
{
// The tip bar keeps this width free for the text with the warehouse's capacity.
constexpr float TIP_SPACE = 250;
constexpr float CELL_STEP = 98;

const Ptr<HeroItemData>& DefinitionOf(const ITerritoryHeroItemData& stack)
{
    return stack.m_ItemGainedData->m_HeroItemData;
}
} // namespace

void ItemManagePopup::SetCommonFrameUIData()
{
    constexpr auto POPUP = GLEnum::PopupType::ItemManagePopup;
    m_CommonFrameUI->SetTitle(LocalStringMgr().GetPopupTabTitle(POPUP, int(m_ActivatedTab)));
    m_CommonFrameUI->SetTip(LocalStringMgr().GetPopupTipString(POPUP, int(m_ActivatedTab)));
    m_CommonFrameUI->SetTipSpace(TIP_SPACE);

    const View view = m_PopupPanelObj;
    for (const auto& [type, button] :
         {std::pair(Type::Drop, "DropBtn"), {Type::Decompose, "DecomposeBtn"}, {Type::SendHero, "SelectHeroBtn"}})
    {
        view.Show(button, type == m_ActivatedTab);
        view.OnTap(button, HANDLER(OnActionBtnClick));
    }
    CurrTerritory()->HeroItemDataUpdatedCallBack.Add(HANDLER(SetTableUIData));
    SetTableUIData();
}

void ItemManagePopup::SetTableUIData()
{
    m_SelectGaindIDSet.clear();
    m_StorageItemList = CurrTerritory()->GetTerritoryStorageItemDataList(nullptr);
    std::erase_if(m_StorageItemList,
                  [](const Stack& stack) { return !stack->m_ItemGainedData || !DefinitionOf(*stack); });

    const View view = m_PopupPanelObj;
    const int capacity = std::max(0, CurrTerritory()->GetMaxStoageCount());
    view.SetText("CapacityUI",
                 Words(Caption::ItemStorageStatus, StringUtil::GetCountString(std::ssize(m_StorageItemList)),
                       StringUtil::GetCountString(capacity)));

    // Rewards are stored even if the warehouse is full, so there may be more items than its capacity.
    int slots = capacity;
    for (const Stack& stack : m_StorageItemList)
        slots = std::max(slots, stack->m_CurSlotID + 1);
    const auto columns = size_t(std::max(1.f, view.Get<Widget>("StorageUI")->Size().x / CELL_STEP));
    view.RepeatInSight(
        "Item", size_t(slots), {CELL_STEP, -CELL_STEP},
        [this](View cell, size_t slot)
        { ShowCell(cell, FirstWith(m_StorageItemList, &ITerritoryHeroItemData::m_CurSlotID, int(slot))); },
        columns);
    view.Get<ScrollView>("ItemPanel")->ResetPosition();
}

void ItemManagePopup::ShowCell(const View& cell, const Stack& stack)
{
    cell.Get<PopupCommonItemProfileUI>("Profile")->SetOwned(stack);
    const bool isBlocked = stack && m_ActivatedTab == Type::Decompose &&
                           DefinitionOf(*stack)->m_ItemCategory != GLEnum::ItemCategory::Equipment;
    cell.Show("BlockSprite", isBlocked);
    if (!stack || isBlocked)
        return;
    cell.OnTap("", {this, [this, cell, id = stack->m_ItemGainedID]
                    {
                        if (!m_SelectGaindIDSet.erase(id))
                            m_SelectGaindIDSet.insert(id);
                        cell.Show("CheckSprite", m_SelectGaindIDSet.contains(id));
                    }});
}

void ItemManagePopup::OnActionBtnClick()
{
    std::vector<Stack> ticked = m_StorageItemList;
    std::erase_if(ticked, [this](const Stack& stack) { return !m_SelectGaindIDSet.contains(stack->m_ItemGainedID); });
    if (ticked.empty())
        return GL::Inst().ShowAlertPopup(m_ActivatedTab == Type::Drop        ? Message::ItemDropTitle
                                         : m_ActivatedTab == Type::Decompose ? Message::ItemDecomposeTitle
                                                                             : Message::ItemSendHeroTitle,
                                         Message::ItemNoSelectedItem);
    if (m_ActivatedTab == Type::Drop)
        return Drop(ticked);
    if (m_ActivatedTab == Type::SendHero)
    {
        HeroItemActionPopup& choice = *PopupMgr().ShowPopup<HeroItemActionPopup>();
        choice.m_SelectGaindIDSet = m_SelectGaindIDSet;
        choice.m_CloseParentPopupCallBack = HANDLER(ClosePopup);
        return;
    }
    std::vector<int64_t> gainedIDs;
    for (const Stack& stack : ticked)
        gainedIDs.push_back(stack->m_ItemGainedID);
    HeroItemBreakPopup::Show({DefinitionOf(*ticked.front()), ticked.front()}, gainedIDs).ClosePopupCallBack =
        HANDLER(ClosePopup);
}

// Asks the player for confirmation, and asks a second time if any of the items is rare.
void ItemManagePopup::Drop(const std::vector<Stack>& stacks)
{
    OrderedMap<int64_t, int> counts;
    int64_t total = 0;
    bool hasRare = false;
    for (const Stack& stack : stacks)
    {
        counts.Add(stack->m_ItemGainedID, stack->m_ItemCount, "ItemManagePopup::Drop");
        total += stack->m_ItemCount;
        hasRare |= DefinitionOf(*stack)->m_ItemGrade > GLEnum::ItemGrade::Special;
    }
    const Handler<> drop = {this, [this, counts] {
                                ItemActions::Drop(-1, GLEnum::ItemStoreType::Storage, counts, HANDLER(ClosePopup),
                                                  HANDLER(ClosePopup));
                            }};
    const Handler<> askAgain = {
        this, [drop] { Confirm(Message::ItemDeleteConfirmTitle, Message::ItemDeleteConfirmLastMessage, drop); }};
    const std::string question = total == 1 ? Words(Message::ItemDeleteConfirmMessage)
                                            : Words(Message::ItemDeleteCountMessage, StringUtil::GetCountString(total));
    Confirm(Message::ItemDeleteConfirmTitle, question, hasRare ? askAgain : drop);
}
