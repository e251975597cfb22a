#pragma once

#include "Engine/Interface/TouchArea.h"

class Camera;

// Lets the player drag a map, up to the edge of the background. After a quick drag, the map glides on for a moment. If
// the camera's view is larger than the background, it is made smaller at the start.
//
//   <map-panning camera="Camera" background="Ground" clock="game"/>
//
// `camera` and `background` are paths that begin at the parent of the component's object.
class MapPanning : public TouchListener
{
public:
    static constexpr float PANNING_FADE_DURATION = 0.8f;

    Ref<Camera> m_PanningCamera;
    // The background. If it has no widget, its scale is used as its size.
    Ref<SceneObject> m_PanningObject;
    // With Clock::Game, the map can't be moved while the game is paused.
    Clock m_Clock = Clock::Game;

    void AdjustResolution();
    // Moves the map with the finger by `delta`, in screen pixels.
    void DoPanning(Vec2 delta);
    // Lets the map glide on after a drag, and slow down. `delta` is the drag's last movement in screen pixels; (0, 0)
    // stands for the one that `OnDrag` got last. After a movement of a pixel or less, the map doesn't glide.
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
