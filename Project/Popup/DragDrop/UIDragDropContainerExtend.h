#pragma once

#include "Engine/Interface/DragDrop.h"

class UIDragDropItemExtend;

// A list or a slot for heroes and equipment. Besides what every container takes:
//
//   <item-container equip-slot="yes" max-count="1" restriction="horizontal"/>
class UIDragDropContainerExtend : public DropContainer
{
public:
    // False for a container without a content object.
    bool IsExistItem() const { return m_Content && GetItemCount() > 0; }
    int GetItemCount() const { return int(Items().size()); }
    std::vector<Ref<UIDragDropItemExtend>> Items() const;
    // An override adds its own conditions, and may tell the player why not.
    virtual bool CanAppendItem();

    void Read(const Attributes& attributes) override;

    // It takes whatever is dropped on it, and gives up the item that it held.
    bool m_IsEquipSlot = false;
    // -1: any number.
    int m_MaxCount = -1;
    // For the items that are dropped into it; none leaves them their own.
    std::optional<DragRestriction> m_Restriction;
};
