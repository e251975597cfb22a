#pragma once

#include "Engine/Core/Event.h"
#include "Engine/Interface/TouchArea.h"

class ScrollView;

// Shows how far a scroll view is scrolled. The scroll view names the bar's object in its attribute `scroll-bar`.
//
//   <sprite name="ScrollBar" size="6 400"> <scrollbar/> <sprite name="Thumb" size="6 40"/> </sprite>
//
// The child "Thumb" moves along the bar. The thumb is hidden while all contents are in view. If the bar has a touch
// area, the player can drag the thumb, or tap elsewhere on the bar to move the thumb there.
class ScrollBar : public TouchListener
{
public:
    // From 0 at the start to 1 at the end. SetValue scrolls the contents.
    float Value() const { return m_Value; }
    void SetValue(float value);
    // The share of the contents that is in view: below 1 when they are longer than the window.
    float Size() const { return m_Size; }

    // Raised only when the value has changed.
    Event<> OnChange;

private:
    friend class ScrollView;

    void OnPress(bool down) override;
    void OnDrag(Vec2 step) override;
    void OnClick() override;

    void Follow(ScrollView& view, float value, float size);
    void Show(float value);
    bool IsVertical() const;
    // The line along which the thumb's middle moves, as a rectangle whose width or height is 0.
    Rect Travel() const;
    float FingerValue() const;
    bool IsFingerOnThumb() const;

    Ref<ScrollView> m_View;
    float m_Value = 0;
    float m_Size = 1;
    // The bar's value minus the value at the finger's position. It keeps the thumb from jumping when it is touched. Not
    // set unless the player holds the thumb.
    std::optional<float> m_Grip;
};
