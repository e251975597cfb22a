#pragma once

#include "Engine/Core/Event.h"
#include "Engine/Interface/TouchArea.h"

class ScrollView;

// Shows the position of a scroll view, and scrolls it. The bar is an object of its own, which the scroll view names in
// `scroll-bar`. The child "Thumb" moves along the object's widget, and is hidden if all contents fit. With a touch
// area, the thumb can be dragged, and jumps to a tap beside it; any other drag on the bar scrolls the list.
//
//   <sprite name="ScrollBar" size="6 400"> <scrollbar/> <sprite name="Thumb" size="6 40"/> </sprite>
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
    // The line along which the thumb's middle travels.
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
