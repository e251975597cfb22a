#include "Engine/Input/HitTest.h"

#include "Engine/Interface/Panel.h"
#include "Engine/Interface/ScrollView.h"
#include "Engine/Interface/TouchArea.h"
#include "Engine/Interface/Widget.h"
#include "Engine/Scene/Application.h"
#include "Engine/Scene/Camera.h"

namespace
{
// The greater lies on top.
using Height = std::pair<int, DrawOrder>;

Height HeightOf(const SceneObject& object, const DrawOrder& order)
{
    // The layers are declared from the top.
    return {-static_cast<int>(object.DrawnLayer()), order};
}

bool Covers(const SceneObject& object, const Rect& area, Vec2 pixel)
{
    const CameraView view = Camera::ViewOf(object.DrawnLayer());
    const Vec2 point = view.ScreenToWorld(pixel);
    const std::optional<Affine> toLocal = object.World().Inverse();
    if (!toLocal || area.IsEmpty() || !area.Contains(toLocal->Point(point)) || !view.pixels.Contains(pixel))
        return false;
    const Ref<Panel> panel = object.Above<Panel>();
    const std::optional<Rect> clip = panel ? panel->WorldClip() : std::nullopt;
    return !clip || clip->Contains(point);
}

// Among those that are active; `height` gives none for one that is not there.
template <class T, class Measure>
Ref<T> Topmost(const std::vector<Ref<T>>& candidates, Measure height)
{
    Ref<T> best;
    std::optional<Height> highest;
    for (const Ref<T>& candidate : candidates)
    {
        const std::optional<Height> its = candidate->IsActive() ? height(*candidate) : std::nullopt;
        if (!its || its < highest)
            continue;
        best = candidate;
        highest = its;
    }
    return best;
}
} // namespace

Ref<TouchArea> HitTest::AreaAt(Vec2 pixel)
{
    return AreaAt(pixel, App().Root().AllBelow<TouchArea>());
}

Ref<TouchArea> HitTest::AreaAt(Vec2 pixel, const std::vector<Ref<TouchArea>>& areas)
{
    return Topmost(areas,
                   [&](const TouchArea& area) -> std::optional<Height>
                   {
                       if (!Covers(area.Node(), area.Area(), pixel))
                           return std::nullopt;
                       return HeightOf(area.Node(), area.Order());
                   });
}

Ref<ScrollView> HitTest::ScrollViewAt(Vec2 pixel, const Ref<TouchArea>& touched)
{
    return Topmost(App().Root().AllBelow<ScrollView>(),
                   [&](const ScrollView& view) -> std::optional<Height>
                   {
                       const Ref<Panel> panel = view.Node().Get<Panel>();
                       if (!panel || !Covers(view.Node(), panel->LocalClip(), pixel))
                           return std::nullopt;
                       const Height height = HeightOf(view.Node(), {panel->Depth(), panel->Serial()});
                       const bool isCovered = touched && !touched->Node().IsAtOrBelow(view.Node()) &&
                                              HeightOf(touched->Node(), touched->Order()) > height;
                       return isCovered ? std::nullopt : std::optional(height);
                   });
}

Vec2 HitTest::WorldPoint(const SceneObject& object, Vec2 pixel)
{
    return Camera::ViewOf(object.DrawnLayer()).ScreenToWorld(pixel);
}

Vec2 HitTest::LocalStep(const SceneObject& space, Vec2 pixels)
{
    const std::optional<Affine> toLocal = space.World().Inverse();
    return toLocal ? toLocal->Direction(pixels / Camera::ViewOf(space.DrawnLayer()).PixelsPerUnit()) : Vec2();
}
