#pragma once

#include "Engine/Core/Event.h"
#include "Engine/Interface/Tween.h"

// Makes the camera of a map draggable. A drag moves the view if it begins on a touch area of the camera's layer, so the
// ground of the map needs touch="yes". After the drag, the view glides on.
//
//   <camera name="Camera" shows="scene" size="320"> <draggable-camera bounds="BGPanel"/> </camera>
//
// `bounds` is the path of an object, from the camera's parent. The view stays within the area of all widgets at and
// below this object. So this object must not contain anything that flies over the map.
class DraggableCamera : public Component
{
public:
    Ref<SceneObject> m_BoundsRoot;
    // Raised whenever a drag or its glide has moved the view.
    Event<> OnMoved;

    // Where the camera must be to show this point of the world in the middle, as far as the bounds allow. The result is
    // in the space of the camera's parent. `size` is the camera's size. Moves nothing.
    Vec2 RestingPlace(Vec2 worldPoint, float size) const;
    // Moves the camera from its current position, and stops any other movement. Without bounds it jumps at once.
    void MoveTo(Vec2 worldPoint, const TweenTiming& timing);
    // Ends a drag, its glide and any move.
    void Stop();

    void Read(const Attributes& attributes) override;

private:
    void OnCreate() override;
    void OnDisable() override { Stop(); }

    void OnDrag(const Ref<SceneObject>& pressed, Vec2 pixels);
    Routine FollowAndGlide();
    // Moves the view by a step in world units, as far as the bounds allow.
    void Shift(Vec2 step);

    std::string m_BoundsPath;
    bool m_IsHeld = false;
    // How far the finger has moved the view in this frame.
    Vec2 m_Dragged;
    double m_LastDragTime = 0;
    RoutineHandle m_Moving;
};
