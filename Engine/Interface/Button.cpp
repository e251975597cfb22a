#include "Engine/Interface/Button.h"

#include "Engine/Core/Easing.h"
#include "Engine/Core/Numbers.h"
#include "Engine/Core/Text.h"
#include "Engine/Interface/Sprite.h"
#include "Engine/Scene/Application.h"
#include "Engine/Scene/Templates.h"

REGISTER_COMPONENT_AND_ATTRIBUTE(Button, "button");

namespace
{
constexpr float RISE_SECONDS = 0.1f;

// Mixes the colour with white. A `share` of 0 gives white, 1 the colour itself.
Color PartOf(Color color, float share)
{
    const auto mix = [=](uint8_t part) { return uint8_t(RoundToInt(std::lerp(255.f, float(part), share))); };
    return {mix(color.r), mix(color.g), mix(color.b), mix(color.a)};
}
} // namespace

void Button::Read(const Attributes& attributes)
{
    attributes.Flag("button");
    m_PressedSprite = attributes.Text("pressed-sprite", m_PressedSprite);
    m_PressScale = attributes.Number("press-scale", m_PressScale);
    m_PressColor = attributes.Colour("press-color", m_PressColor);
    m_PressShift = attributes.Vector("press-shift", m_PressShift);
}

void Button::OnCreate()
{
    Node().GetOrAdd<TouchArea>();
}

// ---- Adding and calling handlers

bool Button::Add(Action handler, ButtonTrigger trigger)
{
    auto& event = m_Handlers[size_t(trigger)];
    const auto hasItsName = [&](const Action& held) { return held.Name() == handler.Name(); };
    if (!handler.Name().empty() && std::ranges::any_of(event.Handlers(), hasItsName))
        return false;
    event.Add(std::move(handler));
    return true;
}

void Button::Remove(std::string_view name, ButtonTrigger trigger)
{
    m_Handlers[size_t(trigger)].RemoveIf([&](const Action& held) { return held.Name() == name; });
}

void Button::Raise(ButtonTrigger trigger)
{
    m_Handlers[size_t(trigger)].Raise(Node());
}

void Button::OnClick()
{
    Raise(ButtonTrigger::OnClick);
}

void Button::OnDoubleClick()
{
    Raise(ButtonTrigger::OnDoubleClick);
}

void Button::OnHover(bool over)
{
    Raise(over ? ButtonTrigger::OnMouseOver : ButtonTrigger::OnMouseOut);
}

void Button::OnPress(bool down)
{
    m_Rising.Stop();
    ShowPressed(down);
    if (down)
        SinkTo(1);
    else
        m_Rising = StartRoutine(Rise());
    Raise(down ? ButtonTrigger::OnPress : ButtonTrigger::OnRelease);
}

// ---- How a pressed button looks
// Releasing the button undoes only these changes, not those that other code has made since.

// A drag is no tap, so the button must stop looking pressed.
void Button::OnDragStart()
{
    ShowPressed(false);
    m_Rising = StartRoutine(Rise());
}

void Button::OnDisable()
{
    m_Rising.Stop();
    ShowPressed(false);
    SinkTo(0);
}

Routine Button::Rise()
{
    const float from = m_Sunken.depth;
    for (float time = 0; m_Sunken.depth > 0;)
    {
        co_await NextFrame();
        time += App().Time().Delta(Clock::Real);
        SinkTo(time < RISE_SECONDS ? MathUtil::SinusoidalOut(time / RISE_SECONDS, from, -from) : 0);
    }
}

void Button::SinkTo(float depth)
{
    const float before = std::exchange(m_Sunken.depth, depth);
    if (depth == before)
        return;
    if (before == 0 || Node().Scale() != m_Sunken.scale)
        m_Sunken.restScale = Node().Scale();
    // Use the current m_PressScale, which may have changed since the press: a tab sets it to 1 when its page opens.
    const float factor = 1 + (m_PressScale - 1) * depth;
    m_Sunken.scale = m_Sunken.restScale * factor;
    Node().SetScale(m_Sunken.scale);
    Node().Get<TouchArea>()->SetShrunk(factor);
    if (m_PressColor != Color())
        Shade(depth);
}

void Button::Shade(float depth)
{
    const Ref<Widget> own = Node().Get<Widget>();
    for (const Ref<Widget>& widget : own ? std::vector{own} : Node().AllBelow<Widget>(Hidden::Include))
        widget->SetShade(PartOf(m_PressColor, depth));
}

// Some buttons look lower while they are pressed. Their children, such as the caption, then move down too.
void Button::ShowPressed(bool pressed)
{
    if (std::exchange(m_Sunken.isShown, pressed) == pressed)
        return;
    SwapSprite(pressed);
    ShiftChildren(pressed);
}

void Button::SwapSprite(bool pressed)
{
    const Ref<Sprite> sprite = Node().Get<Sprite>();
    if (!sprite || m_PressedSprite.empty())
        return;
    if (pressed)
        m_Sunken.restSprite = sprite->SpriteName();
    const std::string pressedName = Text::Replace(m_PressedSprite, "{0}", m_Sunken.restSprite);
    if (pressed)
        sprite->SetSpriteName(pressedName);
    if (pressed ? !sprite->Entry() : sprite->SpriteName() == pressedName)
        sprite->SetSpriteName(m_Sunken.restSprite);
}

void Button::ShiftChildren(bool pressed)
{
    for (const auto& [child, place] : std::exchange(m_Sunken.restPlaces, {}))
        if (child && child->Position() == place + m_PressShift)
            child->SetPosition(place);
    if (!pressed || m_PressShift == Vec2())
        return;
    for (const Ref<SceneObject>& child : Node().Children())
    {
        m_Sunken.restPlaces.emplace_back(child, child->Position());
        child->SetPosition(child->Position() + m_PressShift);
    }
}
