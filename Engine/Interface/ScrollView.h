#pragma once

#include "Engine/Core/Event.h"
#include "Engine/Scene/SceneObject.h"

class ScrollBar;

NAMED_ENUM(ScrollAxis, Vertical, Horizontal);

// Scrolls the contents of a panel inside its clip area: the panel's object moves, while the clip area stays in place.
// The contents follow the mouse wheel and any drag that begins in the clip area. After a drag they glide on, and spring
// back if they are beyond an end.
//
// An element with a panel can have these attributes:
//
//   scroll="vertical"          or "horizontal"
//   scroll-bar="ScrollBar"     the path of the scroll bar (see FindNear)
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
    // How far the contents are scrolled, from 0 at the start to 1 at the end. If all contents fit, this is 0.
    float Amount() const;
    // Measures the contents and scrolls to this amount.
    void SetAmount(float amount);
    // Measures the contents and scrolls row `index` to the middle, as far as possible. `pitch` is the distance from the
    // top of a row to the top of the next one.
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

    Event<> OnScroll;
    // Raised when a drag has ended, with the overshoot.
    Event<Vec2> OnDragEnd;

    // ---- Scrolling by finger or mouse wheel
    // Steps are in the object's own space.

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
    // The resting position of contents that fit into the clip area. After a drag they return to it.
    float m_Rest = 0;
    // In units per second.
    float m_Speed = 0;
    double m_LastDragTime = 0;
    bool m_WasDragged = false;
    std::string m_BarPath;
    mutable Ref<ScrollBar> m_Bar;
    RoutineHandle m_Moving;
};
