#include "Project/Popup/DragDrop/SlotDragDrop.h"

#include "Engine/Input/Input.h"
#include "Engine/Interface/Panel.h"
#include "Engine/Interface/ScrollView.h"
#include "Engine/Interface/Widget.h"
#include "Engine/Scene/Application.h"
#include "Project/Global/GL.h"

namespace
{
// A dragged item is drawn in front of every popup, but behind the fade between scenes.
constexpr int DRAG_DEPTH = 8500;

void ProvideDragRoot()
{
    if (DragRoot::Current())
        return;
    const Ref<SceneObject> root = GL::Inst().GameUIRootObj()->CreateChild("DragUIRoot");
    root->Add<Panel>()->SetDepth(DRAG_DEPTH);
    root->Add<DragRoot>();
}
} // namespace

// Makes sure that the item is drawn in front of every slot, even of slots that are created later.
void SlotDragItem::OnCreate()
{
    UIDragDropItemExtend::OnCreate();
    for (const Ref<Widget>& widget : Node().AllBelow<Widget>(Hidden::Include))
        widget->SetDepth(widget->Depth() + 1);
}

void SlotDragItem::OnDragStart()
{
    UIDragDropItemExtend::OnDragStart();
    const Ref<ScrollView> list = Node().Above<ScrollView>();
    const Vec2 way = App().Single<Input>().LastStep();
    const ScrollAxis axis = std::abs(way.x) > std::abs(way.y) ? ScrollAxis::Horizontal : ScrollAxis::Vertical;
    if (!list || !list->CanScroll() || list->m_Axis != axis)
        StartDragging();
}

void SlotDragItem::OnPress(bool down)
{
    m_WasAsked = false;
    UIDragDropItemExtend::OnPress(down);
}

Ref<DragItem> SlotDragItem::StartDragging()
{
    if (std::exchange(m_WasAsked, true) || !Node().Above<SlotContainer>())
        return nullptr;
    if (CanLeave())
        return UIDragDropItemExtend::StartDragging();
    // The item stays. Claim the drag anyway, so that lifting the finger doesn't count as a tap on the item.
    App().Single<Input>().ClaimDrag();
    return nullptr;
}

void SlotDragItem::OnDragDropStart()
{
    const Ref<SlotContainer> source = Node().Above<SlotContainer>();
    ProvideDragRoot();
    UIDragDropItemExtend::OnDragDropStart();
    source->m_Carried = &Node();
    OnMoved();
    source->CheckContainerItemChange();
}

// First puts the item back, so that nothing has to be undone if the drop is refused.
void SlotDragItem::OnDragDropRelease(const Ref<SceneObject>& surface)
{
    if (!m_BeforeParent)
        return Destroy(Node());
    const Ref<SlotContainer> source = m_BeforeParent->Get<SlotContainer>();
    const Ref<SlotContainer> target = surface ? surface->Above<SlotContainer>() : nullptr;
    source->m_Carried = nullptr;
    DragItem::OnDragDropRelease(nullptr);
    Node().SetScale(1);
    if (target && target != source)
        DropOn(*target, *source);

    const Ref<SlotContainer> landed = Node().Above<SlotContainer>();
    OnMoved();
    source->CheckContainerItemChange();
    if (landed && landed != source)
        landed->CheckContainerItemChange();
}

void SlotDragItem::MoveInto(SlotContainer& container)
{
    Node().SetParent(container.m_Content ? *container.m_Content : container.Node());
    Node().SetPosition({});
    OnMoved();
}
