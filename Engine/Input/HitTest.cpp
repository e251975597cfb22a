#include "Engine/Input/HitTest.h"

#include "Engine/Interface/Button.h"
#include "Engine/Interface/Panel.h"
#include "Engine/Interface/ScrollBar.h"
#include "Engine/Interface/ScrollView.h"
#include "Engine/Interface/Slider.h"
#include "Engine/Interface/TextInput.h"
#include "Engine/Interface/TouchArea.h"
#include "Engine/Interface/Widget.h"
#include "Engine/Scene/Application.h"
#include "Engine/Scene/Camera.h"

namespace
{
// An object's layer and draw order. Of two objects, the one with the greater pair lies on top.
using Height = std::pair<int, DrawOrder>;

Height HeightOf(const SceneObject& object, const DrawOrder& order)
{
    // Negative, since Layer lists the topmost layer first.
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

// The active candidate with the highest rank. `rank` returns nullopt for a candidate that doesn't count.
template <class T, class Measure>
Ref<T> Highest(const std::vector<Ref<T>>& candidates, Measure rank)
{
    Ref<T> best;
    decltype(rank(*best)) highest;
    for (const Ref<T>& candidate : candidates)
    {
        const auto its = candidate->IsActive() ? rank(*candidate) : std::nullopt;
        if (!its || its < highest)
            continue;
        best = candidate;
        highest = its;
    }
    return best;
}

// The step from the finger to the nearest point of an area, in world coordinates.
Vec2 Gap(const SceneObject& object, const Rect& area, Vec2 pixel)
{
    const Vec2 finger = HitTest::WorldPoint(object, pixel);
    return Rect{finger, finger}.OffsetInto(area);
}

// ---- Small controls near the finger

bool IsControl(const SceneObject& object)
{
    return object.Get<Button>() || object.Get<TextInput>() || object.Get<Slider>();
}

// Whether the control `area` is visible and lies on top of `ground`. `ground` is what the finger has hit, such as a
// list row, a popup's background or the map.
bool LiesOn(const Ref<TouchArea>& ground, const TouchArea& area)
{
    const SceneObject& object = area.Node();
    const Vec2 middle = Camera::ViewOf(object.DrawnLayer()).WorldToScreen(object.World().Point(area.Center()));
    return Covers(object, area.Area(), middle) &&
           (!ground || (HeightOf(object, area.Order()) > HeightOf(ground->Node(), ground->Order()) &&
                        Covers(ground->Node(), ground->Area(), middle)));
}

// How near the finger is to a control that it has just missed; a greater value is nearer. Returns nullopt for any other
// area.
std::optional<float> Nearness(const TouchArea& area, Vec2 pixel, const Ref<TouchArea>& hit)
{
    const Rect own = area.Node().World().Bounds(area.Area());
    const Vec2 gap = Gap(area.Node(), own, pixel);
    const auto isNear = [](float side, float size)
    { return side == 0 || std::abs(side) <= (HitTest::FINGERTIP - size) / 2; };
    if (!isNear(gap.x, own.Width()) || !isNear(gap.y, own.Height()) || !IsControl(area.Node()) || !LiesOn(hit, area))
        return std::nullopt;
    return -gap.Length();
}

// ---- Scroll views near the finger

Height HeightOf(const ScrollView& view)
{
    const Ref<Panel> panel = view.Node().Get<Panel>();
    return HeightOf(view.Node(), {panel->Depth(), panel->Serial()});
}

bool IsCovered(const ScrollView& view, const Ref<TouchArea>& touched)
{
    return touched && !touched->Node().IsAtOrBelow(view.Node()) &&
           HeightOf(touched->Node(), touched->Order()) > HeightOf(view);
}

// How near the finger is to the scroll view; a greater value is nearer. The finger must be just left or right of a
// vertical list, or just above or below a horizontal one. Otherwise this returns nullopt.
std::optional<float> Nearness(const ScrollView& view, Vec2 pixel, const Ref<TouchArea>& touched)
{
    const Ref<Panel> panel = view.Node().Get<Panel>();
    const std::optional<Rect> window = panel ? panel->WorldClip() : std::nullopt;
    if (!window || window->IsEmpty() || !view.CanScroll() || IsCovered(view, touched))
        return std::nullopt;
    const Vec2 gap = Gap(view.Node(), *window, pixel);
    const bool isVertical = view.m_Axis == ScrollAxis::Vertical;
    const float across = std::abs(isVertical ? gap.x : gap.y);
    if (across > HitTest::FINGERTIP || (isVertical ? gap.y : gap.x) != 0)
        return std::nullopt;
    return -across;
}

// Whether a finger that touches this object can scroll a list close by. A finger on the map can't, since it drags the
// map.
bool LeavesDragsToLists(const SceneObject& object)
{
    return object.DrawnLayer() == Layer::Interface &&
           (object.Get<ScrollBar>() || object.GetAll<TouchListener>().empty());
}
} // namespace

// ---- Finding what is touched

Ref<TouchArea> HitTest::AreaAt(Vec2 pixel)
{
    return AreaAt(pixel, App().Root().AllBelow<TouchArea>());
}

Ref<TouchArea> HitTest::AreaAt(Vec2 pixel, const std::vector<Ref<TouchArea>>& areas)
{
    return Highest(areas,
                   [&](const TouchArea& area) -> std::optional<Height>
                   {
                       if (!Covers(area.Node(), area.Area(), pixel))
                           return std::nullopt;
                       return HeightOf(area.Node(), area.Order());
                   });
}

Ref<TouchArea> HitTest::AreaMeantAt(Vec2 pixel)
{
    const std::vector<Ref<TouchArea>> areas = App().Root().AllBelow<TouchArea>();
    const Ref<TouchArea> hit = AreaAt(pixel, areas);
    const Ref<TouchArea> missed = Highest(areas, [&](const TouchArea& area) { return Nearness(area, pixel, hit); });
    return missed ? missed : hit;
}

Ref<ScrollView> HitTest::ScrollViewAt(Vec2 pixel, const Ref<TouchArea>& touched)
{
    const std::vector<Ref<ScrollView>> views = App().Root().AllBelow<ScrollView>();
    const Ref<ScrollView> under =
        Highest(views,
                [&](const ScrollView& view) -> std::optional<Height>
                {
                    const Ref<Panel> panel = view.Node().Get<Panel>();
                    if (!panel || !Covers(view.Node(), panel->LocalClip(), pixel) || IsCovered(view, touched))
                        return std::nullopt;
                    return HeightOf(view);
                });
    if (under || (touched && !LeavesDragsToLists(touched->Node())))
        return under;
    return Highest(views, [&](const ScrollView& view) { return Nearness(view, pixel, touched); });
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
