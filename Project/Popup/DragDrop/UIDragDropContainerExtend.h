#pragma once

#include "Engine/Interface/DragDrop.h"

class UIDragDropItemExtend;

// A list or a slot for heroes and equipment. In addition to the attributes of every DropContainer, it has these:
//
//   <item-container equip-slot="yes" max-count="1" restriction="horizontal"/>
class UIDragDropContainerExtend : public DropContainer
{
public:
    // Whether the container holds an item. Always false if it has no content object.
    bool IsExistItem() const { return m_Content && GetItemCount() > 0; }
    int GetItemCount() const { return int(Items().size()); }
    std::vector<Ref<UIDragDropItemExtend>> Items() const;
    // Whether another item can be added. An override can add conditions, and tell the player why the item is refused.
    virtual bool CanAppendItem();

    void Read(const Attributes& attributes) override;

    // An equipment slot accepts every item that is dropped on it. The item that was in the slot moves to where the new
    // one came from.
    bool m_IsEquipSlot = false;
    // The largest number of items, or -1 for any number.
    int m_MaxCount = -1;
    // The drag restriction of items that are dropped here. If not set, they keep their own.
    std::optional<DragRestriction> m_Restriction;
};
