/*
 * Pans a camera over a background as the user drags, and lets the movement fade out afterwards.
 * Drag steps and glide steps both go through `DoPanning`, which also applies the limits of the
 * background. `OnDrag` remembers its last step so that `StartFadeAnim` can continue from it, and a
 * new press stops the glide.
 */
#include "Project/ETC/SimpleLogic/MapPanning.h"

#include "Engine/Interface/Widget.h"
#include "Engine/Scene/Application.h"
#include "Engine/Scene/Camera.h"
#include "Engine/Scene/Templates.h"

#include <cmath>
#include <numbers>

REGISTER_COMPONENT(MapPanning, "map-panning");

void MapPanning::Read(const Attributes& attributes)
{
    m_CameraPath = attributes.Text("camera", m_CameraPath);
    m_BackgroundPath = attributes.Text("background", m_BackgroundPath);
    m_Clock = attributes.Choice("clock", m_Clock);
}

void MapPanning::OnCreate()
{
    if (!m_CameraPath.empty())
        m_PanningCamera = Node().Parent()->Find<Camera>(m_CameraPath);
    if (!m_BackgroundPath.empty())
        m_PanningObject = Node().Parent()->Find(m_BackgroundPath);
}

Rect MapPanning::Background() const
{
    const Ref<Widget> picture = m_PanningObject->Get<Widget>();
    // Without a widget, the object's scale serves as its size.
    return Rect::Around(m_PanningObject->Position(), picture ? picture->Size() : m_PanningObject->Scale());
}

void MapPanning::AdjustResolution()
{
    const Vec2 size = Background().Size();
    // The camera's size is half the height of its view, hence the halving. It can only shrink
    // here: a 2000 by 1000 background at ratio 1.6 allows min(625, 500) = 500.
    m_PanningCamera->SetSize(std::min({m_PanningCamera->Size(), size.x / m_PanningCamera->Ratio() / 2, size.y / 2}));
}

void MapPanning::DoPanning(Vec2 delta)
{
    const float pace = m_Clock == Clock::Real ? 1 : App().Time().Scale();
    SceneObject& camera = m_PanningCamera->Node();
    // Subtracts because the camera must move against the drag for the map to follow it. The
    // division converts pixels to scene units.
    const Vec2 place = camera.Position() - delta * (pace / m_PanningCamera->View().PixelsPerUnit());
    camera.SetPosition(place - Background().OffsetInto(Rect::Around(place, m_PanningCamera->ViewSize())));
}

void MapPanning::OnPress(bool down)
{
    if (down)
        StopFadeAnim();
}

void MapPanning::OnDrag(Vec2 step)
{
    m_LastPanningDelta = step;
    DoPanning(step);
}

void MapPanning::StartFadeAnim(Vec2 delta)
{
    if (delta == Vec2{})
        delta = std::exchange(m_LastPanningDelta, {});
    StopFadeAnim();
    if (std::abs(delta.x) > 1 || std::abs(delta.y) > 1)
        m_Gliding = StartRoutine(Glide(delta / 3));
}

Routine MapPanning::Glide(Vec2 step)
{
    for (float time = 0;;)
    {
        co_await NextFrame();
        time += App().Time().Delta(m_Clock);
        // Must come before the move: past the duration the cosine turns negative and the map would
        // slide back.
        if (time > PANNING_FADE_DURATION)
            co_return;
        // The cosine falls from 1 to 0, slowly at first; halfway through, the step is still about
        // 71 %.
        DoPanning(step * std::cos(time / PANNING_FADE_DURATION * std::numbers::pi_v<float> / 2));
    }
}
