#include "Engine/Interface/EdgeAnchor.h"

#include "Engine/Core/Log.h"
#include "Engine/Interface/Anchor.h"
#include "Engine/Interface/Panel.h"
#include "Engine/Interface/Widget.h"
#include "Engine/Scene/Camera.h"
#include "Engine/Scene/Templates.h"

REGISTER_COMPONENT_AND_ATTRIBUTE(EdgeAnchor, "edges");

namespace
{
constexpr std::string_view VIEW = "view";
constexpr std::string_view PARENT = "parent";
constexpr std::string_view EDGE_NAMES[] = {"left", "bottom", "right", "top", "x", "y"};

// The component that gives the object a rectangle, or null.
Ref<Component> ShapeOf(const SceneObject& object)
{
    if (const Ref<Widget> widget = object.Get<Widget>())
        return widget;
    const Ref<Panel> panel = object.Get<Panel>();
    return panel && panel->Clips() ? panel : nullptr;
}

// Moves `low` to `tiedLow` and `high` to `tiedHigh`. If only one of them is tied, the other moves by the same distance.
void Span(float& low, float& high, std::optional<float> tiedLow, std::optional<float> tiedHigh)
{
    const float length = high - low;
    low = tiedLow ? *tiedLow : tiedHigh ? *tiedHigh - length : low;
    high = tiedHigh ? *tiedHigh : low + length;
}
} // namespace

void EdgeAnchor::Tie(Edge edge, float part, float offset)
{
    m_Ties[edge] = Vec2{part, offset};
    m_Applied.reset();
}

void EdgeAnchor::TieAll(float left, float bottom, float right, float top)
{
    Tie(LEFT, 0, left);
    Tie(BOTTOM, 0, bottom);
    Tie(RIGHT, 1, right);
    Tie(TOP, 1, top);
}

void EdgeAnchor::Apply()
{
    FindTarget();
    m_Applied = TargetRect();
    if (m_Applied)
        Fit(*m_Applied);
}

void EdgeAnchor::OnLayout()
{
    if (!m_Applied || (m_Follows && TargetRect() != m_Applied))
        Apply();
}

void EdgeAnchor::OnChanged(Change change)
{
    if (change == Change::Ancestry && m_Follows)
        m_Applied.reset();
}

void EdgeAnchor::FindTarget()
{
    if (m_TargetPath.empty() || m_TargetPath == VIEW)
        return;
    m_Target = nullptr;
    if (m_TargetPath == PARENT)
    {
        for (Ref<SceneObject> above = Node().Parent(); above && !m_Target; above = above->Parent())
            m_Target = ShapeOf(*above);
    }
    else if (const Ref<SceneObject> target = Node().Parent() ? Node().Parent()->Find(m_TargetPath) : nullptr)
        m_Target = ShapeOf(*target);
    else
        Log::Error(Node().Path() + ": its edges are tied to " + std::exchange(m_TargetPath, {}) +
                   ", which is not there");
}

std::optional<Rect> EdgeAnchor::TargetRect()
{
    const SceneObject* parent = Node().Parent().Get();
    Component* target = m_Target.Get();
    if (!parent || (!target && m_TargetPath != VIEW))
        return {};

    if (!target)
    {
        // The target is the view. Don't use the view's world coordinates, or the object would stand still while its
        // popup slides in.
        const Rect view = Rect::Around({}, Camera::ViewOf(Node().DrawnLayer()).world.Size());
        return Anchor::FromMiddleOfView(*parent).Bounds(view);
    }
    const auto* widget = dynamic_cast<const Widget*>(target);
    const Rect rect = widget ? widget->LocalRect() : static_cast<const Panel*>(target)->LocalClip();

    // If the target is on `parent` or on a child of `parent`, avoid world coordinates. They cause rounding errors, and
    // can't be converted back if the scale is 0.
    const SceneObject& holder = target->Node();
    if (&holder == parent)
        return rect;
    if (holder.Parent().Get() == parent)
        return Affine::Of(holder.Position(), holder.Scale(), holder.Angles()).Bounds(rect);
    const std::optional<Affine> fromWorld = parent->World().Inverse();
    return fromWorld ? std::optional((*fromWorld * holder.World()).Bounds(rect)) : std::nullopt;
}

void EdgeAnchor::Fit(const Rect& target)
{
    const auto tied = [&](Edge edge) -> std::optional<float>
    {
        if (!m_Ties[edge])
            return {};
        const Vec2 point = target.min + target.Size() * m_Ties[edge]->x;
        return (edge % 2 == 0 ? point.x : point.y) + m_Ties[edge]->y;
    };
    SceneObject& object = Node();
    object.SetPosition({tied(X).value_or(object.Position().x), tied(Y).value_or(object.Position().y)});

    const Ref<Widget> widget = object.Get<Widget>();
    const Ref<Panel> panel = widget ? nullptr : object.Get<Panel>();
    const Affine toParent = Affine::Of(object.Position(), object.Scale(), {});
    Rect rect = toParent.Bounds(widget ? widget->LocalRect() : panel ? panel->LocalClip() : Rect());
    Span(rect.min.x, rect.max.x, tied(LEFT), tied(RIGHT));
    Span(rect.min.y, rect.max.y, tied(BOTTOM), tied(TOP));

    const std::optional<Affine> fromParent = toParent.Inverse();
    if (!fromParent)
        return;
    const Rect own = fromParent->Bounds(rect);
    if (panel)
        return panel->SetClip(own.Center() - panel->ClipOffset(), own.Size());
    const Vec2 pivot = widget ? FractionOf(widget->GetPivot()) : Vec2{0.5f, 0.5f};
    object.SetPosition(toParent.Point(own.min + own.Size() * pivot));
    if (widget)
        widget->SetSize(own.Size());
}

void EdgeAnchor::Read(const Attributes& attributes)
{
    m_TargetPath = attributes.Text("edges", m_TargetPath);
    m_Follows = attributes.Flag("follow", m_Follows);
    const std::vector<float> inset = attributes.Numbers("inset");
    if (inset.size() == 1)
        TieAll(inset[0], inset[0], -inset[0], -inset[0]);
    else if (inset.size() == 4)
        TieAll(inset[0], inset[1], -inset[2], -inset[3]);
    else if (!inset.empty())
        attributes.ReportBad("inset");
    for (size_t edge = 0; edge < m_Ties.size(); ++edge)
        if (attributes.Has(EDGE_NAMES[edge]))
            m_Ties[edge] = attributes.Vector(EDGE_NAMES[edge]);
}
