#include "Project/Popup/DragDrop/UIDragDropItemExtend.h"

#include "Engine/Core/Text.h"
#include "Engine/Interface/FindNear.h"
#include "Engine/Scene/Templates.h"
#include "Project/Popup/DragDrop/UIDragDropContainerExtend.h"

REGISTER_COMPONENT(UIDragDropItemExtend, "container-item");

void UIDragDropItemExtend::Read(const Attributes& attributes)
{
    DragItem::Read(attributes);
    m_ReturnPaths = attributes.Text("return-to", m_ReturnPaths);
}

void UIDragDropItemExtend::OnCreate()
{
    DragItem::OnCreate();
    for (const std::string& path : Text::Split(m_ReturnPaths, ' '))
        if (const Ref<SceneObject> container = FindNear(Node(), path))
            m_ReturnParentList.push_back(container->Get<UIDragDropContainerExtend>());
}

bool UIDragDropItemExtend::IsTravelling() const
{
    return bool(Node().Parent()->Get<DragRoot>());
}

void UIDragDropItemExtend::OnDragDropStart()
{
    const Ref<UIDragDropContainerExtend> container = Node().Above<UIDragDropContainerExtend>();
    m_BeforeParent = container ? &container->Node() : nullptr;
    DragItem::OnDragDropStart();
    if (IsTravelling())
        Node().SetScale(DRAG_ITEM_UPSCALE);
}

void UIDragDropItemExtend::OnDragDropRelease(const Ref<SceneObject>& surface)
{
    if (IsTravelling())
        Node().SetScale(1);

    if (!surface)
        DragItem::OnDragDropRelease(nullptr);
    else if (const Ref<UIDragDropContainerExtend> container = surface->Above<UIDragDropContainerExtend>())
        DropInto(*container, *surface);
    else if (const Ref<UIDragDropContainerExtend> storage = ReturnParent())
        DragItem::OnDragDropRelease(storage->Node());
    else
        Settle(surface);
}

void UIDragDropItemExtend::Settle(const Ref<SceneObject>& surface)
{
    DragItem::OnDragDropRelease(surface);
    Node().SetPosition({});
}

void UIDragDropItemExtend::DropInto(UIDragDropContainerExtend& container, SceneObject& surface)
{
    const Ref<UIDragDropItemExtend> occupant = container.m_IsEquipSlot ? OccupantOf(container, surface) : nullptr;
    // If an equipment slot is occupied, the two items change places. This is possible only if the dragged item comes
    // from a container.
    if (container.m_IsEquipSlot ? occupant && !m_BeforeParent : !container.CanAppendItem())
        return Settle(nullptr);

    Settle(surface);
    m_Restriction = container.m_Restriction.value_or(m_Restriction);
    if (occupant)
        occupant->OnDragDropCancelRelease(m_BeforeParent);
}

// Returns the item in `slot` that this item replaces, or null. Prefers the one under the finger.
Ref<UIDragDropItemExtend> UIDragDropItemExtend::OccupantOf(const UIDragDropContainerExtend& slot, SceneObject& surface)
{
    std::vector<Ref<UIDragDropItemExtend>> items = slot.Items();
    std::erase(items, Ref<UIDragDropItemExtend>(this));
    for (const Ref<UIDragDropItemExtend>& item : items)
        if (surface.IsAtOrBelow(item->Node()))
            return item;
    return items.empty() ? nullptr : items.front();
}

Ref<UIDragDropContainerExtend> UIDragDropItemExtend::ReturnParent() const
{
    if (!m_BeforeParent || !m_BeforeParent->Above<UIDragDropContainerExtend>()->m_IsEquipSlot)
        return nullptr;
    for (const Ref<UIDragDropContainerExtend>& container : m_ReturnParentList)
        if (container && container->CanAppendItem())
            return container;
    return nullptr;
}
