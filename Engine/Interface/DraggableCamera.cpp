#include "Engine/Interface/DraggableCamera.h"

#include "Engine/Interface/Tweens.h"
#include "Engine/Interface/Widget.h"
#include "Engine/Scene/Camera.h"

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
    RemoveTweens<TweenPosition>(Node());
    if (m_BoundsRoot)
        AddTween<TweenPosition>(Node(), Node().Position(), place, timing);
    else
        Node().SetPosition(place);
}
