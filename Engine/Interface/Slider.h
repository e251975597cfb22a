#pragma once

#include "Engine/Core/Event.h"
#include "Engine/Interface/TouchArea.h"

class Widget;

// A value from 0 to 1, shown by a fill and a thumb. The player changes it on the slider's own touch area or on that of
// the thumb; without either it is a progress bar. In a list that scrolls vertically, only horizontal drags move the
// slider. On any element of a template:
//
//   slider="yes"  value="0.5"
//
// If the pivot of the child "Fill" is at its left, the fill is stretched along the object's own widget; otherwise its
// sprite is drawn only in part. The child "Thumb" moves along the object's own widget or, if there is none, along the
// fill. Both children are optional.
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
