#include "Engine/Interface/Tweens.h"

#include "Engine/Interface/Panel.h"
#include "Engine/Interface/Widget.h"
#include "Engine/Scene/Templates.h"

REGISTER_COMPONENT(TweenPosition, "tween-position");
REGISTER_COMPONENT(TweenScale, "tween-scale");
REGISTER_COMPONENT(TweenRotation, "tween-rotation");
REGISTER_COMPONENT(TweenAlpha, "tween-alpha");

namespace
{
float Blend(float from, float to, float share)
{
    return std::lerp(from, to, share);
}

Vec2 Blend(Vec2 from, Vec2 to, float share)
{
    return {Blend(from.x, to.x, share), Blend(from.y, to.y, share)};
}

Vec3 Blend(Vec3 from, Vec3 to, float share)
{
    return {Blend(from.x, to.x, share), Blend(from.y, to.y, share), Blend(from.z, to.z, share)};
}

template <class T>
T ValueIn(const Attributes& attributes, std::string_view name)
{
    if constexpr (std::same_as<T, float>)
        return attributes.Number(name);
    else if constexpr (std::same_as<T, Vec2>)
        return attributes.Vector(name);
    else if (const std::vector<float> angles = attributes.Numbers(name); angles.size() == 3)
        return {angles[0], angles[1], angles[2]};
    else
        return {0, 0, attributes.Number(name)};
}
} // namespace

template <class T>
void TweenOf<T>::Read(const Attributes& attributes)
{
    if (attributes.Has("from"))
        m_From = ValueIn<T>(attributes, "from");
    if (attributes.Has("to"))
        m_To = ValueIn<T>(attributes, "to");
    Tween::Read(attributes);
}

template <class T>
void TweenOf<T>::Write(float share)
{
    if (!m_From)
        m_From = Get();
    Set(Blend(*m_From, m_To, share));
}

template class TweenOf<float>;
template class TweenOf<Vec2>;
template class TweenOf<Vec3>;

Vec2 TweenPosition::Get() const
{
    return Node().Position();
}

void TweenPosition::Set(Vec2 value)
{
    Node().SetPosition(value);
}

Vec2 TweenScale::Get() const
{
    return Node().Scale();
}

void TweenScale::Set(Vec2 value)
{
    Node().SetScale(value);
}

Vec3 TweenRotation::Get() const
{
    return Node().Angles();
}

void TweenRotation::Set(Vec3 value)
{
    Node().SetAngles(value);
}

float TweenAlpha::Get() const
{
    const Ref<Panel> panel = Node().Get<Panel>();
    return panel ? panel->Alpha() : Node().Alpha();
}

void TweenAlpha::Set(float value)
{
    if (const Ref<Panel> panel = Node().Get<Panel>())
        panel->SetAlpha(value);
    else
        Node().SetAlpha(value);
}
