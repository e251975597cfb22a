#pragma once

#include "Engine/Scene/SceneObject.h"

class ScrollView;
class TouchArea;

// What lies under a pixel of the screen.
namespace HitTest
{
// In interface units; 5.5 millimetres on a phone.
constexpr float FINGERTIP = 60;

// The topmost touch area at this pixel: by layer, then panel depth, then widget depth, then the newest. The parts of an
// area outside its panels' clip areas can't be touched.
Ref<TouchArea> AreaAt(Vec2 pixel);
// Like AreaAt, but considers only these areas.
Ref<TouchArea> AreaAt(Vec2 pixel, const std::vector<Ref<TouchArea>>& areas);
// The touch area that a finger at this pixel most likely means. A control that is smaller than a fingertip also gets
// touches just beside it, unless they lie on a neighbour.
Ref<TouchArea> AreaMeantAt(Vec2 pixel);
// The scroll view that a drag from this pixel moves: the topmost one that nothing else covers. If there is none, a list
// just beside the finger moves, since a thumb often lies beside a list at the edge of the screen. But no such list
// moves if the touched object handles drags itself, like the map.
Ref<ScrollView> ScrollViewAt(Vec2 pixel, const Ref<TouchArea>& touched);

// Converts a screen pixel to world coordinates, as seen by the camera that draws the object.
Vec2 WorldPoint(const SceneObject& object, Vec2 pixel);
// Converts a movement of the finger to the coordinates of the object `space`.
Vec2 LocalStep(const SceneObject& space, Vec2 pixels);
} // namespace HitTest
