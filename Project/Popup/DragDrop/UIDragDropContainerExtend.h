#pragma once

#include "Engine/Interface/DragDrop.h"

class UIDragDropItemExtend;

// A list or a slot for heroes and equipment. These attributes set `m_IsEquipSlot`, `m_MaxCount` and `m_Restriction`:
//
//   <item-container equip-slot="yes" max-count="1" restriction="horizontal"/>
class UIDragDropContainerExtend : public DropContainer
{
public:
    bool IsExistItem() const { return m_Content && GetItemCount() > 0; }
    int GetItemCount() const { return int(Items().size()); }
    std::vector<Ref<UIDragDropItemExtend>> Items() const;
    // Whether another item can be added. An override can add conditions, and tell the player why the item is refused.
    virtual bool CanAppendItem();

    void Read(const Attributes& attributes) override;

    // An equipment slot accepts every item from another container. The item that was in the slot moves to that
    // container.
    bool m_IsEquipSlot = false;
    // The largest number of items, or -1 for any number.
    int m_MaxCount = -1;
    // Which movement of the finger drags an item away again after it was dropped here. If this is empty, the item keeps
    // its own setting.
    std::optional<DragRestriction> m_Restriction;
};
