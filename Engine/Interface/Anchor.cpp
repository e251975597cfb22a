#include "Engine/Interface/Anchor.h"

#include "Engine/Scene/Camera.h"
#include "Engine/Scene/Templates.h"

REGISTER_COMPONENT(Anchor, "anchor");

namespace
{
Pivot SideInName(std::string_view name)
{
    const size_t bar = name.rfind('_');
    const std::string_view letters = bar != name.npos && name.size() - bar <= 3 ? name.substr(bar + 1) : "";
    const auto step = [&](char first, char last) {
        return letters.find(first) != name.npos ? 0 : letters.find(last) != name.npos ? 2 : 1;
    };
    return Pivot(step('T', 'B') * 3 + step('L', 'R'));
}
} // namespace

Affine Anchor::FromMiddleOfView(const SceneObject& object)
{
    Affine way, toMiddle;
    for (const SceneObject* above = &object; above; above = above->Parent().Get())
    {
        way = Affine::Of(above->Position(), above->Scale(), above->Angles()) * way;
        if (above->Get<Anchor>())
            toMiddle = way;
    }
    return toMiddle.Inverse().value_or(Affine());
}

void Anchor::Apply()
{
    m_ViewSize = Camera::ViewOf(Node().DrawnLayer()).world.Size();
    if (const Ref<SceneObject> parent = Node().Parent())
        Node().SetPosition(FromMiddleOfView(*parent).Point(m_ViewSize * (FractionOf(m_Side) - Vec2{0.5f, 0.5f})));
}

void Anchor::OnLayout()
{
    if (Camera::ViewOf(Node().DrawnLayer()).world.Size() != m_ViewSize)
        Apply();
}

void Anchor::Read(const Attributes& attributes)
{
    m_Side = attributes.Choice("side", SideInName(Node().Name()));
}
