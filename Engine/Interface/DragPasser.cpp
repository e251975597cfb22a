#include "Engine/Interface/DragPasser.h"

#include "Engine/Interface/FindNear.h"
#include "Engine/Interface/ScrollView.h"
#include "Engine/Scene/Templates.h"

REGISTER_COMPONENT(DragPasser, "drag-passer");

void DragPasser::Read(const Attributes& attributes)
{
    m_ViewPath = attributes.Text("view", m_ViewPath);
    m_OuterPath = attributes.Text("outer", m_OuterPath);
}

void DragPasser::OnCreate()
{
    if (!m_View)
        m_View = FindNear<ScrollView>(Node(), m_ViewPath);
    if (!m_Outer)
        m_Outer = FindNear<ScrollView>(Node(), m_OuterPath);
}

Ref<ScrollView> DragPasser::Inner() const
{
    return m_View ? m_View : Node().Above<ScrollView>();
}

Ref<ScrollView> DragPasser::ViewFor(Vec2 step) const
{
    const Ref<ScrollView> inner = Inner();
    if (!inner || !m_Outer)
        return inner;
    const bool keepsIt = inner->m_Axis == ScrollAxis::Vertical && inner->HasRoomFor(step);
    return keepsIt ? inner : m_Outer;
}
