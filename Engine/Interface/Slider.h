#pragma once

#include "Engine/Core/Event.h"
#include "Engine/Interface/TouchArea.h"

class Widget;

// A value from 0 to 1, shown by a fill and a thumb. It follows the finger on its own touch area and on the thumb's;
// without either it is a progress bar. In a list that scrolls up and down it takes only the drags that go sideways. On
// any element of a template:
//
//   slider="yes"  value="0.5"
//
// Its child "Fill" grows along the object's own widget when its pivot is at the left; any other sprite is drawn in
// part. Its child "Thumb" travels along the object's own widget or, without one, along the fill. Either may be missing.
class Slider : public TouchListener
{
public:
    float Value() const { return m_Value; }
    // Raises OnChange, also for an equal value, unless that is being raised already.
    void SetValue(float value);
    void SetValueQuietly(float value);

    Event<> OnChange;

    Ref<Widget> Fill() const;
    Ref<SceneObject> Thumb() const;

    void Read(const Attributes& attributes) override;

private:
    void OnCreate() override;
    // Again, since a screen may have stretched it meanwhile.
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
    // From the finger to the middle of the thumb, so that the thumb does not jump when it is taken.
    float m_Grip = 0;
};
