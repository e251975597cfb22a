#include "Engine/Interface/ScrollView.h"

#include "Engine/Core/Numbers.h"
#include "Engine/Interface/FindNear.h"
#include "Engine/Interface/Panel.h"
#include "Engine/Interface/ScrollBar.h"
#include "Engine/Interface/Widget.h"
#include "Engine/Scene/Application.h"
#include "Engine/Scene/Templates.h"

REGISTER_COMPONENT_AND_ATTRIBUTE(ScrollView, "scroll");

namespace
{
// Rates per second: how fast a glide slows down within the bounds and beyond them, and how fast contents spring back.
constexpr float FRICTION = 3;
constexpr float BRAKE = 30;
constexpr float SPRING = 14;
// In units per second. A glide ends below RESTING_SPEED. Above CATCHING_SPEED, a touch stops the list and doesn't count
// as a tap.
constexpr float RESTING_SPEED = 12;
constexpr float CATCHING_SPEED = 150;
// If the finger has not moved for this long, letting go causes no glide.
constexpr double RESTING_SECONDS = 0.08;
constexpr float WHEEL_STEP = 80;
// Smaller distances count as 0.
constexpr float HAIR = 0.01f;
} // namespace

void ScrollView::Read(const Attributes& attributes)
{
    m_Axis = attributes.Choice("scroll", m_Axis);
    m_BarPath = attributes.Text("scroll-bar", m_BarPath);
    m_Padding = attributes.Number("scroll-padding", m_Padding);
    m_DragWhenFits = attributes.Flag("drag-when-fits", m_DragWhenFits);
}

void ScrollView::OnStart()
{
    Measure();
    UpdateBar();
}

// A view that is hidden in the middle of a glide must be within its bounds when it is shown again.
void ScrollView::OnDisable()
{
    const bool wasMoving = IsMoving() || m_WasDragged;
    m_WasDragged = false;
    Stop();
    if (wasMoving && IsAlive() && Node().IsAlive())
        Advance(-Excess());
}

Ref<ScrollBar> ScrollView::Bar() const
{
    if (!m_Bar)
        m_Bar = FindNear<ScrollBar>(Node(), m_BarPath);
    return m_Bar;
}

// ---- Size and scroll position
// Distances count along the axis, from the start of the contents towards their end.

Rect ScrollView::Window() const
{
    return Node().Get<Panel>()->LocalClip();
}

void ScrollView::Measure()
{
    const Rect bounds = Widget::LocalBounds(Node());
    const Vec2 room = m_Axis == ScrollAxis::Vertical ? Vec2{0, m_Padding} : Vec2{m_Padding, 0};
    // Without contents, there is nothing to scroll.
    m_Contents = bounds.Size() == Vec2() ? Window() : Rect{bounds.min - room, bounds.max + room};
}

float ScrollView::Along(Vec2 step) const
{
    return m_Axis == ScrollAxis::Vertical ? step.y : -step.x;
}

float ScrollView::Distance() const
{
    const Rect window = Window();
    return Along({m_Contents.min.x - window.min.x, m_Contents.max.y - window.max.y});
}

float ScrollView::Range() const
{
    return std::max(0.f, std::abs(Along(m_Contents.Size())) - std::abs(Along(Window().Size())));
}

bool ScrollView::CanScroll() const
{
    return Range() > HAIR;
}

float ScrollView::Amount() const
{
    return CanScroll() ? Clamp01(Distance() / Range()) : 0;
}

float ScrollView::Excess() const
{
    return Distance() - (CanScroll() ? std::clamp(Distance(), 0.f, Range()) : m_Rest);
}

Vec2 ScrollView::Overshoot() const
{
    const Vec2 offset = m_Contents.OffsetInto(Window());
    return m_Axis == ScrollAxis::Vertical ? Vec2{0, offset.y} : Vec2{offset.x, 0};
}

bool ScrollView::HasRoomFor(Vec2 step) const
{
    const float along = Along(step);
    return CanScroll() && !(along < 0 && Distance() < HAIR) && !(along > 0 && Distance() > Range() - HAIR);
}

// ---- Moving the contents and the scroll bar

