#pragma once

#include "Engine/Core/Event.h"
#include "Engine/Interface/TouchArea.h"

#include <array>

NAMED_ENUM(ButtonTrigger, OnClick, OnMouseOver, OnMouseOut, OnPress, OnRelease, OnDoubleClick);

// Calls handlers when its object is tapped, and shows that it is pressed: down at once, back in 0.1 s of real time.
// It gives its object a touch area if that has none. On any element of a template:
//
//   button="yes"
//   pressed-sprite="{0}_In"   what the object's sprite shows meanwhile, if there is such a one; {0} is its name at rest
//   press-scale="0.95"        a factor on the object's scale
//   press-color="E0D6C4"      a tint on the object's widget; without one, on the widgets below it
//   press-shift="0 -3"        moves the children, so that a caption sinks with the face
class Button : public TouchListener
{
public:
    // It gets the button's object; a HANDLER may take nothing instead.
    using Action = Handler<Ref<SceneObject>>;

    // False when a handler of that name is there already, whatever its owner: the new one is refused.
    bool Add(Action handler, ButtonTrigger trigger = ButtonTrigger::OnClick);
    void Remove(std::string_view name, ButtonTrigger trigger = ButtonTrigger::OnClick);

    // The press effects. 1, white, (0, 0) and "" switch them off.
    float m_PressScale = 1;
    Color m_PressColor;
    Vec2 m_PressShift;
    std::string m_PressedSprite;

    void Read(const Attributes& attributes) override;

private:
    // What is pressed down, and must come up again.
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
