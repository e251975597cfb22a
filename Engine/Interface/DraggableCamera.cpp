#include "Engine/Interface/DraggableCamera.h"

#include "Engine/Input/Input.h"
#include "Engine/Interface/Tweens.h"
#include "Engine/Interface/Widget.h"
#include "Engine/Scene/Application.h"
#include "Engine/Scene/Camera.h"
#include "Engine/Scene/Templates.h"

#include <cmath>

REGISTER_COMPONENT(DraggableCamera, "draggable-camera");

namespace
{
// Rates per second. FOLLOWING: how fast the measured speed adapts to the finger's speed. FRICTION: how fast a glide
// slows down.
constexpr float FOLLOWING = 40;
constexpr float FRICTION = 5;
// In units per second. A slower glide ends.
constexpr float RESTING_SPEED = 12;
// A drag can end before its speed has been measured. If it was shorter than this, it was a tap with a finger that
// slipped, and causes no glide.
constexpr double SLIP_SECONDS = 0.05;
} // namespace

void DraggableCamera::Read(const Attributes& attributes)
{
    m_BoundsPath = attributes.Text("bounds", m_BoundsPath);
}

void DraggableCamera::OnCreate()
{
    if (!m_BoundsPath.empty())
        m_BoundsRoot = Node().Parent()->Find(m_BoundsPath);
    App().Single<Input>().OnDrag.Add(HANDLER(OnDrag));
}

Vec2 DraggableCamera::RestingPlace(Vec2 worldPoint, float size) const
{
    if (m_BoundsRoot)
    {
        const Rect view = Rect::Around(worldPoint, Vec2{Node().Get<Camera>()->Ratio(), 1} * (2 * size));
        worldPoint -= Widget::WorldBounds(*m_BoundsRoot).OffsetInto(view);
    }
    return Node().Parent()->ToLocal(worldPoint);
}

void DraggableCamera::MoveTo(Vec2 worldPoint, const TweenTiming& timing)
{
    const Vec2 place = RestingPlace(worldPoint, Node().Get<Camera>()->Size());
    Stop();
    if (m_BoundsRoot)
        AddTween<TweenPosition>(Node(), Node().Position(), place, timing);
    else
        Node().SetPosition(place);
}

void DraggableCamera::Stop()
{
    m_Moving.Stop();
    m_IsHeld = false;
    RemoveTweens<TweenPosition>(Node());
}

void DraggableCamera::OnDrag(const Ref<SceneObject>& pressed, Vec2 pixels)
{
    const Ref<Camera> camera = Node().Get<Camera>();
    // Once the camera is held, the drag continues even if the object that was pressed is gone.
    if (!m_IsHeld)
    {
        if (!IsActive() || !pressed || pressed->DrawnLayer() != camera->Shows())
            return;
        Stop();
        m_IsHeld = true;
        m_Moving = StartRoutine(FollowAndGlide());
    }
    const Vec2 step = -pixels / camera->View().PixelsPerUnit();
    m_Dragged += step;
    m_LastDragTime = App().Time().Now(Clock::Real);
    Shift(step);
}

Routine DraggableCamera::FollowAndGlide()
{
    const Input& input = App().Single<Input>();
    const FrameTime& time = App().Time();
    // Start the measurement at the previous frame, since the drag began after that frame.
    double last = time.Now(Clock::Real) - time.Delta(Clock::Real);
    Vec2 speed;
    const auto measure = [&](double now)
    {
        const float seconds = std::max(float(now - std::exchange(last, now)), Application::FRAME / 4);
        speed += (std::exchange(m_Dragged, {}) / seconds - speed) * (1 - std::exp(-FOLLOWING * seconds));
    };
    m_Dragged = {};
    for (co_await NextFrame(); input.IsFingerDown(); co_await NextFrame())
        measure(time.Now(Clock::Real));
    // At a low frame rate, a quick flick can end before its speed has been measured.
    if (speed == Vec2() && m_LastDragTime - last > SLIP_SECONDS)
        measure(m_LastDragTime);
    m_IsHeld = false;
    for (; speed.Length() > RESTING_SPEED && !input.IsFingerDown(); co_await NextFrame())
    {
        const Vec2 lost = speed * (1 - std::exp(-FRICTION * App().Time().Delta(Clock::Real)));
        speed -= lost;
        Shift(lost / FRICTION);
    }
}

void DraggableCamera::Shift(Vec2 step)
{
    Node().SetPosition(RestingPlace(Node().WorldPosition() + step, Node().Get<Camera>()->Size()));
    OnMoved.Raise();
}
