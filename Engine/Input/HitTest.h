#pragma once

#include "Engine/Scene/SceneObject.h"

class ScrollView;
class TouchArea;

// What lies under a pixel of the screen.
namespace HitTest
{
// The topmost touch area: by camera, then panel depth, then widget depth, then the later in the tree. Clip areas cut
// it.
Ref<TouchArea> AreaAt(Vec2 pixel);
// As if there were only these.
Ref<TouchArea> AreaAt(Vec2 pixel, const std::vector<Ref<TouchArea>>& areas);
// The scroll view that a drag from here moves: the topmost that no touch area from outside it covers.
Ref<ScrollView> ScrollViewAt(Vec2 pixel, const Ref<TouchArea>& touched);

// In the world, as the camera that draws the object sees it.
Vec2 WorldPoint(const SceneObject& object, Vec2 pixel);
// A step of the finger in the object's own space.
Vec2 LocalStep(const SceneObject& space, Vec2 pixels);
} // namespace HitTest
