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

    // The camera position that shows this point of the world in the middle, as far as the bounds allow. It is in the
    // space of the camera's parent. `size` is half the height of the view.
    Vec2 RestingPlace(Vec2 worldPoint, float size) const;
    // Moves the camera to this point, as far as the bounds allow. If `m_BoundsRoot` is null, ignores `timing` and jumps
    // there at once.
    void MoveTo(Vec2 worldPoint, const TweenTiming& timing);
    // Stops the camera, which may still be moving after a drag or after `MoveTo`.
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
    // How far the finger has moved since its speed was last measured, in world units.
    Vec2 m_Dragged;
    double m_LastDragTime = 0;
    RoutineHandle m_Moving;
};
