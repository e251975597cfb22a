#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Data/GLEnum.h"
#include "Project/Popup/DragDrop/SlotDragDrop.h"

class PopupCommonItemUI;
struct HeroItemData;
struct ITerritoryHeroItemData;
struct TerritoryHeroData;

// A container into which items can be dropped: a slot, or the grid behind the slots.
class UIHeroItemContainer : public SlotContainer
{
public:
    // Tells the player that the inventory or the storage is full.
    void ShowContrainerErrorMessage() const;

    GLEnum::ItemStoreType m_ItemStoreType = GLEnum::ItemStoreType::Equiped;
};

// One slot of an ItemGridUI. An empty equipment slot shows icons of the item types that it takes. If it takes none, it
// shows a lock.
class PopupCommonItemSlotUI : public UIHeroItemContainer
{
public:
    PopupCommonItemSlotUI() { m_IsDummy = false; }

    // The types of items that an equipment slot takes. Slots of the inventory and of the storage take every type.
    void SetItemTypes(std::vector<GLEnum::ItemType> types);
    bool IsMatchItemType(GLEnum::ItemType type) const;

    // A null `entry` empties the slot.
    void SetData(Ptr<ITerritoryHeroItemData> entry, Ptr<TerritoryHeroData> hero);
    // Null while the slot is empty.
    Ref<PopupCommonItemUI> GetItem() const;

    void CheckContainerItemChange() override;

private:
    void UpdateUI();

    std::vector<GLEnum::ItemType> m_ItemTypeList;
    Ref<SceneObject> m_EmptyUI;
};
