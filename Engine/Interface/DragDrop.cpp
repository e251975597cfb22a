#include "Engine/Interface/DragDrop.h"

#include "Engine/Input/HitTest.h"
#include "Engine/Input/Input.h"
#include "Engine/Interface/FindNear.h"
#include "Engine/Scene/Application.h"
#include "Engine/Scene/Templates.h"

REGISTER_COMPONENT(DragRoot, "drag-root");
REGISTER_COMPONENT(DropContainer, "drop-container");
REGISTER_COMPONENT(DragItem, "drag-item");

Ref<SceneObject> DragRoot::Current()
{
    const std::vector<Ref<DragRoot>> roots = App().Root().AllBelow<DragRoot>();
    return roots.empty() ? nullptr : Ref<SceneObject>(roots.back()->Node());
}

void DropContainer::Read(const Attributes& attributes)
{
    m_ContentPath = attributes.Text("content", m_ContentPath);
}

void DropContainer::OnCreate()
{
    if (!m_Content)
        m_Content = FindNear(Node(), m_ContentPath);
}

void DragItem::Read(const Attributes& attributes)
{
    m_Restriction = attributes.Choice("restriction", m_Restriction);
}

void DragItem::OnCreate()
{
    Node().GetOrAdd<TouchArea>();
}

// ---- Touch events

void DragItem::OnPress(bool down)
{
    m_Holding.Stop();
    if (!down)
        StopDragging(App().Single<Input>().Surface());
    else if (m_Interactable && m_Restriction == DragRestriction::PressAndHold)
        m_Holding = StartRoutine(StartAfterHold());
}

Routine DragItem::StartAfterHold()
{
    co_await RealSeconds(m_HoldDelay);
    StartDragging();
}

void DragItem::OnDragStart()
{
    m_Holding.Stop();
    const Vec2 way = App().Single<Input>().LastStep();
    const DragRestriction itsWay =
        std::abs(way.x) > std::abs(way.y) ? DragRestriction::Horizontal : DragRestriction::Vertical;
    if (m_Restriction == DragRestriction::None || m_Restriction == itsWay)
        StartDragging();
}

void DragItem::OnDrag(Vec2 step)
{
    if (m_IsDragging && m_Interactable)
        OnDragDropMove(step);
}

// If an item is hidden in the middle of a drag, it returns to its old place. `Post` delays the return, since the object
// tree is still changing during OnDisable.
void DragItem::OnDisable()
{
    m_Holding.Stop();
    if (m_IsDragging && IsAlive())
        App().Post([item = Ref<DragItem>(this)] { item ? item->StopDragging(nullptr) : void(); });
}

void DragItem::StopDragging(const Ref<SceneObject>& surface)
{
    if (!std::exchange(m_IsDragging, false))
        return;
    OnDragDropRelease(surface);
    OnDragDropEnd();
}

// ---- Dragging and dropping the item

Ref<DragItem> DragItem::StartDragging()
{
    if (!m_Interactable || m_IsDragging)
        return nullptr;
    App().Single<Input>().ClaimDrag();
    m_IsDragging = true;
    OnDragDropStart();
    return this;
}

void DragItem::OnDragDropStart()
{
    m_FormerParent = Node().Parent();
    m_FormerPosition = Node().Position();
    Node().GetOrAdd<TouchArea>()->SetEnabled(false);
    if (const Ref<SceneObject> root = DragRoot::Current())
        Node().SetParent(*root, SceneObject::Keep::WorldPlace);
}

void DragItem::OnDragDropMove(Vec2 step)
{
    Node().SetPosition(Node().Position() + HitTest::LocalStep(*Node().Parent(), step));
}

void DragItem::OnDragDropRelease(const Ref<SceneObject>& surface)
{
    const Ref<SceneObject> home = std::exchange(m_FormerParent, nullptr);
    if (const Ref<TouchArea> area = Node().Get<TouchArea>())
        area->SetEnabled(true);

    if (const Ref<DropContainer> container = surface ? surface->Above<DropContainer>() : nullptr)
        Node().SetParent(container->m_Content ? *container->m_Content : container->Node(),
                         SceneObject::Keep::WorldPlace);
    else if (home)
    {
        Node().SetParent(*home, SceneObject::Keep::WorldPlace);
        Node().SetPosition(m_FormerPosition);
    }
}
