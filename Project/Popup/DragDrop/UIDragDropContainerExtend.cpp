#include "Project/Popup/DragDrop/UIDragDropContainerExtend.h"

#include "Engine/Scene/Templates.h"
#include "Project/Popup/DragDrop/UIDragDropItemExtend.h"

REGISTER_COMPONENT(UIDragDropContainerExtend, "item-container");

void UIDragDropContainerExtend::Read(const Attributes& attributes)
{
    DropContainer::Read(attributes);
    m_IsEquipSlot = attributes.Flag("equip-slot", m_IsEquipSlot);
    m_MaxCount = attributes.Int("max-count", m_MaxCount);
    if (attributes.Has("restriction"))
        m_Restriction = attributes.Choice("restriction", DragRestriction::None);
}

std::vector<Ref<UIDragDropItemExtend>> UIDragDropContainerExtend::Items() const
{
    std::vector<Ref<UIDragDropItemExtend>> items;
    for (const Ref<SceneObject>& child : (m_Content ? *m_Content : Node()).Children())
        if (const Ref<UIDragDropItemExtend> item = child->Get<UIDragDropItemExtend>())
            items.push_back(item);
    return items;
}

bool UIDragDropContainerExtend::CanAppendItem()
{
    return m_MaxCount == -1 || GetItemCount() < m_MaxCount;
}
