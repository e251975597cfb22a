#pragma once

#include "Engine/Core/Event.h"
#include "Engine/Interface/Tween.h"

// Beside a map's camera: the view follows a drag that begins on any touch area of the camera's layer, glides on, and
// never leaves the widgets at and below the bounds root. So the ground needs touch="yes", and what flies over the map
// must not lie below the root. Places are in the space of the camera's parent.
//
//   <camera name="Camera" shows="scene" size="320"> <draggable-camera bounds="BGPanel"/> </camera>     a path from its
//   parent
class DraggableCamera : public Component
{
public:
    Ref<SceneObject> m_BoundsRoot;
    // Whenever a drag or its glide has moved the view.
    Event<> OnMoved;

    // Where the camera would stand to show this point of the world at this size. Nothing moves.
    Vec2 RestingPlace(Vec2 worldPoint, float size) const;
    // From where it stands, in place of any move under way. Without bounds it jumps.
    void MoveTo(Vec2 worldPoint, const TweenTiming& timing);
    // Ends a drag, its glide and any move.
    void Stop();

    void Read(const Attributes& attributes) override;

private:
    void OnCreate() override;
    void OnDisable() override { Stop(); }

    void OnDrag(const Ref<SceneObject>& pressed, Vec2 pixels);
    Routine FollowAndGlide();
    // By world units, as far as the bounds allow.
    void Shift(Vec2 step);

    std::string m_BoundsPath;
    bool m_IsHeld = false;
    // What the finger has moved the view in this frame.
    Vec2 m_Dragged;
    double m_LastDragTime = 0;
    RoutineHandle m_Moving;
};
