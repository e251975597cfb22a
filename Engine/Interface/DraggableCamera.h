#pragma once

#include "Engine/Interface/Tween.h"

// Beside a map's camera: it names the object whose widgets bound the map, and moves the view without leaving them.
// Places are in the space of the camera's parent.
class DraggableCamera : public Component
{
public:
    Ref<SceneObject> m_BoundsRoot;

    // Where the camera would stand to show this point of the world at this size. Nothing moves.
    Vec2 RestingPlace(Vec2 worldPoint, float size) const;
    // From where it stands, in place of any move under way. Without bounds it jumps.
    void MoveTo(Vec2 worldPoint, const TweenTiming& timing);
};
