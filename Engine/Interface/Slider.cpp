#include "Engine/Interface/Slider.h"

#include "Engine/Core/Numbers.h"
#include "Engine/Input/Input.h"
#include "Engine/Interface/ScrollView.h"
#include "Engine/Interface/Sprite.h"
#include "Engine/Scene/Application.h"
#include "Engine/Scene/Templates.h"

REGISTER_COMPONENT_AND_ATTRIBUTE(Slider, "slider");

namespace
{
constexpr std::string_view THUMB = "Thumb";
}

void Slider::Read(const Attributes& attributes)
{
    attributes.Flag("slider");
    m_Value = Clamp01(attributes.Number("value", m_Value));
}

void Slider::OnCreate()
{
    if (const Ref<TouchArea> grip = Node().Find<TouchArea>(THUMB))
        grip->AlsoTell(this);
    Show();
}

Ref<Widget> Slider::Fill() const
{
    return Node().Find<Widget>("Fill");
}

Ref<SceneObject> Slider::Thumb() const
{
    return Node().Find(THUMB);
}

void Slider::SetValue(float value)
{
    SetValueQuietly(value);
    if (std::exchange(m_IsRaising, true))
        return;
    OnChange.Raise();
    m_IsRaising = false;
}

void Slider::SetValueQuietly(float value)
{
    m_Value = Clamp01(value);
    Show();
}

bool Slider::IsOnThumb() const
{
    return App().Single<Input>().Pressed() == Thumb();
}

void Slider::Take()
{
    App().Single<Input>().ClaimDrag();
    m_IsTaken = true;
}

void Slider::OnPress(bool down)
{
    m_IsTaken = false;
    if (!down)
        return;
    m_Grip = IsOnThumb() ? m_Value - FingerValue() : 0;
    const Ref<ScrollView> list = Node().Above<ScrollView>();
    if (list && list->m_Axis == ScrollAxis::Vertical && list->CanScroll())
        return;
    Take();
    if (!IsOnThumb())
        SetValue(FingerValue());
}

// In a list, the first movement of the finger decides whether it moves the slider or the list.
void Slider::OnDragStart()
{
    const Vec2 way = App().Single<Input>().LastStep();
    if (!m_IsTaken && std::abs(way.x) > std::abs(way.y))
        Take();
}

void Slider::OnDrag(Vec2)
{
    if (m_IsTaken)
        SetValue(FingerValue() + m_Grip);
}

void Slider::OnClick()
{
    if (!IsOnThumb())
        SetValue(FingerValue());
}

Rect Slider::Track() const
{
    const Ref<Widget> own = Node().Get<Widget>();
    const Ref<Widget> fill = Fill();
    return own ? own->LocalRect() : fill ? Widget::BoundsIn(fill->Node(), Node()) : Rect();
}

float Slider::FingerValue() const
{
    const Rect track = Track();
    const float x = Node().ToLocal(App().Single<Input>().LastTouchSeenBy(Node())).x;
    return track.Width() > 0 ? (x - track.min.x) / track.Width() : m_Value;
}

void Slider::Show()
{
    const Rect track = Track();
    const Ref<Widget> fill = Fill();
    const Ref<Widget> own = Node().Get<Widget>();
    if (fill && own && fill != own && FractionOf(fill->GetPivot()).x == 0)
    {
        PlaceAt(fill->Node(), track.min.x);
        fill->SetWidth(RoundToInt(track.Width() * m_Value));
    }
    else if (const Ref<Sprite> sprite = fill.As<Sprite>())
        sprite->SetFillAmount(m_Value);

    if (const Ref<SceneObject> thumb = Thumb())
        PlaceAt(*thumb, std::lerp(track.min.x, track.max.x, m_Value));
}

// Uses only local positions, since world coordinates can't be converted back while a popup opens from scale 0.
void Slider::PlaceAt(SceneObject& part, float x) const
{
    for (Ref<SceneObject> between = part.Parent(); between && between != Node(); between = between->Parent())
        x -= between->Position().x;
    part.SetX(x);
}