void ScrollView::MoveBy(Vec2 step)
{
    if (step == Vec2())
        return;
    const Ref<Panel> panel = Node().Get<Panel>();
    panel->SetClipOffset(panel->ClipOffset() - step);
    Node().SetPosition(Node().Position() + step * Node().Scale());
    UpdateBar();
    OnScroll.Raise();
}

void ScrollView::Advance(float distance)
{
    MoveBy(m_Axis == ScrollAxis::Vertical ? Vec2{0, distance} : Vec2{-distance, 0});
}

void ScrollView::SetAmount(float amount)
{
    Measure();
    JumpTo(Range() * Clamp01(amount));
}

void ScrollView::ShowRow(int index, float pitch)
{
    Measure();
    JumpTo(pitch * index + (pitch - std::abs(Along(Window().Size()))) / 2);
}

void ScrollView::JumpTo(float distance)
{
    Stop();
    m_Rest = 0;
    Advance(std::clamp(distance, 0.f, Range()) - Distance());
    UpdateBar();
}

void ScrollView::KeepInBounds()
{
    Measure();
    const Vec2 overshoot = Overshoot();
    if (overshoot != Vec2())
        Stop();
    MoveBy(overshoot);
    UpdateBar();
}

void ScrollView::UpdateBar()
{
    const float window = std::abs(Along(Window().Size()));
    if (const Ref<ScrollBar> bar = Bar())
        bar->Follow(*this, Amount(), CanScroll() ? window / (window + Range()) : 1);
}

void ScrollView::Stop()
{
    m_Moving.Stop();
    m_Speed = 0;
}

// ---- Scrolling by finger or mouse wheel

bool ScrollView::IsGliding() const
{
    return IsMoving() && std::abs(m_Speed) > CATCHING_SPEED;
}

void ScrollView::Hold()
{
    Measure();
    if (!IsMoving())
        m_Rest = Distance();
    Stop();
    m_LastDragTime = App().Time().Now(Clock::Real);
}

void ScrollView::Drag(Vec2 step)
{
    if (!CanScroll() && !m_DragWhenFits)
        return;
    const FrameTime& time = App().Time();
    const double now = time.Now(Clock::Real);
    // If the touch began in this frame, its exact time is unknown. So assume that the movement took half a frame.
    const float atLeast = std::max(time.Delta(Clock::Real), Application::FRAME) / 2;
    const float seconds = std::max(float(now - std::exchange(m_LastDragTime, now)), atLeast);
    const float along = Along(step);
    m_Speed = std::lerp(m_Speed, along / seconds, 0.6f);
    m_WasDragged = true;
    // While the contents are pulled further beyond the bounds, they move half as far as the finger.
    Advance(Excess() * along > 0 ? along / 2 : along);
}

void ScrollView::LetGo()
{
    if (!IsActive())
        return;
    if (App().Time().Now(Clock::Real) - m_LastDragTime > RESTING_SECONDS)
        m_Speed = 0;
    const bool wasDragged = std::exchange(m_WasDragged, false);
    if (m_Speed != 0 || std::abs(Excess()) > HAIR)
        m_Moving = StartRoutine(Glide());
    if (wasDragged)
        OnDragEnd.Raise(Overshoot());
}

void ScrollView::Turn(float notches)
{
    Measure();
    if (CanScroll())
        JumpTo(Distance() - notches * WHEEL_STEP);
}

Routine ScrollView::Glide()
{
    // The contents spring back for at most one second. In a long list, rounding errors could otherwise keep this loop
    // running forever.
    for (float springing = 0; springing < 1;)
    {
        co_await NextFrame();
        const float seconds = App().Time().Delta(Clock::Real);
        const float excess = Excess();
        const float rate = std::abs(excess) > HAIR ? BRAKE : FRICTION;
        const float lost = m_Speed * (1 - std::exp(-rate * seconds));
        m_Speed -= lost;
        if (std::abs(m_Speed) < RESTING_SPEED)
        {
            springing += seconds;
            if (std::abs(excess) < 0.5f)
                break;
        }
        Advance(lost / rate - excess * (1 - std::exp(-SPRING * seconds)));
        // A handler of OnScroll may have stopped the glide.
        if (!IsMoving())
            co_return;
    }
    m_Speed = 0;
    Advance(-Excess());
}
