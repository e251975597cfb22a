#include "Project/Popup/Common/Items/ItemGridUI.h"

#include "Engine/Interface/ScrollView.h"
#include "Engine/Interface/Widget.h"
#include "Engine/Scene/Templates.h"
#include "Project/Data/Hero/TerritoryHeroData.h"
#include "Project/Popup/Screen.h"

using enum GLEnum::ItemStoreType;

REGISTER_COMPONENT_AND_ATTRIBUTE(ItemGridUI, "item-grid");

namespace
{
constexpr float SLOT_SIZE = 64;
constexpr float SLOT_GAP = 5;

// Column and row of each equipment slot. Head, body, belt and feet are in the middle column; the other slots are half a
// row lower in the two outer columns.
constexpr Vec2 EQUIP_PLACES[] = {{1, 0}, {0, 0.5f}, {1, 1},    {2, 0.5f}, {0, 1.5f},
                                 {1, 2}, {2, 1.5f}, {0, 2.5f}, {1, 3},    {2, 2.5f}};
} // namespace

void ItemGridUI::Read(const Attributes& attributes)
{
    m_ItemStoreType = attributes.Choice("item-grid", m_ItemStoreType);
    m_SlotsPath = attributes.Text("slots");
    m_Columns = attributes.Int("columns");
    m_SlotSize = attributes.Number("slot-size", SLOT_SIZE);
}

void ItemGridUI::OnCreate()
{
    Node().GetOrAdd<TouchArea>();
}

void ItemGridUI::SetData(Ptr<HeroUnitData> hero)
{
    m_HeroUnitData = std::move(hero);
    if (const Ptr<TerritoryData> holding = CurrTerritory(); holding != m_TerritoryData)
    {
        if (m_TerritoryData)
            m_TerritoryData->HeroItemDataUpdatedCallBack.Remove(HANDLER(UpdateUIData));
        if ((m_TerritoryData = holding))
            holding->HeroItemDataUpdatedCallBack.Add(HANDLER(UpdateUIData));
    }
    UpdateUIData();
}

void ItemGridUI::UpdateUIData()
{
    if (!m_TerritoryData)
        return;
    const TerritoryData& holding = *m_TerritoryData;
    // A reply may have replaced the hero's record since SetData.
    const Ptr<TerritoryHeroData> shown = m_HeroUnitData.As<TerritoryHeroData>();
    const Ptr<TerritoryHeroData> hero = shown ? holding.GetHeroData(shown->m_HiredID) : nullptr;

    TerritoryData::ItemList items;
    if (m_ItemStoreType == Storage)
    {
        MakeSlots(size_t(std::max(holding.GetMaxStoageCount(), 0)));
        items = holding.GetTerritoryStorageItemDataList(hero.Get());
    }
    else
    {
        MakeSlots(m_ItemStoreType == Equiped ? std::size(EQUIP_PLACES) : HeroUnitData::MAX_INVENTORY);
        if (hero)
            items = m_ItemStoreType == Equiped ? holding.GetHeroEquipItemDataList(*hero)
                                               : holding.GetHeroInventoryItemDataList(*hero);
    }

    for (const Ref<PopupCommonItemSlotUI>& slot : m_Slots)
    {
        if (m_ItemStoreType == Equiped)
            slot->SetItemTypes(m_HeroUnitData ? m_HeroUnitData->GetEquipItemTypeList(slot->m_SlotID)
                                              : std::vector<GLEnum::ItemType>());
        slot->SetData(FirstWith(items, &ITerritoryHeroItemData::m_CurSlotID, slot->m_SlotID), hero);
    }
}

void ItemGridUI::MakeSlots(size_t count)
{
    if (count == m_Slots.size())
        return;
    const Ref<SceneObject> parent = View(Node())[m_SlotsPath];
    for (; m_Slots.size() > count; m_Slots.pop_back())
        Destroy(m_Slots.back()->Node());
    while (m_Slots.size() < count)
    {
        const Ref<SceneObject> object = GL::LoadCommonItemSlotUI(parent);
        object->SetName("Slot" + std::to_string(m_Slots.size()));
        object->SetPosition(PlaceOf(m_Slots.size()));
        object->SetScale(m_SlotSize / SLOT_SIZE);
        const Ref<PopupCommonItemSlotUI> slot = object->Get<PopupCommonItemSlotUI>();
        slot->m_SlotID = int(m_Slots.size());
        slot->m_ItemStoreType = m_ItemStoreType;
        m_Slots.push_back(slot);
    }
    if (const Ref<ScrollView> list = parent->Get<ScrollView>())
        list->KeepInBounds();
}

Vec2 ItemGridUI::PlaceOf(size_t slotID) const
{
    const Rect room = Node().Get<Widget>()->LocalRect();
    const float step = m_SlotSize + SLOT_GAP;
    const auto columns = size_t(m_Columns > 0 ? m_Columns : std::max(int(room.Size().x / step), 1));
    const Vec2 cell =
        m_ItemStoreType == Equiped ? EQUIP_PLACES[slotID] : Vec2{float(slotID % columns), float(slotID / columns)};
    return {room.min.x + (cell.x + 0.5f) * step, room.max.y - (cell.y + 0.5f) * step};
}
