#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Data/GLEnum.h"
#include "Project/Popup/DragDrop/SlotDragDrop.h"

class PopupCommonItemUI;
struct HeroItemData;
struct ITerritoryHeroItemData;
struct TerritoryHeroData;

// Where items are dropped: a slot, or the grid behind the slots.
class UIHeroItemContainer : public SlotContainer
{
public:
    // The toast that this store is full.
    void ShowContrainerErrorMessage() const;

    GLEnum::ItemStoreType m_ItemStoreType = GLEnum::ItemStoreType::Equiped;
};

// One cell of an ItemGridUI (CommonItemSlotUI). An empty equipment slot shows the kinds that it takes, or a lock.
class PopupCommonItemSlotUI : public UIHeroItemContainer
{
public:
    PopupCommonItemSlotUI() { m_IsDummy = false; }

    // What an equipment slot takes; the other stores take everything.
    void SetItemTypes(std::vector<GLEnum::ItemType> types);
    bool IsMatchItemType(GLEnum::ItemType type) const;

    // None empties it.
    void SetData(Ptr<ITerritoryHeroItemData> entry, Ptr<TerritoryHeroData> hero);
    // None while it is empty.
    Ref<PopupCommonItemUI> GetItem() const;

    void CheckContainerItemChange() override;

private:
    void UpdateUI();

    std::vector<GLEnum::ItemType> m_ItemTypeList;
    Ref<SceneObject> m_EmptyUI;
};
