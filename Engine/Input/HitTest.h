#pragma once

#include "Engine/Scene/SceneObject.h"

class ScrollView;
class TouchArea;

// What lies under a pixel of the screen.
namespace HitTest
{
// In units: five and a half millimetres on a phone.
constexpr float FINGERTIP = 60;

// The topmost touch area: by camera, then panel depth, then widget depth, then the later in the tree. Clip areas cut
// it.
Ref<TouchArea> AreaAt(Vec2 pixel);
// As if there were only these.
Ref<TouchArea> AreaAt(Vec2 pixel, const std::vector<Ref<TouchArea>>& areas);
// What a fingertip means there. A control that is smaller than one has the touches just beside it too, unless they lie
// on a neighbour.
Ref<TouchArea> AreaMeantAt(Vec2 pixel);
// The scroll view that a drag from here moves: the topmost that no touch area from outside it covers. A thumb at the
// edge of the screen lies beside a list, and moves it too where nothing else wants the touch.
Ref<ScrollView> ScrollViewAt(Vec2 pixel, const Ref<TouchArea>& touched);

// In the world, as the camera that draws the object sees it.
Vec2 WorldPoint(const SceneObject& object, Vec2 pixel);
// A step of the finger in the object's own space.
Vec2 LocalStep(const SceneObject& space, Vec2 pixels);
} // namespace HitTest
