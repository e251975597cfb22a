#pragma once

#include "Engine/Interface/TouchArea.h"

class Camera;

// On what takes the drags of a map: the camera follows the finger over a background, and after a throw glides on for a
// moment. It never sees past the background, to which its view is fitted at the start.
//
//   <map-panning camera="Camera" background="Ground" clock="game"/>     paths from the parent of its object
class MapPanning : public TouchListener
{
public:
    static constexpr float PANNING_FADE_DURATION = 0.8f;

    Ref<Camera> m_PanningCamera;
    // Without a widget its scale is its size.
    Ref<SceneObject> m_PanningObject;
    // In game time the map stands still with the game.
    Clock m_Clock = Clock::Game;

    void AdjustResolution();
    // Steps are screen pixels, as the finger goes.
    void DoPanning(Vec2 delta);
    // Without a step, that of the last drag counts. A finger that has hardly moved throws nothing.
    void StartFadeAnim(Vec2 delta);
    void StopFadeAnim() { m_Gliding.Stop(); }

    void Read(const Attributes& attributes) override;

private:
    void OnCreate() override;
    void OnStart() override { AdjustResolution(); }
    void OnPress(bool down) override;
    void OnDrag(Vec2 step) override;
    void OnDragEnd() override { StartFadeAnim({}); }
    Rect Background() const;
    Routine Glide(Vec2 step);

    std::string m_CameraPath;
    std::string m_BackgroundPath;
    Vec2 m_LastPanningDelta;
    RoutineHandle m_Gliding;
};
