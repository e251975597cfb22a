#include "Project/Popup/Common/Items/PopupCommonItemSlotUI.h"

#include "Engine/Scene/Templates.h"
#include "Project/Data/GLEnum/StringIDs.h"
#include "Project/Data/Item/ItemEntries.h"
#include "Project/Global/GL.h"
#include "Project/Global/SNConst.h"
#include "Project/Popup/Common/Items/PopupCommonItemUI.h"
#include "Project/Popup/Common/View.h"

using namespace GLEnum;

REGISTER_COMPONENT_AND_ATTRIBUTE(PopupCommonItemSlotUI, "item-slot");

void UIHeroItemContainer::ShowContrainerErrorMessage() const
{
    if (m_ItemStoreType == ItemStoreType::Inventory)
        GL::Inst().ShowInstantMessage(Message::ItemTransFailInvenFull);
    else if (m_ItemStoreType == ItemStoreType::Storage)
        GL::Inst().ShowInstantMessage(Message::ItemTransFailStorageFull);
}

void PopupCommonItemSlotUI::SetItemTypes(std::vector<ItemType> types)
{
    constexpr float ROOM = 54;
    const View view = Node();
    view.Show("LockSprite", types.empty());
    if (types == m_ItemTypeList)
        return;
    m_ItemTypeList = std::move(types);

    // The fewer types there are, the larger their icons.
    const size_t count = m_ItemTypeList.size();
    const size_t columns = count > 4 ? 3 : count > 1 ? 2 : 1;
    const size_t rows = (count + columns - 1) / columns;
    const float step = std::min(ROOM / float(columns), 40.f);
    const Ref<SceneObject> icon = view["IconSprite"];
    icon->SetScale(step / 40);
    icon->SetPosition(Vec2{1 - float(columns), float(rows) - 1} * (step / 2));
    const auto fill = [this](View cell, size_t i)
    { cell.SetSprite("", SNConst::GetItemSpriteName(m_ItemTypeList[i])); };
    view.Repeat("IconSprite", count, {step, -step}, fill, columns);
}

bool PopupCommonItemSlotUI::IsMatchItemType(ItemType type) const
{
    return m_ItemStoreType == ItemStoreType::Inventory || m_ItemStoreType == ItemStoreType::Storage ||
           std::ranges::count(m_ItemTypeList, type) > 0;
}

void PopupCommonItemSlotUI::SetData(Ptr<ITerritoryHeroItemData> entry, Ptr<TerritoryHeroData> hero)
{
    // If the slot still has the item that the player is dragging out of it, the item stays under the finger.
    const Ref<PopupCommonItemUI> carried = m_Carried ? m_Carried->Get<PopupCommonItemUI>() : nullptr;
    if (carried && entry && entry->m_ItemGainedID == carried->Entry()->m_ItemGainedID)
        return carried->SetOwned(entry, hero);
    DropCarried();
    const Ref<PopupCommonItemUI> item = GetItem();
    if (entry)
        (item ? item : GL::LoadCommonItemUI(Node())->Get<PopupCommonItemUI>())->SetOwned(entry, hero);
    else if (item)
        Destroy(item->Node());
    UpdateUI();
}

Ref<PopupCommonItemUI> PopupCommonItemSlotUI::GetItem() const
{
    return Node().InChildren<PopupCommonItemUI>();
}

void PopupCommonItemSlotUI::CheckContainerItemChange()
{
    UpdateUI();
    if (const Ref<UIHeroItemContainer> grid = Node().Parent()->Above<UIHeroItemContainer>())
        grid->CheckContainerItemChange();
}

void PopupCommonItemSlotUI::UpdateUI()
{
    if (!m_EmptyUI)
        m_EmptyUI = View(Node())["EmptyUI"];
    m_EmptyUI->SetActive(!GetItem());
}
