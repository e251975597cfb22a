#pragma once

#include "Engine/Core/Event.h"
#include "Engine/Interface/TouchArea.h"

#include <array>

NAMED_ENUM(ButtonTrigger, OnClick, OnMouseOver, OnMouseOut, OnPress, OnRelease, OnDoubleClick);

// Calls handlers when its object is tapped, and has press effects, which begin at once and end within 0.1 s of real
// time after the release. If its object has no touch area, the button adds one.
//
// Any element of a template can have these attributes:
//
//   button="yes"
//   pressed-sprite="{0}_In"   the sprite while pressed, if it exists; {0} is the name of the normal sprite
//   press-scale="0.95"        a factor on the object's scale
//   press-color="E0D6C4"      a tint on the object's widget or, if it has none, on the widgets below it
//   press-shift="0 -3"        moves the children, so that a caption moves with its button
class Button : public TouchListener
{
public:
    // Called with the button's object. The function may also take no argument.
    using Action = Handler<Ref<SceneObject>>;

    // Returns false, without adding the handler, if `trigger` already has a handler of the same name. HANDLER(OnOK) has
    // the name "OnOK", whichever object it calls.
    bool Add(Action handler, ButtonTrigger trigger = ButtonTrigger::OnClick);
    void Remove(std::string_view name, ButtonTrigger trigger = ButtonTrigger::OnClick);

    // How the button changes while it is pressed. With these default values, it doesn't change.
    float m_PressScale = 1;
    Color m_PressColor;
    Vec2 m_PressShift;
    std::string m_PressedSprite;

    void Read(const Attributes& attributes) override;

private:
    // The current state of the press effects, which must be undone later.
    struct Sunken
    {
        float depth = 0;
        Vec2 restScale;
        Vec2 scale;
        bool isShown = false;
        std::string restSprite;
        std::vector<std::pair<Ref<SceneObject>, Vec2>> restPlaces;
    };

    void OnCreate() override;
    void OnDisable() override;
    void OnPress(bool down) override;
    void OnDragStart() override;
    void OnClick() override;
    void OnDoubleClick() override;
    void OnHover(bool over) override;

    void Raise(ButtonTrigger trigger);
    void SinkTo(float depth);
    void ShowPressed(bool pressed);
    void SwapSprite(bool pressed);
    void ShiftChildren(bool pressed);
    void Shade(float depth);
    Routine Rise();

    std::array<Event<Ref<SceneObject>>, 6> m_Handlers;
    Sunken m_Sunken;
    RoutineHandle m_Rising;
};
