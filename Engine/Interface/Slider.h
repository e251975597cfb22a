#pragma once

#include "Engine/Core/Event.h"
#include "Engine/Interface/TouchArea.h"

class Widget;

// A value from 0 to 1, shown by a fill and a thumb. The player changes it on the slider's own touch area or on that of
// the thumb; without either it is a progress bar. In a list that scrolls vertically, only horizontal drags move the
// slider.
//
// Any element of a template can have these attributes:
//
//   slider="yes"  value="0.5"
//
// The child "Fill" is a bar that ends at the value. If its pivot is on the left and the slider itself is a widget, the
// bar changes its width. Otherwise it keeps its width, and only the left part of its sprite is drawn. The child "Thumb"
// moves along the slider. Both children are optional.
class Slider : public TouchListener
{
public:
    float Value() const { return m_Value; }
    // Raises OnChange, even if the value stays the same, but not inside a handler of OnChange.
    void SetValue(float value);
    void SetValueQuietly(float value);

    Event<> OnChange;

    Ref<Widget> Fill() const;
    Ref<SceneObject> Thumb() const;

    void Read(const Attributes& attributes) override;

private:
    void OnCreate() override;
    // Updates the fill and the thumb again, since a screen may have stretched the slider after OnCreate.
    void OnStart() override { Show(); }
    void OnPress(bool down) override;
    void OnDragStart() override;
    void OnDrag(Vec2 step) override;
    void OnClick() override;

    void Take();
    bool IsOnThumb() const;
    Rect Track() const;
    float FingerValue() const;
    void Show();
    void PlaceAt(SceneObject& part, float x) const;

    float m_Value = 0;
    bool m_IsRaising = false;
    bool m_IsTaken = false;
    // The slider's value minus the value at the finger's position. It keeps the thumb from jumping when it is touched.
    float m_Grip = 0;
};
