#pragma once

#include "Engine/Core/Event.h"
#include "Engine/Interface/TouchArea.h"

class ScrollView;

// Shows where a scroll view stands, and moves it. It is an object of its own, which the view names. Its child "Thumb"
// travels along the object's widget, and is hidden while all fits. With a touch area the thumb follows the finger, and
// comes to a tap beside it; any other drag there is the list's.
//
//   <sprite name="ScrollBar" size="6 400"> <scrollbar/> <sprite name="Thumb" size="6 40"/> </sprite>
class ScrollBar : public TouchListener
{
public:
    // From 0 at the start to 1 at the end. Setting it scrolls.
    float Value() const { return m_Value; }
    void SetValue(float value);
    // The share of the contents that is in view: below 1 when they are longer than the window.
    float Size() const { return m_Size; }

    // Only when the value has changed.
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
    // From the finger to the middle of the thumb, while it is held.
    std::optional<float> m_Grip;
};
