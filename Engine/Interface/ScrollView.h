#pragma once

#include "Engine/Core/Event.h"
#include "Engine/Scene/SceneObject.h"

class ScrollBar;

NAMED_ENUM(ScrollAxis, Vertical, Horizontal);

// Scrolls everything below a panel inside its clip area: the panel's object moves, while the clip area stays in place.
// The contents follow the mouse wheel and any drag that begins in the clip area. After a drag they glide on, and spring
// back if they are beyond an end, in real time. On the element of a panel with a clip area:
//
//   scroll="vertical"          or "horizontal"
//   scroll-bar="ScrollBar"     see FindNear
//   scroll-padding="8"         space before and after the contents
//   drag-when-fits="no"        no dragging while all contents are in view
//
// The contents are measured when a drag begins and by the functions that say so, not in every frame.
class ScrollView : public Component
{
public:
    ScrollAxis m_Axis = ScrollAxis::Vertical;
    bool m_DragWhenFits = true;
    float m_Padding = 0;

    // Measures the contents and scrolls to the start.
    void ResetPosition() { SetAmount(0); }
    // From 0 at the start to 1 at the end; 0 if all contents fit. SetAmount measures the contents.
    float Amount() const;
    void SetAmount(float amount);
    // Measures the contents and scrolls row `index` to the middle, as far as possible. `pitch` is a row's height.
    void ShowRow(int index, float pitch);
    // How far the contents are scrolled from the start; below 0 or beyond the end while the player pulls them there.
    float Distance() const;
    // Moves the contents, even beyond the bounds.
    void MoveBy(Vec2 step);
    // Measures the contents, and moves them back within the bounds at once.
    void KeepInBounds();

    // Whether the contents are longer than the clip area, as last measured.
    bool CanScroll() const;
    // How far the contents must move to be within the bounds again. In a vertical list, y is negative if they are
    // scrolled past the end.
    Vec2 Overshoot() const;
    bool IsMoving() const { return m_Moving.IsRunning(); }
    Ref<ScrollBar> Bar() const;

    // Raised whenever the contents have moved.
    Event<> OnScroll;
    // Raised when a drag has ended, with the overshoot.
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
    // If all contents fit into the clip area: the scroll distance to which they return after a drag.
    float m_Rest = 0;
    // In units per second.
    float m_Speed = 0;
    double m_LastDragTime = 0;
    bool m_WasDragged = false;
    std::string m_BarPath;
    mutable Ref<ScrollBar> m_Bar;
    RoutineHandle m_Moving;
};
