#include "Engine/Interface/ScrollBar.h"

#include "Engine/Core/Numbers.h"
#include "Engine/Input/Input.h"
#include "Engine/Interface/ScrollView.h"
#include "Engine/Interface/Widget.h"
#include "Engine/Scene/Application.h"
#include "Engine/Scene/Templates.h"

REGISTER_COMPONENT(ScrollBar, "scrollbar");

namespace
{
constexpr float SHORTEST_THUMB = 32;
}

void ScrollBar::SetValue(float value)
{
    if (m_View)
        m_View->SetAmount(value);
    else
        Show(Clamp01(value));
}

void ScrollBar::Follow(ScrollView& view, float value, float size)
{
    m_View = view;
    m_Size = size;
    Show(value);
}

void ScrollBar::Show(float value)
{
    const bool hasChanged = std::exchange(m_Value, value) != value;
    const Ref<Widget> thumb = Node().Find<Widget>("Thumb");
    if (thumb && Node().Get<Widget>())
    {
        const Rect travel = Travel();
        const Vec2 size = Node().Get<Widget>()->Size() - travel.Size();
        thumb->SetSize(IsVertical() ? Vec2{thumb->Size().x, size.y} : Vec2{size.x, thumb->Size().y});
        const Vec2 middle = {travel.min.x + travel.Width() * value, travel.max.y - travel.Height() * value};
        thumb->Node().SetPosition(middle - thumb->LocalRect().Center());
        thumb->Node().SetActive(m_Size < 1);
    }
    if (hasChanged)
        OnChange.Raise();
}

bool ScrollBar::IsVertical() const
{
    return !m_View || m_View->m_Axis == ScrollAxis::Vertical;
}

Rect ScrollBar::Travel() const
{
    const Rect track = Node().Get<Widget>()->LocalRect();
    const auto spare = [&](float length) { return std::max(0.f, length - std::max(length * m_Size, SHORTEST_THUMB)); };
    return Rect::Around(track.Center(), IsVertical() ? Vec2{0, spare(track.Height())} : Vec2{spare(track.Width()), 0});
}

float ScrollBar::FingerValue() const
{
    const Rect travel = Travel();
    if (travel.Size() == Vec2())
        return m_Value;
    const Vec2 finger = Node().ToLocal(App().Single<Input>().LastTouchSeenBy(Node()));
    return IsVertical() ? (travel.max.y - finger.y) / travel.Height() : (finger.x - travel.min.x) / travel.Width();
}

// Checks only the position along the bar. Across it, the finger may be anywhere in the touch area.
bool ScrollBar::IsFingerOnThumb() const
{
    const Ref<Widget> thumb = Node().Find<Widget>("Thumb");
    if (!thumb || !thumb->IsActive())
        return false;
    const Vec2 finger = App().Single<Input>().LastTouchSeenBy(Node());
    const Vec2 gap = Rect{finger, finger}.OffsetInto(thumb->WorldRect());
    return (IsVertical() ? gap.y : gap.x) == 0;
}

void ScrollBar::OnPress(bool down)
{
    m_Grip.reset();
    if (!down || !IsFingerOnThumb())
        return;
    App().Single<Input>().ClaimDrag();
    m_Grip = m_Value - FingerValue();
}

void ScrollBar::OnDrag(Vec2)
{
    if (m_Grip)
        SetValue(FingerValue() + *m_Grip);
}

void ScrollBar::OnClick()
{
    SetValue(FingerValue());
}
