#pragma once

#include "Engine/Scene/SceneObject.h"

class ScrollView;
class TouchArea;

// What lies under a pixel of the screen.
namespace HitTest
{
// The width of a fingertip in interface units. On a phone this is 5.5 millimetres.
constexpr float FINGERTIP = 60;

// The topmost touch area at this pixel, in the order in which layers, panels and widgets are drawn. Where a panel clips
// an area, the clipped part can't be touched.
Ref<TouchArea> AreaAt(Vec2 pixel);
// Like AreaAt, but considers only these areas.
Ref<TouchArea> AreaAt(Vec2 pixel, const std::vector<Ref<TouchArea>>& areas);
// The touch area that a finger at this pixel most likely means. A control that is smaller than a fingertip also gets
// touches just beside it, unless they lie on a neighbour.
Ref<TouchArea> AreaMeantAt(Vec2 pixel);
// The scroll view that a drag from this pixel moves. Usually it is the one under the finger. It can also be a list
// just beside the finger, since a thumb at the edge of the screen often misses the list.
Ref<ScrollView> ScrollViewAt(Vec2 pixel, const Ref<TouchArea>& touched);

// Converts a screen pixel to world coordinates, as seen by the camera that draws the object.
Vec2 WorldPoint(const SceneObject& object, Vec2 pixel);
// Converts a movement of the finger to the coordinates of the object `space`.
Vec2 LocalStep(const SceneObject& space, Vec2 pixels);
} // namespace HitTest
