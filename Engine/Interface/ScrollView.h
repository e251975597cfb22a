#pragma once

#include "Engine/Core/Event.h"
#include "Engine/Scene/SceneObject.h"

class ScrollBar;

NAMED_ENUM(ScrollAxis, Vertical, Horizontal);

// Scrolls everything below a panel through its clip area: the object moves, and the clip offset moves against it. It
// follows the wheel and any drag that begins in the clip area, glides on and springs back, in real time. On the
// element of a clipped panel:
//
//   scroll="vertical"          or "horizontal"
//   scroll-bar="ScrollBar"     see FindNear
//   scroll-padding="8"         room before and after the contents
//   drag-when-fits="no"        no dragging while all is in view
//
// The contents are measured when a drag begins and by the operations that say so, not in every frame.
class ScrollView : public Component
{
public:
    ScrollAxis m_Axis = ScrollAxis::Vertical;
    bool m_DragWhenFits = true;
    float m_Padding = 0;

    // Measures, and shows the start.
    void ResetPosition() { SetAmount(0); }
    // From 0 at the start to 1 at the end; 0 when all fits. Setting it measures.
    float Amount() const;
    void SetAmount(float amount);
    // Measures, and brings the row of this number into the middle, as far as the bounds allow.
    void ShowRow(int index, float pitch);
    // How far the contents are scrolled from the start; below 0 or beyond the end while they are pulled.
    float Distance() const;
    // Moves the contents, whatever the bounds.
    void MoveBy(Vec2 step);
    // Measures, and brings the contents back within the bounds at once.
    void KeepInBounds();

    // As last measured.
    bool CanScroll() const;
    // What the rectangle rule would move the contents by. Negative y: they are pulled past the end.
    Vec2 Overshoot() const;
    bool IsMoving() const { return m_Moving.IsRunning(); }
    Ref<ScrollBar> Bar() const;

    // Whenever the contents have moved.
    Event<> OnScroll;
    // With the overshoot.
    Event<Vec2> OnDragEnd;

    // ---- For the finger. Steps are in the object's own space.

    void Hold();
    void Drag(Vec2 step);
    void LetGo();
    void Turn(float notches);
    // Whether a drag by this step would show more of the contents.
    bool HasRoomFor(Vec2 step) const;
    bool IsGliding() const;

    void Read(const Attributes& attributes) override;

private:
    void OnStart() override;
    void OnDisable() override;

    Rect Window() const;
    float Along(Vec2 step) const;
    float Range() const;
    float Excess() const;
    void Measure();
    void Advance(float distance);
    void JumpTo(float distance);
    void UpdateBar();
    void Stop();
    Routine Glide();

    Rect m_Contents;
    // Where contents that fit stood before they were pulled.
    float m_Rest = 0;
    // In distance a second.
    float m_Speed = 0;
    double m_LastDragTime = 0;
    bool m_WasDragged = false;
    std::string m_BarPath;
    mutable Ref<ScrollBar> m_Bar;
    RoutineHandle m_Moving;
};
